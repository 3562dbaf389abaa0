import type { CorridaDeTaxi } from '#/models/corridas';

/** The street in an address such as "Rua Augusta, 1508 - Consolação, São Paulo - SP". */
const ruaDe = (endereco: string): string => endereco.split(' - ', 1)[0] ?? endereco;

/** "Rua Augusta, 1508 → Rua das Acácias, 210". The no-break space keeps the arrow from beginning a line. */
export const rotaDaCorrida = ({ inicio, fim }: CorridaDeTaxi): string =>
  `${ruaDe(inicio.endereco)}\u00a0→ ${ruaDe(fim.endereco)}`;
