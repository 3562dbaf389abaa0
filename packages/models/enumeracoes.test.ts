/*
 * Checks how closed sets are looked up by name and by place, and how the readers of back-end text
 * and numbers treat letter case and unknown input: two throw with a message that quotes the text,
 * one falls back to a member, one gives undefined.
 */
import { expect, test } from 'vitest';
import {
  EventoDeNotificacao,
  modoFluxoAutorizacaoDoTexto,
  TipoDePolitica,
  tipoContaBancariaDoTexto,
  tipoDaMensagemDoNumero,
  tipoDeServicoDoTexto,
} from './enumeracoes';

test('members are found by exact name and by their place', () => {
  expect(EventoDeNotificacao.enumPorNome('Autorizacao')).toBe('Autorizacao');
  expect(() => EventoDeNotificacao.enumPorNome('autorizacao')).toThrow(
    'autorizacao não é um EventoDeNotificacao',
  );
  expect(TipoDePolitica.porIndice(TipoDePolitica.indice('MenorTarifa'))).toBe('MenorTarifa');
  // MenorTarifa is the ninth name declared, so its place, counted from 0, is 8.
  expect(TipoDePolitica.indice('MenorTarifa')).toBe(8);
  // The 17 members take places 0 to 16, so 17 is the first place past the end.
  expect(() => TipoDePolitica.porIndice(17)).toThrow();
});

test('texts of the back-end find their member, or say what they are not', () => {
  expect(['AEREO', 'aereo', 'Aereo'].map(tipoDeServicoDoTexto)).toEqual(['Aereo', 'Aereo', 'Aereo']);
  expect(() => tipoDeServicoDoTexto('Taxi')).toThrow('Taxi não é um tipo de serviço');
  expect(() => tipoContaBancariaDoTexto('contacorrente')).toThrow(
    'contacorrente não é um tipo de conta bancária',
  );
  expect(['paralela', 'MapaDeAutorizacao', 'Fluxo da obra'].map(modoFluxoAutorizacaoDoTexto)).toEqual([
    'Paralela',
    'MapaDeAutorizacao',
    'Personalizado',
  ]);
  expect([0, 1, 2, 9].map(tipoDaMensagemDoNumero)).toEqual(['Fixa', 'Transito', 'Embarque', undefined]);
});
