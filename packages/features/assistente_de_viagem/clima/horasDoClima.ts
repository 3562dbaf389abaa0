/*
 * Turns forecasts into rows to display: the hours of a flight, the next few hours, and the
 * temperature range of each day. Times are first cut to the full hour or the start of the day, so
 * that forecasts can be matched or grouped by them. Nothing here reads the clock: the caller
 * passes `agora` where it matters.
 */
import type { DataHora } from '#/base/DataHora';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { PrevisaoDoTempo } from '#/models/assistencia';
import type { ServicoAereo } from '#/models/segmentos';
import { formatarHora } from '#/ui/formatadores';

type Previsoes = readonly PrevisaoDoTempo[];

/**
 * Counts whole hours from midnight, which drops the minutes: 14:35 becomes 14:00.
 */
const inicioDaHora = (data: DataHora): DataHora => data.inicioDoDia.mais({ horas: data.hora });

/**
 * Looks for that exact time, so `hora` must already be cut to the full hour.
 */
const naHora = (previsoes: Previsoes, hora: DataHora): PrevisaoDoTempo | undefined =>
  previsoes.find(({ dataDaPrevisao }) => dataDaPrevisao.igualA(hora));

interface HoraDoVoo {
  readonly hora: DataHora;
  readonly naOrigem: PrevisaoDoTempo | undefined;
  readonly noDestino: PrevisaoDoTempo | undefined;
}

/**
 * The weather for each hour of the flight, including those of departure and arrival. It is empty unless both cities
 * have forecasts for some of them.
 */
export function horasDoVoo(voo: ServicoAereo): readonly HoraDoVoo[] {
  const { dataInicio, dataFim, previsoesOrigem = [], previsoesDestino = [] } = voo;
  if (!dataFim) return [];
  const horas: HoraDoVoo[] = [];
  // The loop includes `fim`, so the list runs one hour past the hour of arrival: a flight from
  // 10:40 to 12:15 gives 10, 11, 12 and 13.
  const fim = inicioDaHora(dataFim).mais({ horas: 1 });
  for (let hora = inicioDaHora(dataInicio); hora.comparar(fim) <= 0; hora = hora.mais({ horas: 1 })) {
    horas.push({
      hora,
      naOrigem: naHora(previsoesOrigem, hora),
      noDestino: naHora(previsoesDestino, hora),
    });
  }
  // One forecast at each end is enough to keep the whole list. Hours without a forecast stay in it
  // as undefined.
  const ha = (ponta: 'naOrigem' | 'noDestino') => horas.some((hora) => hora[ponta]);
  return ha('naOrigem') && ha('noDestino') ? horas : [];
}

interface HoraSeguinte {
  readonly rotulo: string;
  readonly previsao: PrevisaoDoTempo;
}

/** The weather now and in the next six hours, as far as there are forecasts. */
export function proximasHoras(previsoes: Previsoes, agora: DataHora): readonly HoraSeguinte[] {
  const primeira = inicioDaHora(agora);
  return Array.from({ length: 7 }, (_, horas) => primeira.mais({ horas }))
    .flatMap((ate) => {
      // Each window leaves out its start and includes its end, so no forecast falls into two of
      // them. At 14:20 the first window ends at 14:00 and the seventh at 20:00.
      const desde = ate.mais({ horas: -1 });
      const previsao = previsoes.find(
        ({ dataDaPrevisao: data }) => data.comparar(desde) > 0 && data.comparar(ate) <= 0,
      );
      return previsao ? [{ ate, previsao }] : [];
    })
    .map(({ ate, previsao }, i) => ({ rotulo: i === 0 ? translate('agora') : formatarHora(ate), previsao }));
}

interface DiaDoClima {
  readonly rotulo: string;
  readonly minima: number;
  readonly maxima: number;
}

const DIAS_DA_SEMANA = [
  'domingo',
  'segunda_feira',
  'terca_feira',
  'quarta_feira',
  'quinta_feira',
  'sexta_feira',
  'sabado',
] as const satisfies readonly ChaveDeTraducao[];

function nomeDoDia(dia: DataHora, agora: DataHora): string {
  if (dia.mesmoDia(agora)) return translate('hoje');
  if (dia.mesmoDia(agora.mais({ dias: 1 }))) return translate('amanha');
  // The list is in the order of `diaDaSemana`: 1 is segunda_feira. An index outside the list gives
  // domingo, as 0 does.
  return translate(DIAS_DA_SEMANA[dia.diaDaSemana] ?? 'domingo');
}

/** The lowest and the highest temperature of each day. */
export function diasDoClima(previsoes: Previsoes, agora: DataHora): readonly DiaDoClima[] {
  const porDia = new Map<number, PrevisaoDoTempo[]>();
  for (const previsao of previsoes) {
    // The key is a number because a Map compares objects by identity, so equal days would
    // otherwise form separate groups.
    const { relogio } = previsao.dataDaPrevisao.inicioDoDia;
    porDia.set(relogio, [...(porDia.get(relogio) ?? []), previsao]);
  }
  // Days keep the order of their first forecast. No group is empty, so `doDia[0]` exists.
  // Temperatures are cut towards zero: 17.9 becomes 17, and -2.7 becomes -2.
  return [...porDia.values()].map((doDia) => ({
    rotulo: nomeDoDia((doDia[0] as PrevisaoDoTempo).dataDaPrevisao, agora),
    minima: Math.trunc(Math.min(...doDia.map(({ temperaturaMinima }) => temperaturaMinima))),
    maxima: Math.trunc(Math.max(...doDia.map(({ temperaturaMaxima }) => temperaturaMaxima))),
  }));
}
