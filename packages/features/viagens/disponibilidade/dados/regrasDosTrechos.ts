import type {
  BuscaDeVoos,
  DisponibilidadeDeTrecho,
  TarifaDisponivel,
  ViagemDisponivel,
  VooDisponivel,
} from '#/models/disponibilidade';

/** Whether the result of an earlier search also answers this one. */
export const trechoCorrespondeAConsulta = (
  { roundTrip, viagens }: DisponibilidadeDeTrecho,
  { origem, destino, dataIda, dataVolta }: BuscaDeVoos,
): boolean =>
  roundTrip === Boolean(dataVolta) &&
  viagens
    .flatMap((viagem) => emSentidos(viagem, destino))
    .some(({ voos }) => {
      const [primeiro] = voos;
      const rota = `${primeiro?.codOrigem}-${voos.at(-1)?.codDestino}`;
      const dia =
        rota === `${origem.codAeroporto}-${destino.codAeroporto}`
          ? dataIda
          : rota === `${destino.codAeroporto}-${origem.codAeroporto}` && dataVolta;
      return Boolean(dia && primeiro?.dataSaida.mesmoDia(dia));
    });

/** Splits a trip that has both ways for a single fare into the way there and the way back. */
function emSentidos(
  { voos, tarifas }: ViagemDisponivel,
  destino: BuscaDeVoos['destino'],
): readonly Pick<ViagemDisponivel, 'voos' | 'tarifas'>[] {
  const daIda = voos.findIndex(({ codDestino }) => codDestino === destino.codAeroporto) + 1;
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
  { origem, destino, dataVolta }: BuscaDeVoos,
  sentido: Sentido,
): readonly OfertaDeVoo[] {
  // Flights back may leave from another airport near the destination.
  const ehDeVolta = ({ primeiro, ultimo }: OfertaDeVoo) =>
    primeiro.codOrigem === destino.codAeroporto || ultimo.codDestino === origem.codAeroporto;
  const ofertas = trechos
    .filter(({ roundTrip }) => roundTrip === Boolean(dataVolta))
    .flatMap(({ viagens }) => viagens.flatMap((viagem) => emSentidos(viagem, destino)).flatMap(lerOferta))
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
