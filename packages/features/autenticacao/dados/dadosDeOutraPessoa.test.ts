/*
 * Pins down which stored data survives when another person logs in and which survives a logout,
 * using AutenticacaoRepository on a test device. Each test fills the stores, calls
 * apagarDadosDeOutraPessoa or encerrarSessao, and then counts what is left. The last test looks at
 * the platform's side of a logout instead: push messages must not be able to hold it up.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { CadernoDeSaida } from '#/core/saida/CadernoDeSaida';
import { Guardados } from '#/core/saida/Guardados';
import {
  DespesaOfflineStore,
  EstadoDoAppStore,
  LicenciadoStore,
  SessaoStore,
  SingleSignOnStore,
} from '#/core/store/caixas';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { EstadoDoApp } from '#/models/app';
import { Despesa, ValorConvertido } from '#/models/despesas';
import { Licenciado, SingleSignOn } from '#/models/licenciado';
import { Sessao } from '#/models/sessao';
import { imagens } from '#/platform/imagens';
import { push } from '#/platform/push';
import { retirarAvisos } from '#/platform/retirarAvisos';
import { AutenticacaoRepository } from './AutenticacaoRepository';

vi.mock('#/platform/retirarAvisos', () => ({ retirarAvisos: vi.fn(async () => {}) }));

/**
 * An expense with id 0 and a given offline id, as one that hasn't been sent yet.
 */
const cafe = (idOffline: number) =>
  new Despesa({
    id: 0,
    idOffline,
    nome: 'Café',
    valor: new ValorConvertido({}),
    data: DataHora.agora(),
    status: 'Criado',
  });

test('another person’s login deletes the data of the one before; a logout also deletes the session and what is unsent', async () => {
  const { ler } = await aparelhoDeTeste();
  const autenticacao = ler(AutenticacaoRepository);
  const esquecerFoto = vi.spyOn(imagens, 'esquecerInterrompida');
  const [licenciados, provedores] = [ler(LicenciadoStore), ler(SingleSignOnStore)];
  const naoEnviados = ler(DespesaOfflineStore);
  // Counts unsent expenses, sessions, identity services and licensees, in this order; the arrays
  // expected below are read the same way.
  const contar = async () => [
    (await naoEnviados.fetchAll()).length,
    (await ler(SessaoStore).fetchAll()).length,
    (await provedores.fetchAll()).length,
    (await licenciados.fetchAll()).length,
  ];
  const provedor = { id: 3, nome: 'Conta', url: '', issuer: '', samlRequest: '', idLicenciado: 121 };
  await autenticacao.salvarSessao(new Sessao({ accessToken: 'a', licenciado: 121, idUsuario: 7 }));
  await provedores.put(new SingleSignOn(provedor));
  await licenciados.put(
    new Licenciado({ id: 121, nome: 'T', nomeCurto: 't', expense: true, parametros: [] }),
  );

  await new Guardados(naoEnviados, ler(CadernoDeSaida), String).adicionar(cafe, 0);

  await autenticacao.apagarDadosDeOutraPessoa();
  // The identity services are gone, while the unsent expense, the session and the licensee remain.
  // After the logout below only the licensee is left.
  expect(await contar()).toEqual([1, 1, 0, 1]);
  expect(esquecerFoto).toHaveBeenCalledTimes(1);
  // The first deletion emptied this store, so it is filled again to show that the logout clears it
  // by itself.
  await provedores.put(new SingleSignOn(provedor));
  await autenticacao.encerrarSessao();
  expect(await contar()).toEqual([0, 0, 0, 1]);
  expect(esquecerFoto).toHaveBeenCalledTimes(2);
});

// The second column is the app state stored beforehand, if any, and the third how many unsent
// expenses remain. Without a stored state nothing tells whose expense it is, and it is kept.
test.each([
  ['goes with whoever logs in if the key is lost, and with it who that was', undefined, 1],
  [
    'is deleted if another person logs in',
    new EstadoDoApp({ status: 'carregado', statusAutenticacao: 'autenticado' }),
    0,
  ],
])('what somebody hasn’t sent with an earlier version %s', async (_, estado, ficam) => {
  const { ler } = await aparelhoDeTeste('bruno');
  const naoEnviados = ler(DespesaOfflineStore);
  await naoEnviados.put(cafe(5));
  if (estado) await ler(EstadoDoAppStore).put(estado);
  await ler(AutenticacaoRepository).apagarDadosDeOutraPessoa();
  expect(await naoEnviados.fetchAll()).toHaveLength(ficam);
});

test('a logout gives up the address for push messages and takes away the shown ones, without waiting for the phone', async () => {
  const { ler } = await aparelhoDeTeste('ana');
  vi.mocked(retirarAvisos).mockReset().mockRejectedValue(new Error('Sem serviço'));
  // This promise never settles, and taking away the messages is rejected above. If the logout
  // waited for the first or passed on the failure of the second, the test would hang or fail.
  const trocarToken = vi.spyOn(push, 'trocarToken').mockReturnValue(new Promise(() => undefined));
  await ler(AutenticacaoRepository).encerrarSessao();
  expect(trocarToken).toHaveBeenCalledOnce();
  expect(retirarAvisos).toHaveBeenCalledOnce();
});
