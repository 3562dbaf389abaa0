/*
 * Checks that an action of the user arrives at the back-end exactly once, although its request
 * gets no answer or a useless one, and that other work goes on meanwhile. `FEITOS` describes the
 * actions by their request, a way to do them and a way to count them in the back-end's data.
 * `preparar` binds them to a new phone and switches to a clock that the tests can move. Each test
 * then sets a switch of the back-end, does an action, lets time pass, has the `Carteiro` send what
 * waits, and counts.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { SILENCIO } from '#/core/http/silencio';
import { Carteiro } from '#/core/saida/Carteiro';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import { AlterarSenhaBloc } from '#/features/autenticacao/senha/AlterarSenhaBloc';
import { ConversaRepository } from '#/features/chat_ranking/dados/ConversaRepository';
import { DespesaComprovanteRepository } from '#/features/despesas/dados/DespesaComprovanteRepository';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import { TrackingRepository } from '#/features/despesas/dados/TrackingRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { ParticipanteDaConversa } from '#/models/conversas';
import { ArquivoDeImagem, ValorConvertido } from '#/models/despesas';
import { conversas } from '../../../backend/dados/conversas';
import { pessoaPorId } from '../../../backend/dados/pessoas';
import type { Despesa } from '../../../backend/dados/plano';
import { planos } from '../../../backend/dados/planos';
import { aparelhoDeTeste } from './aparelhoDeTeste';
import { causar, comRedeRuim, esperar } from './redeRuim';

// Send again at once what isn't found.
SILENCIO.rescaldo = 0;

type Aparelho = Awaited<ReturnType<typeof aparelhoDeTeste>>;

const ANA = 7;
const CURITIBA = 132;
const FEIRA = 134;

/** An action of the user, and the request that it causes. */
interface Feito {
  /**
   * Method and path, exactly as `recebeu` puts them together from the recorded requests. The
   * switches of the back-end take the same string.
   */
  readonly rota: string;
  /** Does it in the same way as its screen. */
  readonly fazer: () => Promise<unknown>;
  /** How often the action has arrived at the back-end. */
  readonly vezes: () => number;
  /** Whether people repeat it after a failure. What waits in an outbox is sent again by itself. */
  readonly repetem?: boolean;
}

/**
 * Searches all plans, so that a duplicate that landed in another plan is counted too.
 */
const despesas = ({ backend }: Aparelho, ehEla: (despesa: Despesa) => boolean): number =>
  [...backend.dados.ler(planos).values()].flatMap((plano) => plano.despesas).filter(ehEla).length;

/**
 * `nome` is the mark by which the expense is found again, so each entry of `FEITOS` needs its own.
 * The phone comes in a second call because every test prepares a new one.
 */
const despesaDigitada = (idPlano: number, nome: string) => (aparelho: Aparelho) => ({
  rota: `POST /api/core.1/expense/planos/${idPlano}/processadespesasoffline`,
  fazer: () =>
    aparelho.ler(DespesaOfflineRepository).salvarDespesaOffline({
      idPlano,
      nome,
      valor: new ValorConvertido({ valorBase: 12.5, total: 12.5 }),
      moeda: 'BRL',
      cambio: 1,
      formaDePagamento: 'Dinheiro',
      data: DataHora.de(2025, 3, 5, 9, 30),
    }),
  vezes: () => despesas(aparelho, (despesa) => despesa.nome === nome),
});

const mensagem = (idConversa: number, texto: string) => (aparelho: Aparelho) => ({
  rota: 'POST /api/core.1/blogs',
  fazer: async () => {
    const chat = aparelho.ler(ConversaRepository);
    const quem = new ParticipanteDaConversa({ id: ANA, nome: 'Ana Beatriz Moreira' });
    const { rascunho } = chat.escritos(String(idConversa));
    // If the field is empty after a failure, the error is swallowed and the action counts as done.
    // The test then doesn't repeat it and relies on the outbox.
    await chat.enviarMensagem(texto, String(idConversa), quem).catch((erro) => {
      // An unsent message is in the field again, where people see it.
      if (rascunho.ler()) throw erro;
    });
  },
  // A conversation that isn't found counts as 0, so that `chegou` keeps waiting.
  vezes: () =>
    aparelho.backend.dados
      .ler(conversas)
      .get(idConversa)
      ?.mensagens.filter((cada) => cada.mensagem === texto).length ?? 0,
  repetem: true,
});

