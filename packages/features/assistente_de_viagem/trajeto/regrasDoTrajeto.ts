import type { DataHora } from '#/base/DataHora';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import type { UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import { jaPartiu } from '#/features/viagens/voo/momentosDoVoo';
import type { CalculoDeTrajeto, TextoEValor } from '#/models/assistencia';
import { parametroLicenciadoAtivo } from '#/models/licenciado';
import type { ServicoAereo } from '#/models/segmentos';
import { formatarDiaEMes } from '#/ui/formatadores';

/**
 * Whether the app calculates ways for this user: their company must have turned it on. Agencies look after other
 * people's trips and don't need it.
 */
export const usaTrajetoDeCasa = ({ licenciado, usuario }: UsuarioState): boolean =>
  usuario?.usuarioAgencia === false && parametroLicenciadoAtivo(licenciado, 'UsaCalculoDeTrajeto');

export const podeCalcularTrajeto = (voo: ServicoAereo, agora: DataHora): boolean =>
  !voo.calculoDeTrajeto && !jaPartiu(voo, agora);

/** When to leave home for a flight. For a flight soon after midnight, that is the day before. */
export function horarioDeSaidaDeCasa({ calculoDeTrajeto, dataInicio }: ServicoAereo): DataHora | undefined {
  const [, horas, minutos] =
    /^(\d{1,2}):(\d\d)$/.exec(calculoDeTrajeto?.horaDeSaida.horario.text ?? '') ?? [];
  if (!horas || !minutos) return undefined;
  const noDia = dataInicio.inicioDoDia.mais({ horas: Number(horas), minutos: Number(minutos) });
  return noDia.comparar(dataInicio) > 0 ? noDia.mais({ dias: -1 }) : noDia;
}

/**
 * Says when to leave home for a flight, or when people will be home after it. Nothing if the back-end hasn't said so.
 */
export function textoDoHorarioDoTrajeto(voo: ServicoAereo): string | undefined {
  const { calculoDeTrajeto: trajeto, dataInicio } = voo;
  if (!trajeto) return undefined;
  const volta = trajeto.segmentoViagemIda === false;
  const { text } = (volta ? trajeto.horaDeChegada : trajeto.horaDeSaida).horario;
  if (!text) return undefined;
  if (volta) return preencherParametros(translate('chegada_em_casa_por_volta_de'), [text]);
  const saida = horarioDeSaidaDeCasa(voo);
  // If people have to leave on the day before the flight, say so: they would expect the same day.
  const dia = saida && !saida.mesmoDia(dataInicio) ? ` (${formatarDiaEMes(saida)})` : '';
  return preencherParametros(translate('saia_de_casa_antes_de'), [text + dia]);
}

/** Shortens a duration: "1 hora 20 minutos" → "1h20min". */
const abreviarDuracao = ({ text }: TextoEValor): string =>
  (text ?? '')
    .split(/\s+/)
    .map((palavra) => ABREVIATURAS.get(palavra) ?? palavra)
    .join('');
const ABREVIATURAS = new Map([
  ['minuto', 'min'],
  ['minutos', 'min'],
  ['hora', 'h'],
  ['horas', 'h'],
]);

/**
 * Writes the duration without and with traffic, and the distance, as far as they are known:
 * "1h20min a 1h35min (42 km)".
 */
export function textoDaDuracao({ duracao, duracaoComTrafego, distancia }: CalculoDeTrajeto): string {
  const [menor, maior] = new Set([duracao, duracaoComTrafego].map(abreviarDuracao).filter(Boolean));
  const tempo = maior ? preencherParametros(translate('duracao_de_ate'), [menor ?? '', maior]) : menor;
  if (!distancia.text) return tempo ?? '';
  return tempo ? `${tempo} (${distancia.text})` : distancia.text;
}

const ANTECEDENCIA_PADRAO = 60;

/** How many minutes before the flight people want to be at the airport. */
export const antecedenciaDe = ({ calculoDeTrajeto }: ServicoAereo): number =>
  calculoDeTrajeto?.antecedencia ?? ANTECEDENCIA_PADRAO;
