import type { DataHora } from '#/base/DataHora';
import type { ServicoAereo } from '#/models/segmentos';
import { RELOGIOS } from './relogiosDosAeroportos';

const HORA = 3_600_000;

/** When the clocks at an airport show this time, in milliseconds since 1970 UTC. */
function instanteNoAeroporto(codigo: string, { relogio }: DataHora): number | undefined {
  const [mudancas] = RELOGIOS.find(([, aeroportos]) => aeroportos.includes(` ${codigo} `)) ?? [];
  const [, adiante] =
    mudancas
      ?.split(' ')
      .map((mudanca) => mudanca.split(':').map(Number))
      .findLast(([desde = 0]) => desde * HORA <= relogio) ?? [];
  return adiante === undefined ? undefined : relogio - adiante * HORA;
}

/**
 * When the clocks where a flight leaves show this time, in milliseconds since 1970 UTC. The phone may be in another time
 * zone, so its own clock only counts if the airport's isn't known.
 */
export const instanteNaPartida = ({ codOrigem }: ServicoAereo, data: DataHora): number =>
  instanteNoAeroporto(codOrigem, data) ?? data.instante;

/** Whether a flight has left. From Tokyo to Los Angeles, people land hours before they left. */
export const jaPartiu = (voo: ServicoAereo, agora: DataHora): boolean =>
  agora.instante > instanteNaPartida(voo, voo.dataInicio);

interface MomentosDoVoo {
  readonly saida: number;
  readonly chegada: number;
}

/**
 * When a flight leaves and lands, in milliseconds since 1970 UTC. A flight has its times as the clocks at both airports
 * show them. If one of these isn't known, there is nothing: no duration is better than a wrong one.
 */
export function momentosDoVoo(voo: ServicoAereo): MomentosDoVoo | undefined {
  const { codOrigem, codDestino = '', dataInicio, dataFim } = voo;
  const saida = instanteNoAeroporto(codOrigem, dataInicio);
  const chegada = dataFim && instanteNoAeroporto(codDestino, dataFim);
  return saida !== undefined && chegada !== undefined && saida < chegada ? { saida, chegada } : undefined;
}
