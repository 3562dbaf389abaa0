/*
 * Takes TrackingBloc through whole drives. The position, the permission and the switch between
 * foreground and background are objects that the test controls, while the repository and the
 * stores come from the scope of aparelhoDeTeste. Typically a test calls preparar, begins with
 * partir, moves the phone with gps.ir and ends with parar. The bloc works asynchronously, so tests
 * wait with ate before a step that depends on the one before. The recorded requests and the stored
 * drives then show what was sent and what was kept.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Emissor } from '#/base/Emissor';
import { GeneralException, SemEspacoException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { DespesasPorDistanciaRodadaStore, PontoDoTrajetoStore } from '#/core/store/caixas';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { TrackingRepository } from '#/features/despesas/dados/TrackingRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import type { Posicao, Posicionamento } from '#/platform/posicao.tipos';
import { DespesaPorDistanciaRodadaBloc } from './DespesaPorDistanciaRodadaBloc';
import { estaEmAndamento, TrackingBloc } from './TrackingBloc';

const NOVA = 'POST /api/core.1/tracking/NovaDespesaPorTracking';
/**
 * Two places on the equator, 0.01 degrees apart, which is about 1.112 km. By the same measure,
 * longitude 0.011 lies 1.223 km from A and 0.012 lies 1.334 km from it.
 */
const [A, B] = [0, 0.01].map((longitude) => ({ latitude: 0, longitude })) as [Lugar, Lugar];
type Lugar = Pick<Posicao, 'latitude' | 'longitude'>;

/** A phone whose position the test sets. */
class Gps implements Posicionamento {
  lugar = A;
  /**
   * Present only while someone listens, so tests read it to see whether the phone is being
   * followed. There is room for one listener: a second call of ouvir replaces the first.
   */
  ouvinte: ((posicao: Posicao) => void) | undefined;
  /**
   * Affects only atual(); positions sent with ir still reach the listener.
   */
  semSinal = false;
  semEnderecos = false;
  /** How long the phone looks for its first position, and for an address. */
  busca = Promise.resolve();
  /**
   * Both promises are resolved by default. A test puts a pending one in their place to hold the
   * phone in that wait, and settles it when it wants the answer to come.
   */
  consulta = Promise.resolve();

  async ligar(): Promise<void> {}
  async atual(): Promise<Posicao> {
    // The flag is read after the wait, so it counts as it stands when the search ends, not when it
    // began. The same goes for the place.
    await this.busca;
    if (this.semSinal) throw new GeneralException('Sem sinal');
    return { ...this.lugar, precisao: 5, velocidade: 0 };
  }
  ouvir(ouvinte: (posicao: Posicao) => void) {
    this.ouvinte = ouvinte;
    return () => {
      this.ouvinte = undefined;
    };
  }
  async enderecoPorCoordenadas({ longitude }: Lugar): Promise<string> {
    await this.consulta;
    if (this.semEnderecos) throw new GeneralException('Sem endereço');
    return `Rua ${longitude}`;
  }
  /**
   * The place changes even if nobody listens, so the next atual() returns it. The defaults
   * describe a moving car with an exact position; tests pass other values for reports that should
   * not count.
   */
  ir(lugar: Lugar, velocidade = 15, precisao = 5): void {
    this.lugar = lugar;
    this.ouvinte?.({ ...lugar, precisao, velocidade });
  }
}

