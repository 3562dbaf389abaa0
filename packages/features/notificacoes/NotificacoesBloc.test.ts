import { expect, test, vi } from 'vitest';
import { CaixaDeEntrada } from '#/core/push/CaixaDeEntrada';
import { PushTokenRepository } from '#/core/push/PushTokenRepository';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { ConversaRepository } from '#/features/chat_ranking/dados/ConversaRepository';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import type { MensagemRemota } from '#/platform/push.tipos';
import { pessoas } from '../../../backend/dados/pessoas';
import { itensDe } from '../../../backend/dados/plano';
import { planos } from '../../../backend/dados/planos';
import { backendDeTeste } from '../../../backend/testes/cliente';
import { NotificacoesBloc } from './NotificacoesBloc';

const REGISTRAR = '/api/core.1/pushNotification/0/registrarToken';
const aprovar = (idPlano: number, messageId = `aprovar-${idPlano}`): MensagemRemota => ({
  messageId,
  data: { eventoDeNotificao: 'Autorizacao', url: `plano/${idPlano}/autorizacao` },
});
const conversar = (texto: string): MensagemRemota => ({
  messageId: texto,
  data: { mensagem: JSON.stringify({ idConversa: '501', mensagem: texto }) },
});

/** A phone whose data and push service outlive the runs of the app. */
async function telefone() {
  const backend = await backendDeTeste();
  const armazem = armazemEmMemoria();
  let token = 0;
  const push = {
    iniciar: vi.fn(async () => {}),
    token: async () => `celular-${token}`,
    ouvirToken: () => () => {},
    trocarToken: async () => void token++,
    ouvirMensagens: () => () => {},
    tratarEmSegundoPlano: () => {},
    mensagemInicial: async () => undefined,
  };
  const permissoes = { concedida: async () => true };

  /** Starts the app for this person. */
  async function abrir(usuario: string, idUsuario: number) {
    const { ler, desligar } = await aparelhoDeTeste(usuario, { backend, armazem });
    const ouvintes = new Set<(emSegundoPlano: boolean) => void>();
    const cicloDeVida = {
      emSegundoPlano: false,
      ouvir: (ouvinte: (emSegundoPlano: boolean) => void) => {
        ouvintes.add(ouvinte);
        return () => ouvintes.delete(ouvinte);
      },
    };
    const bloc = new NotificacoesBloc(
      ler(CaixaDeEntrada),
      ler(PushTokenRepository),
      ler(ConversaRepository),
      ler(PlanosDataSource),
      ler(Novidades),
      idUsuario,
      { push, permissoes, cicloDeVida },
    );
    const avisos: unknown[] = [];
    bloc.ouvir(({ aviso }) => {
      if (!aviso) return;
      avisos.push('idPlano' in aviso ? aviso.idPlano : 'texto' in aviso ? aviso.texto : aviso.tipo);
      bloc.enviar({ caso: 'AvisoEncerradoEvent' });
    });
    const quieto = () =>
      vi.waitFor(() => expect(bloc.emCurso('ReceberNotificacoesEvent', 'ProximoAvisoEvent')).toBe(false));
    bloc.enviar({ caso: 'ReceberNotificacoesEvent' });
    bloc.enviar({ caso: 'ProximoAvisoEvent' });
    await quieto();
    return {
      ler,
      avisos,
      quieto,
      esperar: (espera: boolean) => bloc.enviar({ caso: 'EsperarEvent', espera }),
      irPara(segundoPlano: boolean) {
        cicloDeVida.emSegundoPlano = segundoPlano;
        for (const ouvinte of ouvintes) ouvinte(segundoPlano);
      },
      fechar() {
        bloc.fechar();
        desligar();
      },
    };
  }
  const registros = () => backend.requests.filter(({ path }) => path === REGISTRAR).map(({ body }) => body);
  /** The system runs the app's code only for this message, without a screen. */
  const receberComAppFechado = (mensagem: MensagemRemota) => new CaixaDeEntrada(armazem).guardar(mensagem);
  return { backend, push, permissoes, abrir, registros, receberComAppFechado };
}

test('messages that came while the app was closed are shown once and in order, whatever the back-end repeats', async () => {
  const { abrir, receberComAppFechado } = await telefone();
  (await abrir('ana', 7)).fechar();
  await receberComAppFechado(aprovar(143, 'a'));
  await receberComAppFechado(conversar('Cheguei'));
  await receberComAppFechado(aprovar(143, 'a'));
  await receberComAppFechado(aprovar(143, 'z'));
  await receberComAppFechado(aprovar(144));

  const { avisos, irPara, quieto, fechar } = await abrir('ana', 7);
  expect(avisos).toEqual([143, 'Cheguei', 144]);
  irPara(true);
  irPara(false);
  await quieto();
  fechar();
  expect(avisos).toHaveLength(3);
  expect((await abrir('ana', 7)).avisos).toEqual([]);
});

