/*
 * Makes up weather by arithmetic instead of chance, so the same city and start give the same
 * forecasts again. Each hour's values follow from the city's ordinary day, the hour and the day.
 * The packing tips are drawn from those same forecasts, so the two can't contradict each other.
 */
import type { DataHora } from '#/base/DataHora';
import type { Registro } from '../nucleo/formas';

/** The cities with forecasts, and the weather on an ordinary day there. */
const CIDADES: Readonly<Record<string, { id: number; minima: number; maxima: number; chuva: number }>> = {
  'São Paulo': { id: 801, minima: 16, maxima: 26, chuva: 35 },
  Brasília: { id: 802, minima: 18, maxima: 29, chuva: 10 },
  Recife: { id: 803, minima: 24, maxima: 31, chuva: 60 },
  Curitiba: { id: 804, minima: 9, maxima: 19, chuva: 45 },
};

/** A forecast for each hour. For other cities there are none. */
export function previsaoPara(
  nome: string,
  desde: DataHora,
  dias: number,
): Registro<'PrevisaoDoTempo'>[] | undefined {
  // The name must match a key exactly, accents included: "Brasilia" has no forecast.
  const cidade = CIDADES[nome];
  if (!cidade) return undefined;
  const { id, minima, maxima, chuva } = cidade;
  // Cuts the start to the full hour: from 14:35 the first forecast is for 14:00.
  const primeira = desde.inicioDoDia.mais({ horas: desde.hora });
  return Array.from({ length: dias * 24 }, (_, i) => {
    const dataDaPrevisao = primeira.mais({ horas: i });
    const { hora, dia } = dataDaPrevisao;
    // It is warmest at three in the afternoon. On some days it rains after lunch.
    const calor = (1 + Math.cos(((hora - 15) / 12) * Math.PI)) / 2;
    // In São Paulo, day 3 gives 111 % 100 = 11, below 35, so it rains from 14:00 to midnight. Day
    // 1 gives 37 and stays dry.
    const chove = hora >= 14 && (dia * 37) % 100 < chuva;
    // Without rain the clouds stay between 0 and 69, so they never reach the 90 of a rainy hour.
    const nuvens = chove ? 90 : (dia * 13 + hora * 3) % 70;
    // Rounded to one decimal. In São Paulo it is 16 at three in the morning, 21 at nine and 26 at
    // three in the afternoon.
    const temperatura = Math.round((minima + (maxima - minima) * calor) * 10) / 10;
    // The ids of two cities stay apart for up to 1000 hours: São Paulo's begin at 801000,
    // Brasília's at 802000.
    return {
      id: id * 1000 + i,
      dataDaPrevisao,
      dataDaConsulta: desde,
      coberturaNuvens: nuvens,
      umidade: Math.round(85 - calor * 35),
      intensidadePrecipitacao: chove ? 2.4 : 0,
      probabilidadePrecipitacao: chove ? 80 : 5,
      temperatura,
      temperaturaAparente: temperatura + 0.8,
      temperaturaMaxima: maxima,
      temperaturaMinima: minima,
      indiceUV: Math.round(calor * 9),
      codigoTempo: chove ? 4001 : nuvens > 50 ? 1001 : nuvens > 20 ? 1101 : 1000,
      visibilidade: chove ? 8 : 16,
      velocidadeVento: 2.5 + (hora % 5),
      idClima_CoordenadasConsultar: id,
    };
  });
}

const DICAS = {
  frio: {
    pt: 'Leve um casaco: faz frio à noite.',
    en: 'Take a coat: nights are cold.',
    es: 'Lleva un abrigo: hace frío por la noche.',
  },
  calor: {
    pt: 'Prefira roupas leves e use protetor solar.',
    en: 'Wear light clothes and sunscreen.',
    es: 'Usa ropa ligera y protector solar.',
  },
  chuva: {
    pt: 'Não esqueça o guarda-chuva.',
    en: "Don't forget your umbrella.",
    es: 'No olvides el paraguas.',
  },
};

export type Idioma = keyof typeof DICAS.frio;

/** Tips on what to pack for a city on that day. */
export function dicasPara(nome: string, dia: DataHora, idioma: Idioma): string[] | undefined {
  // Starts at midnight, so that the tips cover the whole day whatever the hour in the argument.
  const previsoes = previsaoPara(nome, dia.inicioDoDia, 1);
  if (!previsoes) return undefined;
  // One hour is enough for a tip, and several can apply: São Paulo on day 3 reaches 26 degrees and
  // has rain, which gives the tips for heat and rain.
  const vale = {
    frio: previsoes.some(({ temperatura }) => temperatura < 15),
    calor: previsoes.some(({ temperatura }) => temperatura > 25),
    chuva: previsoes.some(({ probabilidadePrecipitacao }) => probabilidadePrecipitacao > 50),
  };
  return (['frio', 'calor', 'chuva'] as const)
    .filter((dica) => vale[dica])
    .map((dica) => DICAS[dica][idioma]);
}
