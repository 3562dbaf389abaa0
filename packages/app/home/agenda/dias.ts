import type { DataHora } from '#/base/DataHora';
import { translate } from '#/core/i18n/traducoes';
import { servicoDoPedidoPorId } from '#/features/viagens/dados/regrasDoPedido';
import type { MapaDeObjetos } from '#/features/viagens/eventos/ObjetosDosEventos';
import { vooEmAndamento } from '#/features/viagens/voo/regrasDoVoo';
import type { Evento } from '#/models/assistencia';
import { Pedido } from '#/models/pedidos';
import { ServicoAereo } from '#/models/segmentos';
import { formatarData } from '#/ui/formatadores';

/** Flights that left before today and are still in the air. The events come the oldest first. */
export function voosDaNoite(
  eventos: readonly Evento[],
  objetos: MapaDeObjetos,
  agora: DataHora,
): readonly Evento[] {
  const hoje = agora.inicioDoDia;
  // None takes longer, on whatever clocks.
  const anteontem = hoje.mais({ dias: -2 });
  const primeiro = eventos.findLastIndex(({ data }) => data.comparar(anteontem) < 0) + 1;
  return eventos.slice(primeiro).filter((evento) => {
    const objeto = evento.data.comparar(hoje) < 0 && objetos.get(evento);
    const servico = objeto instanceof Pedido && servicoDoPedidoPorId(objeto, evento.id);
    return servico instanceof ServicoAereo && vooEmAndamento(servico, agora);
  });
}

/** On the wall clock of the device. */
export const diaDe = (data: DataHora): DataHora => data.local.inicioDoDia;

/** The day that people come to see: today, or else the last one before it, or else the next one. The events come the oldest first. */
export function diaAtual(eventos: readonly Evento[], hoje: DataHora): DataHora | undefined {
  const evento = eventos.findLast(({ data }) => diaDe(data).comparar(hoje) <= 0) ?? eventos[0];
  return evento && diaDe(evento.data);
}

export function rotuloDoDia(dia: DataHora, hoje: DataHora): string {
  if (dia.mesmoDia(hoje)) return translate('hoje');
  if (dia.mesmoDia(hoje.mais({ dias: -1 }))) return translate('ontem');
  if (dia.mesmoDia(hoje.mais({ dias: 1 }))) return translate('amanha');
  // The last day of a year stands for the year.
  return dia.mes === 12 && dia.dia === 31 ? String(dia.ano) : formatarData(dia);
}
