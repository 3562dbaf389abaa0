/*
 * Checks that the timeline stays cheap with 5000 events: few cards are in the page at once, and
 * replacing one order draws just its card again. Calls of the spied `formatarValorComMoeda` serve
 * as the count of drawn cards. The blocs are stubs that never change, so the second rendering is
 * the one change that the test itself causes.
 */
import { cleanup, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ContextoDaHome } from '#/app/home/contexto';
import type { HomeEventosBloc } from '#/app/home/HomeEventosBloc';
import { DataHora } from '#/base/DataHora';
import { Escopo } from '#/base/Escopo';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import type { MapaDeObjetos } from '#/features/viagens/eventos/ObjetosDosEventos';
import { TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { Evento } from '#/models/assistencia';
import { Pedido, SolicitanteDoPedido } from '#/models/pedidos';
import { ServicoDeHotel } from '#/models/segmentos';
import * as formatadores from '#/ui/formatadores';
import { ListaAgrupadaController } from '#/ui/listas/ListaAgrupadaController';
import { renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { LinhaDoTempo } from './LinhaDoTempo';

// The list's library uses the name that Node and phones have for `globalThis`.
Object.assign(globalThis, { global: globalThis });

// With `spy`, the real formatters keep working and their calls are recorded.
vi.mock('#/ui/formatadores', { spy: true });
afterEach(cleanup);

/** Stands in for a bloc that never leaves this state. */
const parado = <B,>(state: object) =>
  ({ state, ouvir: () => () => undefined, ouvirExecucoes: () => () => undefined, emCurso: () => false }) as B;

/**
 * The table's own `eventos` can stay empty because the timeline gets its events as a prop.
 */
const escopo = new Escopo()
  .prover(TabelaDeEventosBloc, () => parado({ caso: 'DadosDeViagemSincronizados', eventos: [] }))
  .prover(UsuarioBloc, () => parado({}));

/**
 * Taken once, so that events and orders count their hours from the same moment.
 */
const hoje = DataHora.agora();
/**
 * Starts `id` hours ago, like the event with the same id.
 */
const estada = (id: number, hotel: string) => {
  const lugar = { codOrigem: 'REC', destino: 'Recife', endereco: 'Avenida do Coqueiral, 1500' };
  const dataInicio = hoje.mais({ horas: -id });
  return new Pedido({
    id,
    status: 'Emitido',
    tipoDeServico: 'Hotel',
    formaDePagtoCliente: 'FaturadoAgencia',
    solicitante: new SolicitanteDoPedido({ idUsuario: 7, nome: 'Ana' }),
    passageiros: [],
    reservas: [],
    itensSolicitados: [new ServicoDeHotel({ ...lugar, id, hotel, dataInicio })],
  });
};

/**
 * Created once, so that the second rendering passes the same controller and not another changed
 * prop.
 */
const agenda = new ListaAgrupadaController();
/**
 * `aoAtualizar` and the context's value are new at every call, so the count also shows that these
 * don't make all cards draw again.
 */
const linhaDoTempo = (eventos: readonly Evento[], objetos: MapaDeObjetos) => (
  <ContextoDaHome value={parado<HomeEventosBloc>({ carregamentoCompleto: true })}>
    <LinhaDoTempo
      controller={agenda}
      eventos={eventos}
      objetos={objetos}
      parada
      aoAtualizar={() => undefined}
    />
  </ContextoDaHome>
);

test('of thousands of events, a changed order only draws its own card anew', async () => {
  // A higher id lies further back. After `reverse`, the oldest event, 4999, comes first and 0
  // last.
  const eventos = Array.from(
    { length: 5000 },
    (_, id) => new Evento({ id, idPai: id, tipoEvento: 'EventoDeServico', data: hoje.mais({ horas: -id }) }),
  ).reverse();
  const objetos = new Map(eventos.map((evento) => [evento, estada(evento.id, `Hotel ${evento.id}`)]));
  const { atualizar } = renderComSobreposicoes(linhaDoTempo(eventos, objetos), escopo);
  await screen.findByText('Hotel 1');
  expect(screen.getAllByText(/^Hotel \d+$/).length).toBeLessThan(40);

  const formatarValor = vi.mocked(formatadores.formatarValorComMoeda);
  // Wait until the list has drawn the rows beyond the screen, too.
  do {
    // Each round starts from zero, and the loop ends after 300 ms without a call. Late rows
    // therefore can't be mistaken for cards drawn because of the change, and the count below
    // starts at zero.
    formatarValor.mockClear();
    await new Promise((pronto) => setTimeout(pronto, 300));
  } while (formatarValor.mock.calls.length > 0);
  // The last two events have the ids 1 and 0, and the destructuring takes the first: the one whose
  // `Hotel 1` was found on the screen above.
  const [evento] = eventos.slice(-2);
  if (!evento) throw new Error('Sem eventos');
  // The copied map keeps the other orders as the same objects, and `eventos` is the same array, so
  // one order is all that differs in the data.
  atualizar(linhaDoTempo(eventos, new Map(objetos).set(evento, estada(evento.id, 'Outro hotel'))));
  await screen.findByText('Outro hotel');
  // In development, React draws the card twice.
  expect([1, 2]).toContain(formatarValor.mock.calls.length);
});
