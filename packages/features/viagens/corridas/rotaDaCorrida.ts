import type { CorridaDeTaxi } from '#/models/corridas';

/** The street in an address such as "Rua Augusta, 1508 - Consolação, São Paulo - SP". */
const ruaDe = (endereco: string): string => endereco.split(' - ', 1)[0] ?? endereco;

export const rotaDaCorrida = ({ inicio, fim }: CorridaDeTaxi): string =>
  `${ruaDe(inicio.endereco)} → ${ruaDe(fim.endereco)}`;
