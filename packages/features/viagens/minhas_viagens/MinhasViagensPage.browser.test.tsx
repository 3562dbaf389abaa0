/*
 * Draws the whole page in a browser with 500 orders and checks how much work that takes. The bloc
 * is real, but its source, network and user are simple objects made here, so the test decides when
 * a new list is published. Calls of formatarDataHora serve as the measure of how many cards are
 * drawn.
 */
import { cleanup, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Emissor } from '#/base/Emissor';
import { Escopo } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { ListaPublicada } from '#/core/paginacao/ListaPaginada';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import type { Novidade } from '#/core/sincronizacao/Novidades';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { Pedido, SolicitanteDoPedido } from '#/models/pedidos';
import { ServicoDeHotel } from '#/models/segmentos';
import * as formatadores from '#/ui/formatadores';
import { renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { MinhasViagensBloc } from './MinhasViagensBloc';
import { MinhasViagensPage } from './MinhasViagensPage';

// The list's library uses the name that Node and phones have for `globalThis`.
Object.assign(globalThis, { global: globalThis });

// With `spy`, the real functions still run and their calls are recorded.
vi.mock('#/ui/formatadores', { spy: true });
vi.mock('#/ui/logotipo/LogotipoView', () => ({ LogotipoView: () => null }));
vi.mock('@react-navigation/native', async (original) => ({
  ...(await original<object>()),
  // There is no navigator around the page here, so it is told that it has the focus.
  useIsFocused: () => true,
}));
afterEach(cleanup);

/**
 * The hotel's name is the text by which the test finds a card; it can change while the id stays.
 */
const pedido = (id: number, hotel = `Hotel ${id}`) =>
  new Pedido({
    ...{ id, tipoDeServico: 'Hotel', formaDePagtoCliente: 'x', status: 'Emitido', reservas: [] },
    solicitante: new SolicitanteDoPedido({ idUsuario: 7, nome: 'Ana' }),
    passageiros: [],
    itensSolicitados: [
      new ServicoDeHotel({ id, hotel, codOrigem: 'REC', dataInicio: DataHora.de(2027, 1, 5) }),
    ],
  });

test('of hundreds of trips only those in sight are drawn; if one changes, only that is drawn again', async () => {
  const itens = Array.from({ length: 500 }, (_, i) => pedido(i + 1));
  const publicacoes = new Emissor<ListaPublicada<Pedido>>();
  const fonte = {
    publicacoes,
    consultar: async () => ({ itens, ehPaginaFinal: true }),
    sincronizar: async () => undefined,
  };
  const rede = { cabecalhos: {}, tipo: async () => 'wifi' as const, ouvir: () => () => undefined };
  const bloc = new MinhasViagensBloc(
    fonte,
    7,
    new ConnectivityService(rede),
    new AuxiliarDeSincronizacao(),
    new Emissor<Novidade>(),
  );
  // Without a user, the page shows neither rides nor the button for trips without a plan.
  const ninguem = { state: {}, ouvir: () => () => undefined } as unknown as UsuarioBloc;
  const escopo = new Escopo(new Escopo())
    .prover(MinhasViagensBloc, () => bloc)
    .prover(UsuarioBloc, () => ninguem);
  renderComSobreposicoes(<MinhasViagensPage />, escopo);
  await screen.findByText('Hotel 3');
  // The limit leaves room for cards drawn just out of sight, yet is far below 500.
  expect(screen.getAllByText(/^Hotel \d+$/).length).toBeLessThan(40);

  const formatarDataHora = vi.mocked(formatadores.formatarDataHora);
  // Lets drawings that are still under way finish, so that they aren't counted after the reset
  // below.
  await new Promise((pronto) => setTimeout(pronto, 100));
  formatarDataHora.mockClear();
  // `with` copies the array and replaces index 2, the order with id 3. The other 499 stay the same
  // objects, which lets their cards be left alone.
  publicacoes.emitir({ itens: itens.with(2, pedido(3, 'Outro hotel')), ehPaginaFinal: true });
  await screen.findByText('Outro hotel');
  // Each card writes one date. In development, React draws it twice.
  expect([1, 2]).toContain(formatarDataHora.mock.calls.length);
});
