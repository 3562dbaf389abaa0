/*
 * Checks the texts about a way to or from home: how long it takes, and when people leave or
 * arrive. Each case starts from a sample way and replaces just the parts that matter for its text.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { trajetoDeCasa } from '#/features/viagens/testes/trajetoDeCasa';
import { type CalculoDeTrajeto, TextoEValor } from '#/models/assistencia';
import { ServicoAereo } from '#/models/segmentos';
import { textoDaDuracao, textoDoHorarioDoTrajeto } from './regrasDoTrajeto';

const texto = (text?: string) => new TextoEValor({ text });

// Where both durations are equal, as in the second row, they are written once instead of as a
// range. Parts that are unknown leave no empty brackets or stray words behind.
test.each([
  ['1 hora 20 minutos', '1 hora 35 minutos', '42 km', '1h20min a 1h35min (42 km)'],
  ['2 horas 5 min', '2 horas 5 min', '190 km', '2h5min (190 km)'],
  [undefined, '45 minutos', undefined, '45min'],
  [undefined, undefined, '42 km', '42 km'],
])('a way of %s, %s in traffic, and %s reads “%s”', (duracao, comTrafego, distancia, lido) => {
  const trajeto = trajetoDeCasa('07:30').copyWith({
    duracao: texto(duracao),
    duracaoComTrafego: texto(comTrafego),
    distancia: texto(distancia),
  });
  expect(textoDaDuracao(trajeto)).toBe(lido);
});

test('before a flight the text says when to leave, after one when people will be home', () => {
  const trajeto = trajetoDeCasa('07:30');
  const ler = (calculoDeTrajeto: CalculoDeTrajeto, hora = 9) => {
    const dataInicio = DataHora.de(2027, 1, 2, hora);
    return textoDoHorarioDoTrajeto(
      new ServicoAereo({ id: 31, codOrigem: 'GRU', classe: 'Y', dataInicio, calculoDeTrajeto }),
    );
  };
  expect(ler(trajeto)).toBe('Saia de casa antes das 07:30');
  // The flight leaves at 00:00 on 2 January. 21:50 on that day would be after it, so the time
  // belongs to 1 January and the text adds the date.
  expect(ler(trajetoDeCasa('21:50'), 0)).toBe('Saia de casa antes das 21:50 (01/01)');
  expect(ler(trajeto.copyWith({ segmentoViagemIda: false }))).toBe('Chegada em casa por volta das 07:30');
  // A way can exist without a time. An empty text then counts as none, and there is no sentence
  // with a gap.
  const semHora = trajeto.horaDeSaida.copyWith({ horario: texto('') });
  expect(ler(trajeto.copyWith({ horaDeSaida: semHora }))).toBeUndefined();
});
