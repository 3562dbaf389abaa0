/*
 * Checks how scopes make, share and close objects, with a small chain: `Planos` lives per login
 * and needs `Cliente`, which lives with the app and needs a named address. Closing is recorded in
 * one list that the tests share.
 */
import { expect, test } from 'vitest';
import { doApp, doLogin, Escopo, Nome, type Receita } from './Escopo';

const fechados: string[] = [];
const endereco = new Nome<string>('endereco');

class Cliente {
  static readonly receita: Receita<'app'> = doApp((ler) => new Cliente(ler(endereco)));
  constructor(readonly endereco: string) {}
  fechar() {
    fechados.push('Cliente');
  }
}
class Planos {
  static readonly receita = doLogin((ler) => new Planos(ler(Cliente)));
  constructor(readonly cliente: Cliente) {}
  fechar() {
    fechados.push('Planos');
  }
}

const app = () => new Escopo().prover(endereco, () => 'https://x');

test('there is one object of each type, made from what it needs', () => {
  const escopo = new Escopo(app());
  expect(escopo.ler(Planos).cliente.endereco).toBe('https://x');
  expect(escopo.ler(Planos)).toBe(escopo.ler(Planos));
  // `criar` neither looks up nor stores a kept object, so it gives another one even after `ler`.
  expect(escopo.criar(Planos)).not.toBe(escopo.ler(Planos));
});

test('a new login starts anew and leaves the app’s objects alone', () => {
  const pai = app();
  const primeiro = new Escopo(pai);
  const planos = primeiro.ler(Planos);
  primeiro.fechar();
  // `Cliente` was read through the login's scope but made and kept by the parent, so closing the
  // login leaves it open.
  expect(fechados).toEqual(['Planos']);
  const segundo = new Escopo(pai);
  expect(segundo.ler(Planos)).not.toBe(planos);
  expect(segundo.ler(Cliente)).toBe(planos.cliente);
  expect(() => primeiro.ler(Planos)).toThrow('fechado');
});

test('what is missing, outlives its login or needs itself says so by name', () => {
  expect(() => new Escopo().ler(Cliente)).toThrow('Nenhum escopo provê endereco');
  expect(() => app().ler(Planos)).toThrow('Planos pertence a um login');
  const circular = new Escopo().prover(endereco, (ler) => ler(Cliente).endereco);
  // An object is stored only once its recipe returns, so the second read of `Cliente` reaches
  // `criar` again and finds it still in the making.
  expect(() => circular.ler(Cliente)).toThrow('Cliente → endereco → Cliente');
});