async function preparar(...opcoes: Parameters<typeof aparelhoDeTeste>) {
  const gps = new Gps();
  const saidas = new Emissor<boolean>();
  const ciclo = { emSegundoPlano: false, ouvir: saidas.ouvir };
  // The flag changes before the event goes out, so a listener that reads emSegundoPlano already
  // finds the new value.
  const irPara = (emSegundoPlano: boolean) => () => {
    ciclo.emSegundoPlano = emSegundoPlano;
    saidas.emitir(emSegundoPlano);
  };
  // One mock answers both concedida and solicitarPermissao, so a single
  // mockResolvedValueOnce(false) refuses whichever is called first.
  const permissao = vi.fn(async () => true);
  const com = await aparelhoDeTeste(opcoes[0], {
    ...opcoes[1],
    trocar: (escopo) =>
      escopo.prover(TrackingBloc, (ler) => {
        const permissoes = {
          concedida: permissao,
          solicitarPermissao: permissao,
          podeSerConcedida: async () => true,
          querExplicacao: async () => false,
          abrirAjustesDoApp: async () => {},
        };
        // The repository and the connectivity service are taken from the scope, so mudarRede and
        // the stored drives concern this bloc as well.
        const conexao = ler(ConnectivityService);
        return new TrackingBloc(ler(TrackingRepository), conexao, gps, permissoes, ciclo);
      }),
  });
  const tracking = com.ler(TrackingBloc);
  // This polls, so a case that is left again between two looks can be missed. A test that needs
  // the whole sequence collects it with tracking.ouvir instead.
  const ate = (caso: string) => vi.waitFor(() => expect(tracking.state.caso).toBe(caso));
  return {
    ...com,
    gps,
    sair: irPara(true),
    voltar: irPara(false),
    permissao,
    tracking,
    despesas: com.ler(DespesaPorDistanciaRodadaBloc),
    guardadas: () => com.ler(TrackingRepository).consultar(),
    ate,
    // Waits until the drive has begun. Tests that hold up the first position or the storing send
    // the event themselves, because they have to act before that point.
    partir: async () => {
      tracking.enviar({ caso: 'IniciarTracking', inicio: DataHora.agora() });
      await ate('TrackingIniciado');
    },
    // Only sends the event and returns at once; the outcome has to be awaited with ate.
    parar: () => tracking.enviar({ caso: 'FinalizarTracking', fim: DataHora.agora() }),
    // Returning an empty array for other requests lets flatMap filter and convert in one pass.
    enviados: () =>
      com.backend.requests.flatMap(({ method, path, body }) =>
        `${method} ${path}` === NOVA ? [body as { idDespesaOffline: number; coordenadas: object[] }] : [],
      ),
  };
}

test('only real movement counts for the distance, and the drive becomes an expense with a suggested route', async () => {
  const { gps, tracking, ate, partir, parar, enviados } = await preparar('ana');
  await partir();
  gps.ir(A);
  gps.ir(B);
  // An error of the position: no car could have come here.
  gps.ir({ latitude: 5, longitude: 5 }, 0.8);
  // The 1.112 km to B and 0.111 km from B to here make 1.223. The jump to 5, 5 must add nothing,
  // neither on the way there nor on the way back.
  gps.ir({ ...B, longitude: 0.011 });
  await vi.waitFor(() => expect(tracking.state.distancia).toBeCloseTo(1.223, 3));
  parar();
  // This position comes after the end of the drive.
  gps.ouvinte?.({ ...A, precisao: 5, velocidade: 15 });
  await ate('TrackingDespesaCriada');
  expect(tracking.state).toMatchObject({
    distancia: expect.closeTo(1.223, 3),
    trajeto: { enderecoInicial: 'Rua 0', enderecoFinal: 'Rua 0.011' },
    despesa: { unidade: 'km', rotaSugerida: { distanciaKmSugerida: expect.closeTo(1.223, 3) } },
  });
  expect(enviados().map(({ coordenadas }) => coordenadas.length)).toEqual([4]);
});

test('a drive counts from its first exact position on, even if people go to their map app before it is there', async () => {
  const { gps, sair, tracking, ate, parar } = await preparar('ana');
  // This search never ends, so the start of the drive has to come from the reports to the
  // listener.
  gps.busca = new Promise(() => {});
  tracking.enviar({ caso: 'IniciarTracking', inicio: DataHora.agora() });
  await vi.waitFor(() => expect(gps.ouvinte).toBeDefined());
  // Where the phone was an hour ago.
  gps.ir({ latitude: 3, longitude: 3 });
  expect(tracking.state.caso).toBe('TrackingCarregando');
  // Going to the background ends the wait for the first position: the drive begins although the
  // search is still pending.
  sair();
  await ate('TrackingIniciado');
  // With a precision of 1500 this position is too rough to be the start. If it counted, its 1.112
  // km to A would double the expected distance.
  gps.ir({ latitude: 0.01, longitude: 0 }, 15, 1_500);
  gps.ir(A);
  gps.ir(B);
  // Later calls of atual() get an answer again, while the call from the start stays pending.
  // Without this, a search at the end of the drive would hang too.
  gps.busca = Promise.resolve();
  parar();
  await ate('TrackingDespesaCriada');
  expect(tracking.state).toMatchObject({
    distancia: expect.closeTo(1.112, 3),
    trajeto: { enderecoInicial: '', enderecoFinal: 'Rua 0.01' },
  });
});

