import type { DataHora } from '#/base/DataHora';
import type {
  BuscaDeVoos,
  DisponibilidadeDeTrecho,
  TarifaDisponivel,
  ViagemDisponivel,
  VooDisponivel,
} from '#/models/disponibilidade';

/** Whether the result of an earlier search also answers this one. */
export function trechoCorrespondeAConsulta(
  { roundTrip, viagens }: DisponibilidadeDeTrecho,
  busca: BuscaDeVoos,
): boolean {
  const { origem, destino, dataIda, dataVolta } = busca;
  const partes = viagens.flatMap((viagem) => emSentidos(viagem, busca)).map(({ voos }) => voos);
  const saiEm = ([primeiro]: readonly VooDisponivel[], dia: DataHora | undefined) =>
    dia !== undefined && primeiro?.dataSaida.mesmoDia(dia) === true;
  return (
    roundTrip === Boolean(dataVolta) &&
    // A trip with both ways may have been found for another day of return.
    partes.every((voos) => saiEm(voos, dataIda) || saiEm(voos, dataVolta)) &&
    partes.some((voos) => {
      const rota = `${voos[0]?.codOrigem}-${voos.at(-1)?.codDestino}`;
      return (
        (rota === `${origem.codAeroporto}-${destino.codAeroporto}` && saiEm(voos, dataIda)) ||
        (rota === `${destino.codAeroporto}-${origem.codAeroporto}` && saiEm(voos, dataVolta))
      );
    })
  );
}

/** Tells a way back, also between other airports of the same cities. It can't if both ways are on one day. */
const saiNoDiaDaVolta = ({ dataSaida }: VooDisponivel, { dataIda, dataVolta }: BuscaDeVoos): boolean =>
  dataVolta !== undefined && dataSaida.mesmoDia(dataVolta) && !dataSaida.mesmoDia(dataIda);

/** Splits a trip that has both ways for a single fare into the way there and the way back. */
function emSentidos(
  { voos, tarifas }: ViagemDisponivel,
  busca: BuscaDeVoos,
): readonly Pick<ViagemDisponivel, 'voos' | 'tarifas'>[] {
  const ateODestino = voos.findIndex(({ codDestino }) => codDestino === busca.destino.codAeroporto) + 1;
  const antesDaVolta = voos.findIndex((voo) => saiNoDiaDaVolta(voo, busca));
  // After a night on the way, people may land on the day of the return. So the airport counts more than the day.
  const daIda = antesDaVolta === 0 ? 0 : ateODestino || Math.max(0, antesDaVolta);
  return [voos.slice(0, daIda), voos.slice(daIda)]
    .filter((partes) => partes.length > 0)
    .map((partes) => ({ voos: partes, tarifas }));
}

export type Sentido = 'ida' | 'volta';

/** One offer for a way: a single flight, or several with changes. */
export interface OfertaDeVoo extends Pick<ViagemDisponivel, 'voos' | 'tarifas'> {
  readonly chave: string;
  readonly primeiro: VooDisponivel;
  readonly ultimo: VooDisponivel;
  readonly menorTarifa: TarifaDisponivel;
  /** Whether it is the cheapest offer of the day. */
  readonly recomendada: boolean;
}

/**
 * The offers for one direction, the cheapest first. Of two with the same price, the one that leaves later comes first.
 */
export function voosParaExibir(
  trechos: readonly DisponibilidadeDeTrecho[],
  busca: BuscaDeVoos,
  sentido: Sentido,
): readonly OfertaDeVoo[] {
  const ehDeVolta = ({ primeiro, ultimo }: OfertaDeVoo) =>
    primeiro.codOrigem === busca.destino.codAeroporto ||
    ultimo.codDestino === busca.origem.codAeroporto ||
    saiNoDiaDaVolta(primeiro, busca);
  const ofertas = trechos
    .filter(({ roundTrip }) => roundTrip === Boolean(busca.dataVolta))
    .flatMap(({ viagens }) => viagens.flatMap((viagem) => emSentidos(viagem, busca)).flatMap(lerOferta))
    .filter((oferta) => ehDeVolta(oferta) === (sentido === 'volta'))
    .sort(
      (a, b) => a.menorTarifa.valor - b.menorTarifa.valor || b.ultimo.dataSaida.comparar(a.ultimo.dataSaida),
    );
  // The engine sometimes sends an offer twice.
  return [...new Map(ofertas.map((oferta) => [oferta.chave, oferta])).values()];
}

function lerOferta({ voos, tarifas }: Pick<ViagemDisponivel, 'voos' | 'tarifas'>): readonly OfertaDeVoo[] {
  const [primeiro] = voos;
  const ultimo = voos.at(-1);
  const [menorTarifa] = [...tarifas].sort((a, b) => a.valor - b.valor);
  if (!primeiro || !ultimo || !menorTarifa) return [];
  const partes = [
    ...voos.map(({ cia, numeroVoo, dataSaida }) => `${cia} ${numeroVoo} ${dataSaida}`),
    ...tarifas.map(({ valor }) => valor),
  ];
  const recomendada = menorTarifa.valor === primeiro.trechoMenorTarifa;
  return [{ chave: partes.join(), voos, tarifas, primeiro, ultimo, menorTarifa, recomendada }];
}

/**
 * The minutes from departure to landing, including changes. It can't be calculated from the two times, which may
 * belong to different time zones.
 */
export const duracaoTotal = (voos: readonly VooDisponivel[]): number =>
  voos.reduce((total, { duracao, dataSaida }, indice) => {
    const anterior = voos[indice - 1];
    const espera = anterior ? dataSaida.comparar(anterior.dataChegada) / 60_000 : 0;
    return total + espera + duracao;
  }, 0);

/** How many stops there are on the way. */
export const paradas = (voos: readonly VooDisponivel[]): number =>
  voos.reduce((total, { escalas }) => total + escalas, voos.length - 1);
