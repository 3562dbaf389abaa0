import type { DataHora } from '#/base/DataHora';
import { translate } from '#/core/i18n/traducoes';
import { servicoDoPedidoPorId } from '#/features/viagens/dados/regrasDoPedido';
import type { MapaDeObjetos } from '#/features/viagens/eventos/ObjetosDosEventos';
import { vooEmAndamento } from '#/features/viagens/voo/regrasDoVoo';
import type { Evento } from '#/models/assistencia';
import { Pedido } from '#/models/pedidos';
import { ServicoAereo } from '#/models/segmentos';
import { formatarData } from '#/ui/formatadores';

/** The flights that left before today and are still in the air. `eventos` must be sorted, the oldest first. */
export function voosDaNoite(
  eventos: readonly Evento[],
  objetos: MapaDeObjetos,
  agora: DataHora,
): readonly Evento[] {
  const hoje = agora.inicioDoDia;
  // No flight takes longer than two days, even with the difference between time zones.
  const anteontem = hoje.mais({ dias: -2 });
  const primeiro = eventos.findLastIndex(({ data }) => data.comparar(anteontem) < 0) + 1;
  return eventos.slice(primeiro).filter((evento) => {
    const objeto = evento.ehDePedido && evento.data.comparar(hoje) < 0 && objetos.get(evento);
    const servico = objeto instanceof Pedido && servicoDoPedidoPorId(objeto, evento.id);
    return servico instanceof ServicoAereo && vooEmAndamento(servico, agora);
  });
}

/** The day of an event on the device's own clock. */
export const diaDe = (data: DataHora): DataHora => data.local.inicioDoDia;

/**
 * The day at which the agenda opens: today if it has events, otherwise the last day before it, or the next one.
 * `eventos` must be sorted, the oldest first.
 */
export function diaAtual(eventos: readonly Evento[], hoje: DataHora): DataHora | undefined {
  const evento = eventos.findLast(({ data }) => diaDe(data).comparar(hoje) <= 0) ?? eventos[0];
  return evento && diaDe(evento.data);
}

export function rotuloDoDia(dia: DataHora, hoje: DataHora): string {
  if (dia.mesmoDia(hoje)) return translate('hoje');
  if (dia.mesmoDia(hoje.mais({ dias: -1 }))) return translate('ontem');
  if (dia.mesmoDia(hoje.mais({ dias: 1 }))) return translate('amanha');
  // Events of a whole year come with its last day.
  return dia.mes === 12 && dia.dia === 31 ? String(dia.ano) : formatarData(dia);
}
