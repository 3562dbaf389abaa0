import { DataHora } from '#/base/DataHora';
import { translate } from '#/core/i18n/traducoes';
import type { Evento } from '#/models/assistencia';
import { formatarData } from '#/ui/formatadores';

/** The agenda is one long list of days, each followed by its events. */
export type LinhaDaAgenda =
  { readonly tipo: 'dia'; readonly dia: DataHora } | { readonly tipo: 'evento'; readonly evento: Evento };

/** The newest day first, and in each day the latest event first. The events come the oldest first. */
export function linhasDaAgenda(eventos: readonly Evento[]): readonly LinhaDaAgenda[] {
  const linhas: LinhaDaAgenda[] = [];
  let dia: DataHora | undefined;
  for (let i = eventos.length - 1; i >= 0; i--) {
    const evento = eventos[i];
    if (!evento) continue;
    const data = evento.data.local;
    if (!dia?.mesmoDia(data)) {
      dia = data.inicioDoDia;
      linhas.push({ tipo: 'dia', dia });
    }
    linhas.push({ tipo: 'evento', evento });
  }
  return linhas;
}

/** Where today stands, or else the last day before it, or else the next one. */
export function indiceDeHoje(linhas: readonly LinhaDaAgenda[]): number {
  const hoje = DataHora.agora().inicioDoDia;
  const indice = linhas.findIndex((linha) => linha.tipo === 'dia' && linha.dia.comparar(hoje) <= 0);
  return indice >= 0 ? indice : linhas.findLastIndex(({ tipo }) => tipo === 'dia');
}

export function rotuloDoDia(dia: DataHora): string {
  const hoje = DataHora.agora();
  if (dia.mesmoDia(hoje)) return translate('hoje');
  if (dia.mesmoDia(hoje.mais({ dias: -1 }))) return translate('ontem');
  if (dia.mesmoDia(hoje.mais({ dias: 1 }))) return translate('amanha');
  // The last day of a year stands for the year.
  return dia.mes === 12 && dia.dia === 31 ? String(dia.ano) : formatarData(dia);
}
