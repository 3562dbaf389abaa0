/*
 * Follows a captured expense from the outbox into the agenda, and out of it again once the events
 * table has taken over or the user deletes it. The outbox comes from the test device, while the
 * events table is a mock whose listener the tests call by hand. That lets them choose exactly when
 * the table asks, answers and has its plans, relative to the moment the expense is accepted.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { Despesa, ValorConvertido } from '#/models/despesas';
import { CapturasBloc, tipoDeCaptura } from './CapturasBloc';
import type { TabelaDeEventosBloc, TabelaDeEventosState } from './TabelaDeEventosBloc';

const CURITIBA = 132;
/**
 * Only this kind is registered, so `excluir` finds no outbox for an event of another `tipoEvento`.
 */
const tipos = {
  EventoDeDespesaOffline: tipoDeCaptura(
    DespesaOfflineRepository,
    ({ idOffline = 0, idPlano = 0, data }) => ({ id: idOffline, idPai: idPlano, data }),
    () => null,
  ),
};

/** Ana has an expense that wasn't sent yet. */
async function preparar() {
  const { ler } = await aparelhoDeTeste('ana');
  // The constructor of `CapturasBloc` passes its listener to this mock, and `passar` takes it from
  // `lastCall`. The returned function stands for ending the subscription.
  const ouvir = vi.fn<TabelaDeEventosBloc['ouvir']>(() => () => undefined);
  const offline = ler(DespesaOfflineRepository);
  const capturas = new CapturasBloc(tipos, ler, { ouvir });
  const nomes = () =>
    [...capturas.state.objetos.values()].map((objeto) => objeto instanceof Despesa && objeto.nome);
  await offline.salvarDespesaOffline({
    idPlano: CURITIBA,
    nome: 'Café',
    valor: new ValorConvertido({ valorBase: 12.5 }),
    moeda: 'BRL',
    cambio: 1,
    formaDePagamento: 'Dinheiro',
    data: DataHora.de(2025, 3, 5),
  });
  // The bloc reads the outbox asynchronously, so the expense appears a little after it is saved.
  await vi.waitFor(() => expect(nomes()).toEqual(['Café']));
  return {
    offline,
    capturas,
    nomes,
    /** Lets the events table go through these states, with the given object for the expense's event. */
    passar(objeto: object | undefined, ...casos: readonly TabelaDeEventosState['caso'][]) {
      const eventos = [...capturas.state.objetos.keys()].slice(0, 1);
      const objetosDosEventos = new Map(eventos.map((evento) => [evento, objeto]));
      for (const caso of casos) {
        const state = { caso, eventos, objetosDosEventos, carregamentoCompleto: false };
        ouvir.mock.lastCall?.[0](state, state);
      }
    },
  };
}

test('an accepted expense stays in its place until the events table has it', async () => {
  const { offline, nomes, passar } = await preparar();
  // Nothing is accepted yet, so `#pedidas` is empty, and the answer to this request can't release
  // the expense.
  passar({}, 'SincronizandoTabelaDeEventos');
  await offline.sincronizar();
  // The table was asked before the expense was accepted, so it may lack it.
  passar({}, 'TabelaDeEventosSincronizada', 'PlanosDosEventosSincronizados');
  expect(nomes()).toEqual(['Café']);
  // This request comes after the acceptance and covers the expense. Its object is still undefined,
  // however, so the expense must wait for the plans.
  passar(undefined, 'SincronizandoTabelaDeEventos', 'TabelaDeEventosSincronizada');
  expect(nomes()).toEqual(['Café']);
  passar(undefined, 'PlanosDosEventosSincronizados');
  expect(nomes()).toEqual([]);
});

test('if its plan is there already, the new event replaces the expense at once', async () => {
  const { offline, nomes, passar } = await preparar();
  await offline.sincronizar();
  // The object is present, so `TabelaDeEventosSincronizada` is enough and no state for the plans
  // is needed.
  passar({}, 'SincronizandoTabelaDeEventos', 'TabelaDeEventosSincronizada');
  expect(nomes()).toEqual([]);
});

test('an unsent expense can be deleted, one that was just accepted can’t be any more', async () => {
  const { offline, capturas, nomes } = await preparar();
  const [evento] = capturas.state.objetos.keys();
  if (!evento) throw new Error('Nada capturado');
  // The id is that of a real capture, but the other type makes `excluir` give false before it
  // touches the outbox.
  expect(await capturas.excluir(evento.copyWith({ tipoEvento: 'EventoDeItemDePlano' }))).toBe(false);
  await offline.sincronizar();
  await expect(capturas.excluir(evento)).rejects.toThrow();
  // The refused deletion leaves the expense in the agenda, as the table hasn't answered yet.
  expect(nomes()).toEqual(['Café']);

  const outra = await preparar();
  const [esperando] = outra.capturas.state.objetos.keys();
  expect(esperando && (await outra.capturas.excluir(esperando))).toBe(true);
  // The list changes only after the outbox reports the removal and is read again.
  await vi.waitFor(() => expect(outra.nomes()).toEqual([]));
});
