import { expect, test } from 'vitest';
import { trajetoDeCasa } from '#/features/viagens/testes/trajetoDeCasa';
import { TextoEValor } from '#/models/assistencia';
import { textoDaDuracao, textoDoHorario } from './regrasDoTrajeto';

const texto = (text?: string) => new TextoEValor({ text });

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

test('before a flight people hear when to leave, after one when they are home', () => {
  const trajeto = trajetoDeCasa('07:30');
  expect(textoDoHorario(trajeto)).toBe('Saia de casa antes de 07:30');
  expect(textoDoHorario(trajeto.copyWith({ segmentoViagemIda: false }))).toBe(
    'Chegada em casa por volta de 07:30',
  );
  const semHora = trajeto.horaDeSaida.copyWith({ horario: texto('') });
  expect(textoDoHorario(trajeto.copyWith({ horaDeSaida: semHora }))).toBeUndefined();
});
