/*
 * Generates 25 rides for Ana from their index alone, so that times, distances, fares and places
 * vary but are the same on each start, apart from the date. The fare and the duration both follow
 * from the distance.
 */
import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { pessoaPorId } from './pessoas';

interface Corrida extends Registro<'CorridaDeTaxi'> {
  readonly idUsuario: number;
}

const LUGARES: readonly (readonly [endereco: string, latitude: string, longitude: string])[] = [
  ['Rua das Acácias, 210 - Pinheiros, São Paulo - SP', '-23.5641', '-46.6894'],
  ['Aeroporto de Congonhas - São Paulo - SP', '-23.6261', '-46.6564'],
  ['Avenida dos Engenheiros, 900 - Vila Olímpia, São Paulo - SP', '-23.5955', '-46.6852'],
  ['Aeroporto de Guarulhos - Guarulhos - SP', '-23.4356', '-46.4731'],
  ['Terminal Tietê - Santana, São Paulo - SP', '-23.5162', '-46.6251'],
];

/** Ana's rides with ride apps, the latest first. */
export const corridas = (dados: Dados): Corrida[] => {
  const ana = pessoaPorId(dados)(7);
  const parada = (posicao: number, data: Corrida['inicio']['data']) => {
    // Wraps around the five places. A ride ends one or two places further on, so it never ends
    // where it began.
    const [endereco = '', latitude = '', longitude = ''] = LUGARES[posicao % LUGARES.length] ?? [];
    return { endereco, data, posicao: { latitude, longitude } };
  };
  return Array.from({ length: 25 }, (_, i) => {
    // The first ride was yesterday at 7:00, the second ten days ago at 8:13. Nine days between
    // rides outweigh the changing hours, which keeps the latest first.
    const partida = dados.hoje.mais({ dias: -1 - i * 9, horas: 7 + (i % 12), minutos: (i * 13) % 60 });
    // Between 6 and 36 km. The first ride has 6 km, which makes a fare of 5.5 + 14.22 = 19.72 and
    // 17 minutes.
    const quilometragem = 6 + ((i * 7) % 31);
    return {
      id: 731 + i,
      idUsuario: ana.id,
      provedor: i % 3 === 1 ? '99' : 'uber',
      codigo: `C${(731 + i) * 4127}`,
      moeda: 'BRL',
      tarifa: Math.round((5.5 + quilometragem * 2.37) * 100) / 100,
      passageiro: { nome: ana.nome, email: ana.email, documento: ana.cpf },
      inicio: parada(i, partida),
      fim: parada(i + 1 + (i % 2), partida.mais({ minutos: quilometragem * 2 + 5 })),
      placaVeiculo: `QLV${i % 10}A${10 + i}`,
      unidade: 'km',
      quilometragem,
      cambio: 1,
      // Two of the rides belong to a plan.
      idPlano: { 731: 134, 732: 132 }[731 + i],
    };
  });
};
