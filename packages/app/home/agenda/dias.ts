import { DataHora } from '#/base/DataHora';
import { translate } from '#/core/i18n/traducoes';
import type { Evento } from '#/models/assistencia';
import { formatarData } from '#/ui/formatadores';

/** On the wall clock of the device. */
export const diaDe = ({ data }: Evento): DataHora => data.local.inicioDoDia;

/** The day that people come to see: today, or else the last one before it, or else the next one. The events come the oldest first. */
export function diaAtual(eventos: readonly Evento[], hoje = DataHora.agora()): DataHora | undefined {
  const evento = eventos.findLast((um) => diaDe(um).comparar(hoje) <= 0) ?? eventos[0];
  return evento && diaDe(evento);
}

export function rotuloDoDia(dia: DataHora, hoje: DataHora): string {
  if (dia.mesmoDia(hoje)) return translate('hoje');
  if (dia.mesmoDia(hoje.mais({ dias: -1 }))) return translate('ontem');
  if (dia.mesmoDia(hoje.mais({ dias: 1 }))) return translate('amanha');
  // The last day of a year stands for the year.
  return dia.mes === 12 && dia.dia === 31 ? String(dia.ano) : formatarData(dia);
}
