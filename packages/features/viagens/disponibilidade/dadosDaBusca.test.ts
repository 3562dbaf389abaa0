/*
 * Takes one form through a series of changes and checks both its validation and the search built
 * from it. The steps build on each other: values set earlier stay in force until they are altered,
 * so their order matters.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Formulario } from '#/core/formularios/Formulario';
import { AeroportoDisponibilidade } from '#/models/disponibilidade';
import { BUSCA_VAZIA, buscaDe, CAMPOS_DA_BUSCA } from './dadosDaBusca';

const aeroporto = (codAeroporto: string) =>
  new AeroportoDisponibilidade({ codAeroporto, nome: '', codCidade: '', codPais: 'BR' });
const dia = (numero: number) => DataHora.de(2030, 5, numero);

test('a search for one way has no return day, nor has one with a return before the departure', () => {
  const formulario = new Formulario(CAMPOS_DA_BUSCA, BUSCA_VAZIA);
  expect(formulario.conferir()).toBe(false);
  formulario.alterar('origem', aeroporto('GRU'));
  formulario.alterar('destino', aeroporto('REC'));
  // `BUSCA_VAZIA` starts as a round trip, so a single day gives one of the two days needed.
  formulario.alterar('datas', { inicio: dia(10) });
  expect(formulario.falha('datas')).toBe('pedido_datas_ida_e_volta');
  formulario.alterar('datas', { inicio: dia(10), fim: dia(14) });
  expect(formulario.conferir()).toBe(true);
  expect(buscaDe(formulario.valores)).toMatchObject({ dataIda: dia(10), dataVolta: dia(14) });

  formulario.alterar('idaEVolta', false);
  expect(buscaDe(formulario.valores)?.dataVolta).toBeUndefined();
  // The return on the 14th is ignored for one way, so it may lie before the 20th.
  formulario.alterar('datas', { inicio: dia(20), fim: dia(14) });
  expect(formulario.conferir()).toBe(true);

  // The same dates fail now: `diasDaBusca` drops the early return and gives one day instead of
  // two.
  formulario.alterar('idaEVolta', true);
  expect(formulario.conferir()).toBe(false);
  // Returning on the day of the departure is allowed, since `comparar` gives 0.
  formulario.alterar('datas', { inicio: dia(14), fim: dia(14) });
  expect(formulario.conferir()).toBe(true);
});