/** All actions of the app. If one of them gets no answer, the others must still work. Add new actions here. */
const FEITOS: Readonly<Record<string, (aparelho: Aparelho) => Feito>> = {
  'a typed expense': despesaDigitada(CURITIBA, 'Café'),
  'one of another plan': despesaDigitada(FEIRA, 'Chá'),
  'a photographed receipt': (aparelho) => ({
    rota: 'POST /api/core.1/expense/comprovantes/CriarDespesaComComprovante',
    fazer: () =>
      aparelho
        .ler(DespesaComprovanteRepository)
        .adicionarComprovanteNoStorage(new ArquivoDeImagem({ name: 'nota', imagem: new Uint8Array(99) })),
    // The picture is handed over as `nota` and looked for as `nota.jpeg`.
    vezes: () => despesas(aparelho, ({ comprovante }) => comprovante?.nome === 'nota.jpeg'),
  }),
  'a recorded trip': (aparelho) => ({
    rota: 'POST /api/core.1/tracking/NovaDespesaPorTracking',
    // The trip must be started first: ending it needs the id that the start returns. The start
    // address marks the expense in the back-end.
    fazer: async () => {
      const trajetos = aparelho.ler(TrackingRepository);
      const inicio = { dataInicial: DataHora.de(2025, 3, 5, 8), enderecoInicial: 'Rua das Mangabeiras' };
      const { idDespesaOffline } = await trajetos.criarDespesaPorKm(inicio, () => undefined);
      await trajetos.concluirDespesaPorKm(idDespesaOffline);
    },
    vezes: () => despesas(aparelho, ({ origem }) => origem?.endereco === 'Rua das Mangabeiras'),
  }),
  'a message': mensagem(501, 'Cheguei'),
  'one in another conversation': mensagem(503, 'Já saí'),
  'a change of the profile': ({ ler, backend }) => ({
    rota: `PATCH /api/core.1/usuarios/${ANA}`,
    fazer: async () => {
      const usuarios = ler(UsuarioRepository);
      await usuarios.consultarPeloId(ANA);
      await usuarios.alterar((usuario) => usuario.copyWith({ cargo: 'Astronauta' }));
    },
    // There is one value to look at, so this is 0 or 1, however often the request has arrived.
    vezes: () => Number(pessoaPorId(backend.dados)(ANA).cargo === 'Astronauta'),
    repetem: true,
  }),
  'a new password': ({ ler, backend }) => {
    // Kept outside `fazer`, so that a second attempt uses the same form again, as when people
    // press the button once more.
    let bloc: AlterarSenhaBloc | undefined;
    const abrir = async () =>
      new AlterarSenhaBloc({
        usuarios: ler(UsuarioRepository),
        autenticacao: ler(AutenticacaoRepository),
        conexao: ler(ConnectivityService),
        usuario: await ler(UsuarioRepository).consultarPeloId(ANA),
        idLicenciado: 121,
      });
    return {
      rota: `POST /api/core.1/usuarios/${ANA}/AlterarSenha`,
      fazer: async () => {
        bloc ??= await abrir();
        bloc.formulario.alterar('senhaAtual', 'Senha1');
        bloc.formulario.alterar('novaSenha', 'Nova2025');
        bloc.enviar({ caso: 'SalvarSenhaEvent' });
        await vi.waitFor(() => expect(bloc?.emCurso('SalvarSenhaEvent')).toBe(false));
        // Throws if the change has failed. This makes `fazer` reject, which tells the test to
        // repeat the action.
        expect(bloc.state.caso).toBe('SenhaAlterada');
      },
      vezes: () => Number(pessoaPorId(backend.dados)(ANA).senha === 'Nova2025'),
      repetem: true,
    };
  },
};

/** Ana's phone. Its clock runs, and the test can also move it forward. */
async function preparar() {
  const aparelho = await aparelhoDeTeste('ana');
  const { ler, backend } = aparelho;
  const carteiro = ler(Carteiro);
  // As after every login: the session is renewed by a code, without the password.
  const autenticacao = ler(AutenticacaoRepository);
  await autenticacao.atualizarSessaoParaPkce(await autenticacao.obterSessaoObrigatoria());
  // The actions are created once for each phone, so a repeated one finds the state of its first
  // attempt.
  const feitos = new Map(Object.entries(FEITOS).map(([nome, criar]) => [nome, criar(aparelho)]));
  // Waits for exactly 1. A duplicate raises the count to 2, from which it doesn't come back, and
  // the wait fails.
  const chegou = ({ vezes }: Feito) => vi.waitFor(() => expect(vezes()).toBe(1));
  // Comes after the login and the change of the session, which thus run on the real clock. With
  // `shouldAdvanceTime` the fake clock also moves on by itself, so short waits end without help
  // from the test.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  return {
    backend,
    carteiro,
    feitos,
    chegou,
    // Looks through all requests recorded so far: an earlier one of the same route satisfies it as
    // well.
    recebeu: (rota: string) =>
      vi.waitFor(() =>
        expect(backend.requests.map(({ method, path }) => `${method} ${path}`)).toContain(rota),
      ),
    /** Does all other actions, and fetches the lists. */
    fazerTudoMais: async (calado?: Feito) => {
      // One after the other, each with its arrival, so that an action that gets stuck is the one
      // at which the test stops. `calado` is left out, as its own request is still without an
      // answer.
      for (const feito of feitos.values()) {
        if (feito === calado) continue;
        await feito.fazer();
        await chegou(feito);
      }
      await ler(PlanoRepository).sincronizar(ANA);
    },
  };
}