test('a drive counts while it is being stored, and while its start has no address yet', async () => {
  const { gps, sair, voltar, tracking, ate, parar, ler } = await preparar('ana');
  const procurar = vi.spyOn(gps, 'enderecoPorCoordenadas');
  const trajetos = ler(DespesasPorDistanciaRodadaStore);
  const guardar = trajetos.put.bind(trajetos);
  // Within the first write, before the drive is stored, a point arrives and the app goes to the
  // background. Neither may be lost once the real write has finished.
  vi.spyOn(trajetos, 'put').mockImplementationOnce(async (trajeto) => {
    gps.ir(A);
    sair();
    await guardar(trajeto);
  });
  let achar = () => {};
  gps.consulta = new Promise((achado) => {
    achar = achado;
  });
  tracking.enviar({ caso: 'IniciarTracking', inicio: DataHora.agora() });
  await ate('TrackingPontoAdicionado');
  gps.ir(B);
  await vi.waitFor(() => expect(tracking.state.distancia).toBeCloseTo(1.112, 3));
  expect(procurar, 'phones refuse it while another app is in front').not.toHaveBeenCalled();
  // Only back in front may the address be looked up, and achar() releases the answer. The start
  // gets 'Rua 0' although the phone is already at B by then.
  voltar();
  achar();
  parar();
  await ate('TrackingDespesaCriada');
  expect(tracking.state.trajeto).toMatchObject({ enderecoInicial: 'Rua 0', enderecoFinal: 'Rua 0.01' });
});

test('a drive keeps the points for which the phone had no room, in their order', async () => {
  const { gps, tracking, ate, partir, parar, enviados, ler } = await preparar('ana');
  const pontos = vi.spyOn(ler(PontoDoTrajetoStore), 'put');
  // Refuses just one write, that of the point reported next. Waiting for TrackingFalhaNoPonto
  // makes sure that the refusal is used up before another point comes.
  const semEspaco = async (longitude: number) => {
    pontos.mockRejectedValueOnce(new SemEspacoException());
    gps.ir({ ...A, longitude });
    await ate('TrackingFalhaNoPonto');
  };
  await partir();
  gps.ir(A);
  await ate('TrackingPontoAdicionado');
  await semEspaco(0.01);
  // The distance includes the new point although its write has failed.
  expect(tracking.state.distancia).toBeCloseTo(1.112, 3);
  gps.ir({ ...A, longitude: 0.011 });
  await ate('TrackingPontoAdicionado');
  // This time the last point of the drive is refused, and no further report follows that could
  // bring it along. The end itself must include it: longitudes 0, 0.01, 0.011 and 0.012 give four
  // coordinates and 1.334 km.
  await semEspaco(0.012);
  parar();
  await ate('TrackingDespesaCriada');
  expect(tracking.state.distancia).toBeCloseTo(1.334, 3);
  expect(enviados().map(({ coordenadas }) => coordenadas.length)).toEqual([4]);
});

test.each([
  ['at a border of time zones', () => vi.stubEnv('TZ', 'America/Manaus')],
  ['by its owner', () => vi.setSystemTime(Date.now() - 3_600_000)],
])('a drive of 40 minutes lasts as long if the phone’s clock is set back %s', async (_, atrasar) => {
  // São Paulo is an hour ahead of Manaus, so changing the zone sets the local time back by 60
  // minutes, as much as the owner does in the other case.
  vi.stubEnv('TZ', 'America/Sao_Paulo');
  // Only Date is faked. Timers stay real, because the waiting in the test and in the code depends
  // on them.
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers().unstubAllEnvs());
  const { gps, tracking, ate, partir, parar, ler } = await preparar('ana');
  await partir();
  const passar = async (minutos: number) => {
    vi.setSystemTime(Date.now() + minutos * 60_000);
    gps.ir(B);
    await ate('TrackingPontoAdicionado');
  };
  // Twenty minutes pass, the clock goes back, a point comes at once, and twenty more minutes pass.
  // The clock alone would then show 20 - 60 + 20 = -20 minutes instead of 40.
  await passar(20);
  atrasar();
  await passar(0);
  await passar(20);
  await vi.waitFor(() => expect(Math.round(tracking.state.duracao / 60_000)).toBe(40));
  const minutosAte = (fim: DataHora | undefined) => {
    const inicio = tracking.state.trajeto?.dataInicial;
    return inicio && fim && Math.round(fim.comparar(inicio) / 60_000);
  };
  // If the system ends the app, the drive ends at its last point.
  const pontos = await ler(PontoDoTrajetoStore).fetchAll();
  expect(minutosAte(pontos.at(-1)?.momento)).toBe(40);
  parar();
  await ate('TrackingDespesaCriada');
  expect(minutosAte(tracking.state.trajeto?.dataFinal)).toBe(40);
});

