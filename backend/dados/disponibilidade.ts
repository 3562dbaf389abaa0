import { randomUUID } from 'node:crypto';
import type { DataHora } from '#/base/DataHora';
import type { Dados } from '../nucleo/dados';
import { aeroportos } from './aeroportos';

/** The codes of cities that differ from those of their airports. */
const CIDADES: Readonly<Record<string, string>> = { GRU: 'SAO', CGH: 'SAO', CNF: 'BHZ', SDU: 'RIO' };

/** The airports in the form in which the search for flights sends them. */
export const aeroportosDaBusca = (dados: Dados) =>
  dados.ler(aeroportos).map(({ codigo, nome, noTrecho }) => {
    const estado = / ([A-Z]{2}) - /.exec(noTrecho)?.[1];
    const codCidade = CIDADES[codigo] ?? codigo;
    // Only Lisbon is in another country, and has no state.
    return { nome, codAeroporto: codigo, codCidade, codPais: estado ? 'BR' : 'PT', estado };
  });

/** What the app needs to log in at the booking engine and to search there. */
export const dadosDoMotor = () => ({
  serviceUsers: [
    { id: 1, userName: 'tamarindo.app', password: 'Senha antiga', reference: 861 },
    { id: 2, userName: 'tamarindo.mobile', password: 'Céu <azul> & "calmo"', reference: 862 },
  ],
  codigosBKOEmpresa: [
    { id: 871, idEmpresa: 41, codBKO: 'TAMENG' },
    { id: 872, idEmpresa: 42, codBKO: 'TAMENE' },
    { id: 873, idEmpresa: 43, codBKO: 'SERLIL' },
  ],
  formasDePagamento: ['FaturadoAgencia', 'CartaoDeCredito'],
});

/** The sessions of the booking engine. It refuses the first user's password, so the app has to try the next one. */
class SessoesDoMotor {
  readonly #abertas = new Set<string>();

  constructor(private readonly senhas: ReadonlyMap<string, string>) {}

  abrir(usuario: string, senha: string): string | undefined {
    if (this.senhas.get(usuario) !== senha) return undefined;
    const id = randomUUID();
    this.#abertas.add(id);
    return id;
  }

  conhece(id: string): boolean {
    return this.#abertas.has(id);
  }
}

export const sessoesDoMotor = (dados: Dados): SessoesDoMotor =>
  new SessoesDoMotor(
    new Map(
      dados
        .ler(dadosDoMotor)
        .serviceUsers.map(({ id, userName, password }) => [userName, id === 1 ? 'Senha nova' : password]),
    ),
  );

type Hora = readonly [hora: number, minuto: number];
type Voo = readonly [cia: string, numero: number, de: string, para: string, saida: Hora, minutos: number];
interface Viagem {
  readonly voos: readonly Voo[];
  /** The prices of the fares, the cheapest first. Each includes one more piece of luggage than the one before. */
  readonly tarifas: readonly number[];
}

/** The flights, which are the same on each day. */
const VIAGENS: Readonly<Record<string, readonly Viagem[]>> = {
  'GRU-REC': [
    { voos: [['GOL', 1712, 'GRU', 'REC', [6, 20], 185]], tarifas: [412.9, 529.9, 1310] },
    { voos: [['LATAM', 3342, 'GRU', 'REC', [9, 5], 190]], tarifas: [489.9, 618.5, 1244.9] },
    {
      voos: [
        ['AZUL', 4018, 'GRU', 'CNF', [11, 40], 75],
        ['AZUL', 2907, 'CNF', 'REC', [14, 10], 165],
      ],
      tarifas: [412.9, 561],
    },
    { voos: [['GOL', 1718, 'GRU', 'REC', [16, 30], 185]], tarifas: [655.9] },
    { voos: [['LATAM', 3350, 'GRU', 'REC', [21, 15], 195]], tarifas: [438, 566.5] },
  ],
  'REC-GRU': [
    { voos: [['LATAM', 3341, 'REC', 'GRU', [5, 10], 205]], tarifas: [467.9, 590] },
    { voos: [['GOL', 1713, 'REC', 'GRU', [10, 25], 200]], tarifas: [398.9, 515.9, 1290] },
    {
      voos: [
        ['GOL', 2051, 'REC', 'BSB', [13, 0], 160],
        ['GOL', 1405, 'BSB', 'GRU', [17, 5], 110],
      ],
      tarifas: [520],
    },
    { voos: [['AZUL', 4021, 'REC', 'GRU', [19, 45], 205]], tarifas: [445.5, 602.9] },
  ],
};

/** Finds the trips of a day, with the times of their flights. */
export const viagensEntre = (dados: Dados) => {
  const lugar = (codigo: string) => {
    const cidade = dados.ler(aeroportos).find((cada) => cada.codigo === codigo)?.cidade;
    return { codigo, cidade };
  };
  return (origem: string, destino: string, dia: DataHora) =>
    (VIAGENS[`${origem}-${destino}`] ?? []).map(({ voos, tarifas }) => ({
      tarifas,
      voos: voos.map(([cia, numero, de, para, [hora, minuto], minutos]) => {
        const saida = dia.inicioDoDia.mais({ horas: hora, minutos: minuto });
        const chegada = saida.mais({ minutos });
        return { cia, numero, origem: lugar(de), destino: lugar(para), saida, chegada, minutos };
      }),
    }));
};
export type ViagemDoDia = ReturnType<ReturnType<typeof viagensEntre>>[number];