// Two cases for each of the eight actions, 16 in all. The middle column only completes the title;
// the last is the name of the back-end's method to call.
test.each(
  Object.keys(FEITOS).flatMap((nome) => [
    [nome, 'is lost in', 'hold'] as const,
    [nome, 'arrives through', 'holdAfterStoring'] as const,
  ]),
)(
  '%s that %s a request without an answer stops no other work, and arrives exactly once',
  async (nome, _, calar) => {
    const { backend, carteiro, feitos, chegou, recebeu, fazerTudoMais } = await preparar();
    const feito = feitos.get(nome) as Feito;
    backend[calar](feito.rota);
    // Not awaited, as it may not settle before the clock is moved. Both outcomes become a boolean,
    // so a failure in the meantime isn't an unhandled rejection, and `fim` can be asked later.
    const fim = feito.fazer().then(
      () => true,
      () => false,
    );
    await recebeu(feito.rota);
    // Later requests wait for a few seconds before they go on.
    await vi.advanceTimersByTimeAsync(10_000);
    await fazerTudoMais(feito);

    // Lets the time limit for sending pass, so that `fim` can settle without an answer.
    await vi.advanceTimersByTimeAsync(SILENCIO.envio);
    // Only what people would do again is repeated here. For the rest, the next line has to deliver
    // it.
    if (!(await fim) && feito.repetem) await feito.fazer();
    await carteiro.enviar();
    await chegou(feito);
  },
);

// Three actions with five incidents each, and one for a message: 16 cases. The names of the
// incidents are those that `causar` knows.
test.each([
  ...['a typed expense', 'a photographed receipt', 'a recorded trip'].flatMap((nome) =>
    ['pagina', 'paginaDepois', 'ilegivel', 'cansada', 'demorada'].map((como) => [nome, como] as const),
  ),
  ['a message', 'demorada'] as const,
])('%s arrives exactly once, also if its answer isn’t one (%s)', async (nome, como) => {
  const { backend, carteiro, feitos, chegou, recebeu } = await preparar();
  // Only after `preparar`, so that the login has the normal limits. It also replaces the
  // `rescaldo` of 0 from the top by 100 until the test ends.
  comRedeRuim(backend);
  const feito = feitos.get(nome) as Feito;
  causar(backend, { rota: feito.rota, como });
  await feito.fazer();
  await recebeu(feito.rota);
  // One round may not be enough: an attempt to send may fail, which is ignored, and the block is
  // run again until the action has arrived.
  await vi.waitFor(async () => {
    await carteiro.enviar().catch(() => undefined);
    await chegou(feito);
  });
  // Gives a second copy the time to go out. Without this wait and the sending after it, a
  // duplicate that comes late would go unnoticed.
  await esperar(SILENCIO.rescaldo);
  await carteiro.enviar();
  // Counted directly, as there is nothing left to wait for.
  expect(feito.vezes()).toBe(1);
});

test('if the login of an expired session gets no answer, everything waits for that only, and no longer', async () => {
  const { backend, recebeu, fazerTudoMais } = await preparar();
  const rota = 'POST /api/core.1/acesso';
  backend.expireTokens();
  // Forgets the requests of the preparation, since a login among them would satisfy `recebeu` too
  // early.
  backend.requests.length = 0;
  backend.hold(rota);
  // Not awaited yet: it can't finish while the login is held back.
  const tudo = fazerTudoMais();
  await recebeu(rota);
  // The test doesn't release the login. `tudo` can only finish if the app gives up waiting once
  // this limit has passed and then goes on.
  await vi.advanceTimersByTimeAsync(SILENCIO.login);
  await tudo;
});
