import { expect, test } from 'vitest';
import { Escopo, Nome } from './Escopo';

const fechados: string[] = [];
class Cliente {
  constructor(readonly endereco: string) {}
  fechar() {
    fechados.push('Cliente');
  }
}
class Planos {
  constructor(readonly cliente: Cliente) {}
  fechar() {
    fechados.push('Planos');
  }
}
const endereco = new Nome<string>('endereco');

const app = () =>
  new Escopo().prover(endereco, () => 'https://x').prover(Cliente, (ler) => new Cliente(ler(endereco)));
const logado = (pai: Escopo) => new Escopo(pai).prover(Planos, (ler) => new Planos(ler(Cliente)));

test('there is one object of each type, made from what it needs', () => {
  const escopo = logado(app());
  expect(escopo.ler(Planos).cliente.endereco).toBe('https://x');
  expect(escopo.ler(Planos)).toBe(escopo.ler(Planos));
});

test('a new login starts anew and leaves the app’s objects alone', () => {
  const pai = app();
  const primeiro = logado(pai);
  const planos = primeiro.ler(Planos);
  primeiro.fechar();
  expect(fechados).toEqual(['Planos']);
  const segundo = logado(pai);
  expect(segundo.ler(Planos)).not.toBe(planos);
  expect(segundo.ler(Cliente)).toBe(planos.cliente);
  expect(() => primeiro.ler(Planos)).toThrow('fechado');
});

test('what is missing or needs itself says so by name', () => {
  expect(() => app().ler(Planos)).toThrow('Nenhum escopo provê Planos');
  const circular = new Escopo()
    .prover(Cliente, (ler) => new Cliente(ler(endereco)))
    .prover(endereco, (ler) => ler(Cliente).endereco);
  expect(() => circular.ler(Cliente)).toThrow('Cliente → endereco → Cliente');
});