test('offline a drive waits; the next one isn’t sent while it is recorded', async () => {
  const { gps, tracking, guardadas, ate, partir, parar, mudarRede, enviados, ler } = await preparar('ana', {
    rede: 'nenhuma',
  });
  await partir();
  gps.ir(A);
  gps.ir(B);
  parar();
  await ate('TrackingDespesaSalvaOffline');
  expect(tracking.state.trajeto).toMatchObject({ enderecoInicial: '', enderecoFinal: undefined });
  const [primeiro] = await guardadas();
  expect(primeiro?.distancia).toBeCloseTo(1.112, 3);

  await partir();
  gps.ir(A);
  mudarRede('wifi');
  // The first drive has ended and is sent now. The second has no dataFinal yet, so it has to stay
  // in the store, and it is the only one left there.
  await ler(TrackingRepository).sincronizar();
  const [segundo, ...outros] = await guardadas();
  expect([segundo?.dataFinal, outros]).toEqual([undefined, []]);
  gps.ir(B);
  await ate('TrackingPontoAdicionado');
  parar();
  await ate('TrackingDespesaCriada');
  // Two requests in the order of the drives also show that the first wasn't sent again with the
  // second.
  expect(enviados().map(({ idDespesaOffline }) => idDespesaOffline)).toEqual([
    primeiro?.idDespesaOffline,
    segundo?.idDespesaOffline,
  ]);
});

test('a drive can begin and end without addresses, and end without a position', async () => {
  const { gps, tracking, ate, partir, parar } = await preparar('ana');
  gps.semEnderecos = true;
  await partir();
  gps.ir(B);
  // The signal is lost only now, since a drive can't begin without a position. Its end has to work
  // without one, and then has no address.
  gps.semSinal = true;
  parar();
  await ate('TrackingDespesaCriada');
  expect(tracking.state.trajeto?.enderecoFinal).toBeUndefined();
});

test('when the login ends, the phone no longer follows its owner', async () => {
  const { gps, partir, escopo } = await preparar('ana');
  await partir();
  expect(gps.ouvinte).toBeDefined();
  escopo.fechar();
  expect(gps.ouvinte).toBeUndefined();
});

test('who logs out before the first position is there leaves no drive to the next person', async () => {
  const { gps, tracking, escopo, ler } = await preparar('ana');
  const trajetos = ler(TrackingRepository);
  const autenticacao = ler(AutenticacaoRepository);
  let achar = () => {};
  gps.busca = new Promise((achado) => {
    achar = achado;
  });
  tracking.enviar({ caso: 'IniciarTracking', inicio: DataHora.agora() });
  // The listener shows that the start has got as far as the search for a position, which is still
  // pending when the session closes.
  await vi.waitFor(() => expect(gps.ouvinte).toBeDefined());
  escopo.fechar();
  await autenticacao.encerrarSessao();
  const usuario = { usuario: 'fabio', senha: 'Senha1' };
  await autenticacao.loginPorSenha({ idLicenciado: 121, nomeLicenciado: 'tamarindo', ...usuario });
  achar();
  // There is no event for a drive that isn't stored, so the test gives a late write 50 ms to
  // appear.
  await new Promise((pronto) => setTimeout(pronto, 50));
  expect(await trajetos.consultar()).toEqual([]);
});

