import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Emissor } from '#/base/Emissor';
import { HttpStatusException } from '#/base/falhas';
import { NaoConferidoException, SemRespostaException } from '#/core/http/decidirSobre';
import { DespesaForaDoPlanoException, type PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { CapturaJaEnviadaException } from '#/features/viagens/eventos/CapturasBloc';
import type { MapaDeObjetos } from '#/features/viagens/eventos/ObjetosDosEventos';
import type {
  TabelaDeEventosBloc,
  TabelaDeEventosState,
} from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { Evento } from '#/models/assistencia';
import { Despesa, ValorConvertido } from '#/models/despesas';
import { Pedido, SolicitanteDoPedido } from '#/models/pedidos';
import { HomeEventosBloc } from './HomeEventosBloc';

const data = DataHora.de(2024, 5, 31);
const evento = (id: number, tipoEvento: Evento['tipoEvento'] = 'EventoDeItemDePlano') =>
  new Evento({ id, idPai: 100 + id, tipoEvento, data });
const despesa = (id: number, status = 'Criado') =>
  new Despesa({ id, nome: 'Almoço', valor: new ValorConvertido({ total: 10 }), data, status });
const pedido = (id: number, status: string) =>
  new Pedido({
    id,
    status,
    tipoDeServico: 'Aereo',
    formaDePagtoCliente: 'x',
    solicitante: new SolicitanteDoPedido({ idUsuario: 7, nome: 'Ana' }),
    passageiros: [],
    reservas: [],
    itensSolicitados: [],
  });

/** An events table whose state the test sets. */
function tabelaDeTeste() {
  const ouvintes = new Set<() => void>();
  const ouvir = (ouvinte: () => void) => {
    ouvintes.add(ouvinte);
    return () => ouvintes.delete(ouvinte);
  };
  let tratados: readonly string[] = [];
  const tabela = {
    state: { caso: 'TabelaDeEventosInicial', eventos: [], objetosDosEventos: new Map() } as unknown,
    ouvir,
    ouvirExecucoes: ouvir,
    emCurso: (...casos: readonly string[]) => casos.some((caso) => tratados.includes(caso)),
  };
  const emCurso = (...casos: readonly string[]) => {
    tratados = casos;
    for (const ouvinte of ouvintes) ouvinte();
  };
  const mudar = (
    objetos: readonly (readonly [Evento, object | undefined])[],
    caso: TabelaDeEventosState['caso'] = 'TabelaDeEventosSincronizada',
  ) => {
    const eventos = objetos.map(([cada]) => cada);
    tabela.state = { caso, eventos, objetosDosEventos: new Map(objetos), carregamentoCompleto: false };
    for (const ouvinte of ouvintes) ouvinte();
  };
  return { tabela: tabela as unknown as TabelaDeEventosBloc, mudar, emCurso };
}

/** The records that people have captured on the device. */
const aparelhoCom = (objetos: MapaDeObjetos) => ({
  state: { caso: 'CapturasAtualizadas', objetos } as const,
  ouvir: () => () => undefined,
  excluir: vi.fn(async (qual: Evento) => objetos.has(qual)),
});

function preparar(excluirDespesa = vi.fn(async () => undefined), capturas = aparelhoCom(new Map())) {
  const { tabela, mudar, emCurso } = tabelaDeTeste();
  const abrir = () => new HomeEventosBloc(tabela, capturas, { excluirDespesa, falhasTardias: new Emissor() });
  const bloc = abrir();
  return { bloc, abrir, mudar, emCurso, excluirDespesa, ids: () => bloc.state.visiveis.map(({ id }) => id) };
}

test('during a search the agenda doesn’t change; afterwards it shows the present events', () => {
  const { bloc, mudar, ids } = preparar();
  mudar([[evento(1), despesa(1)]]);
  bloc.enviar({ caso: 'AbrirPesquisaEvent' });
  mudar([
    [evento(1), despesa(1)],
    [evento(2), despesa(2)],
  ]);
  expect([ids(), bloc.state.pesquisando]).toEqual([[1], true]);
  bloc.enviar({ caso: 'FecharPesquisaEvent' });
  expect(bloc.state).toMatchObject({ pesquisando: false, carregamentoCompleto: false });
  expect(ids()).toEqual([1, 2]);
});

test('the first visit waits for all events; stored ones show at once', () => {
  const { mudar, ids, emCurso } = preparar();
  const despesas = [[evento(1), despesa(1)]] as const;
  const tudo = [...despesas, [evento(2, 'EventoDeServico'), pedido(2, 'Emitido')]] as const;
  emCurso('SincronizarDadosDeViagemEvent');
  mudar(despesas, 'PlanosDosEventosSincronizados');
  expect(ids()).toEqual([]);
  mudar(tudo, 'DadosDeViagemSincronizados');
  emCurso();
  expect(ids()).toEqual([1, 2]);

  const outraVez = preparar();
  outraVez.emCurso('CarregarTabelaDeEventosEvent', 'SincronizarTabelaDeEventosEvent');
  outraVez.mudar(despesas, 'TabelaDeEventosCarregada');
  expect(outraVez.ids()).toEqual([1]);
  // People look at another tab and come back while the agenda is fetched again.
  outraVez.emCurso('SincronizarTabelaDeEventosEvent');
  expect(outraVez.abrir().state.visiveis).toHaveLength(1);
});

test('if nothing visible has changed, the list stays the same object', () => {
  const { bloc, mudar } = preparar();
  const [um, viagem] = [evento(1), evento(2, 'EventoDeServico')];
  const item = despesa(1);
  mudar([
    [um, item],
    [viagem, pedido(2, 'Reservado')],
  ]);
  const { visiveis } = bloc.state;
  mudar([
    [um, item],
    [viagem, pedido(2, 'Emitido')],
  ]);
  expect(bloc.state.objetos.get(viagem)).toMatchObject({ status: 'Emitido' });
  expect(bloc.state.visiveis).toBe(visiveis);
});

test.each([
  [{}, [1, 2, 3]],
  [{ emitidos: true }, [1, 2]],
  [{ pendentesDeEmissao: true }, [1, 3]],
  [{ emitidos: true, pendentesDeEmissao: true }, [1, 2, 3]],
])('the filter %o selects trips, and stays while the list changes', (filtro, visiveis) => {
  const { bloc, mudar, ids } = preparar();
  bloc.enviar({ caso: 'FiltrarEventosEvent', ...filtro });
  mudar([
    [evento(1), despesa(1)],
    [evento(2, 'EventoDeServico'), pedido(2, 'Emitido')],
    [evento(3, 'EventoDeServico'), pedido(3, 'Reservado')],
    [evento(4, 'EventoDeServico'), undefined],
  ]);
  // Filter again: before there was a list, the filter had nothing to select.
  bloc.enviar({ caso: 'FiltrarEventosEvent', ...filtro });
  mudar([...bloc.state.objetos], 'DadosDeViagemSincronizados');
  expect(ids()).toEqual(visiveis);
});

test('captured records stand among the other events, and are deleted on the device only', async () => {
  const capturada = evento(0, 'EventoDeDespesaOffline').copyWith({ data: data.mais({ dias: 1 }) });
  const capturas = aparelhoCom(new Map([[capturada, despesa(0)]]));
  const { bloc, mudar, ids, excluirDespesa } = preparar(undefined, capturas);
  mudar([
    [evento(1), despesa(1)],
    [evento(2).copyWith({ data: data.mais({ dias: 2 }) }), despesa(2)],
  ]);
  expect(ids()).toEqual([1, 0, 2]);
  bloc.enviar(excluir(capturada));
  await vi.waitFor(() => expect(bloc.state.caso).toBe('HomeEventosExcluido'));
  expect([ids(), excluirDespesa.mock.calls]).toEqual([[1, 2], []]);
});

test.each(['EventoDeDespesaOffline', 'EventoDeItemDePlano'] as const)(
  'an expense that was just sent disappears whole if people delete its %s',
  async (tipoEvento) => {
    const enviada = despesa(1).copyWith({ idOffline: 77 });
    const capturada = evento(1, 'EventoDeDespesaOffline').copyWith({ id: 77 });
    const capturas = aparelhoCom(new Map([[capturada, enviada]]));
    const { bloc, mudar, ids } = preparar(undefined, capturas);
    const noPlano = [[evento(1), enviada]] as const;
    mudar(tipoEvento === 'EventoDeItemDePlano' ? noPlano : []);
    const [visivel] = bloc.state.visiveis;
    expect(visivel?.tipoEvento).toBe(tipoEvento);
    if (visivel) bloc.enviar(excluir(visivel));
    await vi.waitFor(() => expect(bloc.state.caso).toBe('HomeEventosExcluido'));
    for (const objetos of [[], noPlano]) {
      mudar(objetos);
      expect(ids()).toEqual([]);
    }
    // Somebody was asked to approve it before it could be deleted.
    mudar([[evento(1), enviada.copyWith({ status: 'Autorizacao' })]]);
    if (tipoEvento === 'EventoDeDespesaOffline') expect(ids()).toEqual([1]);
  },
);

test('a captured record that the back-end has, too, is shown once', () => {
  const capturada = new Evento({ id: 77, idPai: 101, tipoEvento: 'EventoDeDespesaOffline', data });
  const { mudar, ids } = preparar(undefined, aparelhoCom(new Map([[capturada, despesa(0)]])));
  mudar([[evento(2), despesa(2).copyWith({ idOffline: 77 })]]);
  expect(ids()).toEqual([2, 77]);
  mudar([[evento(1), despesa(1).copyWith({ idOffline: 77 })]]);
  expect(ids()).toEqual([1]);
  // People have changed the amount here since, and that change still waits.
  const valor = new ValorConvertido({ valorBase: 443.39 });
  mudar([[evento(1), despesa(1).copyWith({ idOffline: 77, valor })]]);
  expect(ids()).toEqual([77]);
  // This expense has the same number, but comes from an earlier phone.
  mudar([[evento(1), despesa(1).copyWith({ idOffline: 77, nome: 'Jantar' })]]);
  expect(ids()).toEqual([1, 77]);
});

test('an expense that was just sent can’t be deleted here any more, and people hear where they can', async () => {
  const capturada = evento(77, 'EventoDeDespesaOffline');
  const capturas = aparelhoCom(new Map([[capturada, despesa(0)]]));
  capturas.excluir.mockRejectedValue(new CapturaJaEnviadaException());
  const { bloc } = preparar(undefined, capturas);
  bloc.enviar(excluir(capturada));
  const falha = 'despesa_ja_enviada';
  await vi.waitFor(() => expect(bloc.state).toMatchObject({ caso: 'HomeEventosFalhaAoExcluir', falha }));
});

const excluir = (qual: Evento) => ({ caso: 'ExcluirDaLinhaDoTempoEvent', evento: qual }) as const;

test('a deleted expense disappears at once, even if the events table still has it, and a search goes on', async () => {
  const { bloc, mudar, excluirDespesa, ids } = preparar();
  const [um, outro] = [evento(1), evento(2)];
  const objetos = [
    [um, despesa(1)],
    [outro, despesa(2)],
  ] as const;
  mudar(objetos);
  bloc.enviar(excluir(um));
  expect(bloc.state.emExclusao).toEqual([um]);
  bloc.enviar({ caso: 'AbrirPesquisaEvent' });
  await vi.waitFor(() => expect(bloc.state.caso).toBe('HomeEventosExcluido'));
  expect(excluirDespesa).toHaveBeenCalledWith(101, 1);
  expect(bloc.state.pesquisando).toBe(true);
  bloc.enviar({ caso: 'FecharPesquisaEvent' });
  mudar(objetos);
  expect(ids()).toEqual([2]);
});

test.each([
  [new NaoConferidoException('x'), 'Não conseguimos excluir a despesa. Tente novamente.'],
  [new HttpStatusException('Prazo encerrado', 422, '', ''), 'Não conseguimos enviar: Prazo encerrado'],
])(
  'people who have left the agenda hear which expense wasn’t deleted, and why (%s)',
  async (falha, texto) => {
    const { tabela, mudar } = tabelaDeTeste();
    const excluirDespesa = () => Promise.reject(falha);
    const falhasTardias: PlanoRepository['falhasTardias'] = new Emissor();
    const aoFalhar = vi.fn();
    falhasTardias.ouvir(aoFalhar);
    const bloc = new HomeEventosBloc(tabela, aparelhoCom(new Map()), { excluirDespesa, falhasTardias });
    const qual = evento(1);
    mudar([[qual, despesa(1)]]);
    bloc.enviar(excluir(qual));
    bloc.fechar();
    await vi.waitFor(() => expect(aoFalhar).toHaveBeenCalledOnce());
    expect(aoFalhar.mock.lastCall?.[0]).toEqual({ titulo: 'Almoço', texto });
  },
);

test.each([
  ['that somebody has been asked to approve', 'Autorizacao', Error, 'condicao_exclusao_de_despesa', 0],
  ['that the back-end refuses to delete', 'Criado', Error, 'falha_excluir_despesa', 1],
  ['that somebody has moved', 'Criado', DespesaForaDoPlanoException, 'despesa_fora_do_plano', 1],
  ['that may be deleted', 'Criado', SemRespostaException, 'sem_resposta', 1],
])('an expense %s stays, and people see why', async (_, status, Falha, falha, chamadas) => {
  const { bloc, mudar, excluirDespesa, ids } = preparar(vi.fn(() => Promise.reject(new Falha('x'))));
  const qual = evento(1);
  mudar([[qual, despesa(1, status)]]);
  bloc.enviar(excluir(qual));
  await vi.waitFor(() => expect(bloc.state).toMatchObject({ caso: 'HomeEventosFalhaAoExcluir', falha }));
  expect(excluirDespesa).toHaveBeenCalledTimes(chamadas);
  expect([ids(), bloc.state.emExclusao]).toEqual([[1], []]);
});
