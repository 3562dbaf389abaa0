import type { DataHora } from '#/base/DataHora';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import type { UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import type { CalculoDeTrajeto, TextoEValor } from '#/models/assistencia';
import { parametroLicenciadoAtivo } from '#/models/licenciado';
import type { ServicoAereo } from '#/models/segmentos';
import { formatarDiaEMes } from '#/ui/formatadores';

/** Whether this person's company has it. The agency looks after other people's trips, and doesn't travel itself. */
export const usaTrajetoDeCasa = ({ licenciado, usuario }: UsuarioState): boolean =>
  usuario?.usuarioAgencia === false && parametroLicenciadoAtivo(licenciado, 'UsaCalculoDeTrajeto');

export const podeCalcularTrajeto = (
  { calculoDeTrajeto, dataInicio }: ServicoAereo,
  agora: DataHora,
): boolean => !calculoDeTrajeto && agora.comparar(dataInicio) < 0;

/** When to leave home for this flight. For one soon after midnight that is the day before. */
export function horarioDeSaidaDeCasa({ calculoDeTrajeto, dataInicio }: ServicoAereo): DataHora | undefined {
  const [, horas, minutos] =
    /^(\d{1,2}):(\d\d)$/.exec(calculoDeTrajeto?.horaDeSaida.horario.text ?? '') ?? [];
  if (!horas || !minutos) return undefined;
  const noDia = dataInicio.inicioDoDia.mais({ horas: Number(horas), minutos: Number(minutos) });
  return noDia.comparar(dataInicio) > 0 ? noDia.mais({ dias: -1 }) : noDia;
}

/** When to leave home, or to be back there; nothing where the back-end doesn't say it. */
export function textoDoHorarioDoTrajeto(voo: ServicoAereo): string | undefined {
  const { calculoDeTrajeto: trajeto, dataInicio } = voo;
  if (!trajeto) return undefined;
  const volta = trajeto.segmentoViagemIda === false;
  const { text } = (volta ? trajeto.horaDeChegada : trajeto.horaDeSaida).horario;
  if (!text) return undefined;
  if (volta) return preencherParametros(translate('chegada_em_casa_por_volta_de'), [text]);
  const saida = horarioDeSaidaDeCasa(voo);
  // Under a flight of tomorrow, people would take the hour for one of tomorrow, too.
  const dia = saida && !saida.mesmoDia(dataInicio) ? ` (${formatarDiaEMes(saida)})` : '';
  return preencherParametros(translate('saia_de_casa_antes_de'), [text + dia]);
}

/** "1 hora 20 minutos" → "1h20min" */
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

/** "1h20min a 1h35min (42 km)", on empty streets and in the traffic; what isn't known is left out. */
export function textoDaDuracao({ duracao, duracaoComTrafego, distancia }: CalculoDeTrajeto): string {
  const [menor, maior] = new Set([duracao, duracaoComTrafego].map(abreviarDuracao).filter(Boolean));
  const tempo = maior ? preencherParametros(translate('duracao_de_ate'), [menor ?? '', maior]) : menor;
  if (!distancia.text) return tempo ?? '';
  return tempo ? `${tempo} (${distancia.text})` : distancia.text;
}

const ANTECEDENCIA_PADRAO = 60;

/** Minutes at the airport before the flight leaves. */
export const antecedenciaDe = ({ calculoDeTrajeto }: ServicoAereo): number =>
  calculoDeTrajeto?.antecedencia ?? ANTECEDENCIA_PADRAO;
