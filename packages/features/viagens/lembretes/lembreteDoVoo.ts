import { DataHora } from '#/base/DataHora';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { horarioDeSaidaDeCasa } from '#/features/assistente_de_viagem/trajeto/regrasDoTrajeto';
import { instanteNaPartida } from '#/features/viagens/voo/momentosDoVoo';
import { EventoDeNotificacao } from '#/models/enumeracoes';
import { type ServicoAereo, segmentoParaNotificacao } from '#/models/segmentos';
import type { AcaoDaNotificacao, NotificacaoLocal } from '#/platform/notificacoesLocais.tipos';
import { formatarHora } from '#/ui/formatadores';

const MINUTO = 60_000;
/** How many minutes before leaving home people are reminded. */
const MINUTOS_ANTES = 10;
export const IR_PARA_AEROPORTO = 'irParaAeroporto';

export interface LembreteDoVoo {
  readonly saida: DataHora;
  /** A UTC time: by then, the phone may be in another time zone. */
  readonly quando: DataHora;
  /** Whether the right time had passed when the app first heard of the flight. The reminder then comes at once. */
  readonly atrasado: boolean;
  readonly notificacao: NotificacaoLocal;
}

/** The reminder to leave home for a flight; nothing if it is too late for that. */
export function lembreteDoVoo(voo: ServicoAereo, agora: DataHora): LembreteDoVoo | undefined {
  const saida = horarioDeSaidaDeCasa(voo);
  if (!saida) return undefined;
  const limite = instanteNaPartida(voo, saida);
  const falta = limite - agora.instante;
  if (falta < 0) return undefined;
  const atrasado = falta < MINUTOS_ANTES * MINUTO;
  const quando = atrasado ? agora.instante + 10_000 : limite - MINUTOS_ANTES * MINUTO;
  const titulo = preencherParametros(translate('o_voo_ira_sair_na_data'), [formatarHora(voo.dataInicio)]);
  const corpo = preencherParametros(translate('saia_de_casa_em_ate'), [
    String(Math.min(Math.trunc(falta / MINUTO) + 1, MINUTOS_ANTES)),
  ]);
  const id = idDoLembrete(voo);
  const canal = `Horario de saída de casa ao aeroporto do voo ${voo.id}`;
  return {
    saida,
    quando: DataHora.deInstante(quando, true),
    atrasado,
    notificacao: {
      id,
      titulo,
      corpo,
      canal,
      payload: JSON.stringify({
        notificationId: id,
        channelName: canal,
        titulo,
        corpo,
        eventoDeNotificacao: String(EventoDeNotificacao.indice('IrAoAeroportoAction')),
        objeto: segmentoParaNotificacao(voo),
      }),
      acoes: acoesDoLembrete(voo),
    },
  };
}

/** The id of the notification. It is negative, which distinguishes reminders from other notifications. */
const idDoLembrete = ({ id }: ServicoAereo): number => -id;
export const ehLembreteDeVoo = ({ id }: Pick<NotificacaoLocal, 'id'>): boolean => id < 0;

function acoesDoLembrete({ aeroporto }: ServicoAereo): readonly AcaoDaNotificacao[] {
  const verVoo = { id: 'verVoo', titulo: translate('ver_voo') };
  if (aeroporto?.latitude === undefined || aeroporto.longitude === undefined) return [verVoo];
  const irAo = preencherParametros(translate('ir_ao'), [translate('aeroporto')]);
  return [{ id: IR_PARA_AEROPORTO, titulo: `${irAo} (${aeroporto.codigo})` }, verVoo];
}