test('without the permission, a position or space, no drive begins, and people hear why', async () => {
  const { gps, permissao, tracking, ate, ler } = await preparar('ana');
  const casos: string[] = [];
  // Collects every case, since TrackingSemPermissao gives way to TrackingInicial too soon for
  // polling to rely on.
  tracking.ouvir(({ caso }) => casos.push(caso));
  permissao.mockResolvedValueOnce(false);
  tracking.enviar({ caso: 'IniciarTracking', inicio: DataHora.agora() });
  await ate('TrackingInicial');
  expect(casos).toEqual(['TrackingCarregando', 'TrackingSemPermissao', 'TrackingInicial']);
  gps.semSinal = true;
  tracking.enviar({ caso: 'IniciarTracking', inicio: DataHora.agora() });
  await ate('TrackingFalhaAoIniciar');
  // The flag tells a missing signal from missing room, so that people hear the right reason.
  expect(tracking.state.semEspaco).toBe(false);
  expect(gps.ouvinte).toBeUndefined();
  gps.semSinal = false;
  // Refuses every write from here on, not just one, so no later attempt can store the drive.
  vi.spyOn(ler(DespesasPorDistanciaRodadaStore), 'put').mockRejectedValue(new SemEspacoException());
  tracking.enviar({ caso: 'IniciarTracking', inicio: DataHora.agora() });
  await vi.waitFor(() => expect(tracking.state.semEspaco).toBe(true));
  expect(await ler(TrackingRepository).consultar()).toEqual([]);
});

test('a refused drive ends when people have ended it, however late there is a plan', async () => {
  const { backend, despesas, guardadas, tracking, ate, partir, parar } = await preparar('ana');
  // Two refusals: the first meets parar, the second EnviarDespesaPorKm. The second parar then
  // succeeds.
  backend.fail(NOVA, { status: 412, body: { message: 'Não' } }, 2);
  await partir();
  parar();
  await ate('TrackingSemPlanoValido');
  const { dataFinal, idDespesaOffline = -1 } = tracking.state.trajeto ?? {};
  const motivo = 'NaoExistePlanoValidoParaCriarDespesaPorKm';
  despesas.enviar({ caso: 'EnviarDespesaPorKm', idDespesaOffline });
  await vi.waitFor(() => expect(despesas.state).toMatchObject({ motivo }));

  parar();
  await ate('TrackingDespesaCriada');
  // Compares by identity: the second parar must keep the end recorded by the first and not put a
  // later one in its place.
  expect(tracking.state.trajeto?.dataFinal).toBe(dataFinal);
  expect(await guardadas()).toEqual([]);
});

test('people who don’t wait for the back-end can begin the next drive, and hear nothing of the last one', async () => {
  const { backend, tracking, ate, partir, parar, enviados } = await preparar('ana');
  // The answer takes 300 ms, so the next drive begins while the request is open. The later wait of
  // 400 ms outlasts it, so the late answer has come by the time the state is checked.
  backend.delay(NOVA, 300);
  await partir();
  parar();
  await vi.waitFor(() => expect(enviados()).toHaveLength(1));
  expect(estaEmAndamento(tracking.state)).toBe(false);
  tracking.enviar({ caso: 'ReiniciarTracking' });
  await partir();
  const { trajeto } = tracking.state;
  await new Promise((pronto) => setTimeout(pronto, 400));
  expect(tracking.state).toMatchObject({ caso: 'TrackingIniciado', trajeto });
  parar();
  await ate('TrackingDespesaCriada');
  expect(enviados()).toHaveLength(2);
});

test('the type that people have chosen stays; otherwise the back-end’s is used', async () => {
  const { ler, despesas, partir } = await preparar('ana');
  const trajetos = ler(TrackingRepository);
  await trajetos.sincronizarTipoPadrao();
  // The type from the back-end is used for new drives but doesn't count as a choice, so there is
  // still none here.
  expect(await trajetos.consultarTipoEscolhido()).toBeUndefined();
  await partir();
  const [{ tipoDeDespesa } = {}] = await trajetos.consultar();
  expect(tipoDeDespesa?.nome).toBe('Quilometragem');

  const tipo = tipoDeDespesa?.copyWith({ nome: 'Moto' });
  if (tipo) despesas.enviar({ caso: 'SelecionarTipoDespesaPorKm', tipo });
  await vi.waitFor(() => expect(despesas.state.tipoDeDespesa?.nome).toBe('Moto'));
  // Another synchronization after the choice must not put the back-end's type over 'Moto'.
  await trajetos.sincronizarTipoPadrao();
  expect((await trajetos.consultarTipoEscolhido())?.nome).toBe('Moto');
});