test('of several chat messages people see the latest, and find all of them in the conversation', async () => {
  const { abrir, receberComAppFechado } = await telefone();
  (await abrir('ana', 7)).fechar();
  for (const [messageId, minuto, mensagem] of [
    ['c', 1, 'Mudou o portão'],
    ['a', 2, 'É o 12'],
    ['b', 3, 'Corra!'],
  ]) {
    const data = `2030-01-01T10:0${minuto}:00`;
    const texto = JSON.stringify({ id: minuto, idConversa: 501, mensagem, data });
    await receberComAppFechado({ messageId: String(messageId), data: { mensagem: texto } });
  }
  const { ler, avisos } = await abrir('ana', 7);
  expect(avisos).toEqual(['Corra!']);
  const conversa = await ler(ConversaRepository).consultarConversaLocal('501');
  expect(conversa?.mensagens.slice(-3).map(({ mensagem }) => mensagem)).toEqual([
    'Mudou o portão',
    'É o 12',
    'Corra!',
  ]);
});

test('in front a message shows at once, in the background when people are back; unreadable ones don’t stop the others', async () => {
  const { abrir } = await telefone();
  const { ler, avisos, irPara, quieto } = await abrir('ana', 7);
  const { guardar } = ler(CaixaDeEntrada);
  await guardar({ messageId: '0', data: { content: 'nada' } });
  await guardar(aprovar(143));
  await quieto();
  expect(avisos).toEqual([143]);
  irPara(true);
  await guardar(aprovar(144));
  await quieto();
  expect(avisos).toEqual([143]);
  irPara(false);
  await vi.waitFor(() => expect(avisos).toEqual([143, 144]));
});

test('messages wait, even for the next start, while people type on the screen of an earlier one', async () => {
  const { abrir } = await telefone();
  const { ler, avisos, esperar, quieto, fechar } = await abrir('ana', 7);
  esperar(true);
  for (const idPlano of [143, 144]) await ler(CaixaDeEntrada).guardar(aprovar(idPlano));
  await quieto();
  expect(avisos).toEqual([]);
  fechar();
  const depois = await abrir('ana', 7);
  expect(depois.avisos).toEqual([143, 144]);
  depois.esperar(true);
  await depois.ler(CaixaDeEntrada).guardar(aprovar(145));
  depois.esperar(false);
  await vi.waitFor(() => expect(depois.avisos).toEqual([143, 144, 145]));
});

test.each([
  ['approvers', 'carla', 9, 'Autorizacao', [143, 144, 145], [145]],
  ['auditors', 'diego', 10, 'Conferencia', [136, 137], [136]],
])(
  '%s are asked only about plans that still wait for them, after one request; if it fails, about all',
  async (_, usuario, idUsuario, eventoDeNotificao, ids, esperam) => {
    const { backend, abrir, receberComAppFechado } = await telefone();
    (await abrir(usuario, idUsuario)).fechar();
    const outra = backend.dados.ler(pessoas).find(({ login }) => login === 'joao');
    for (const plano of backend.dados.ler(planos).values()) {
      for (const item of itensDe(plano)) if ([1050, 2010, 2012].includes(item.id)) item.status = 'Autorizado';
      // The rest of plan 144 waits for somebody else.
      for (const cada of plano.autorizacoes) if (cada.idItem === 2013) cada.autorizadorNotificado = outra;
    }
    const voltar = async () => {
      for (const id of ids) {
        await receberComAppFechado({ messageId: `${id}`, data: { eventoDeNotificao, url: `plano/${id}` } });
      }
      const { avisos, fechar } = await abrir(usuario, idUsuario);
      fechar();
      return avisos;
    };
    expect(await voltar()).toEqual(esperam);
    expect(backend.requests.filter(({ path }) => path.endsWith('/planos'))).toHaveLength(1);
    backend.fail('GET /api/core.1/expense/planos', { status: 500 }, ids.length);
    expect(await voltar()).toEqual(ids);
  },
);

test('the next user of the phone gets a new address, and no message for the one before', async () => {
  const { abrir, registros, receberComAppFechado } = await telefone();
  const ana = await abrir('ana', 7);
  ana.irPara(true);
  await ana.ler(CaixaDeEntrada).guardar(aprovar(143));
  await ana.ler(AutenticacaoRepository).encerrarSessao();
  ana.fechar();
  await receberComAppFechado(aprovar(144));
  expect((await abrir('bruno', 8)).avisos).toEqual([]);
  expect(registros()).toMatchObject([
    { idUsuario: 7, token: 'celular-1' },
    { idUsuario: 8, token: 'celular-2' },
  ]);
});

test('a failed registration is repeated at the next start; without the permission there is none', async () => {
  const { backend, push, permissoes, abrir, registros } = await telefone();
  permissoes.concedida = async () => false;
  (await abrir('ana', 7)).fechar();
  expect(registros()).toEqual([]);
  permissoes.concedida = async () => true;
  backend.fail(`POST ${REGISTRAR}`, { status: 500, body: { message: 'Tente mais tarde' } });
  for (const _ of ['failed', 'registered', 'known']) (await abrir('ana', 7)).fechar();
  expect(registros()).toHaveLength(2);
  expect(push.iniciar).toHaveBeenCalledTimes(2);
});
