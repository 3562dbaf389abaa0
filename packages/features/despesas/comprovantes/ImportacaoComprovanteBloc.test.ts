/*
 * Runs the import of a receipt against a test back-end and checks three things: the state that
 * people see, how many receipts still wait in the outbox, and which dates the creating requests
 * carried. `preparar` gives each test its own device and the helpers for these checks. Set up
 * faults and delays before calling `abrir`, because the bloc begins to import as soon as it is
 * constructed.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { SemEspacoException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { DespesaComprovanteRepository } from '#/features/despesas/dados/DespesaComprovanteRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { ArquivoDeImagem } from '#/models/despesas';
import { usarXmlHttpRequest } from '../../../../backend/testes/usarXmlHttpRequest';
import { ImportacaoComprovanteBloc } from './ImportacaoComprovanteBloc';

await usarXmlHttpRequest();

const CRIAR = 'POST /api/core.1/expense/comprovantes/CriarDespesaComComprovante';
/**
 * This refusal and the next share the status 412 and differ just in their message, yet must lead
 * to different states.
 */
const ILEGIVEL = { status: 412, body: { message: 'Não foi possível ler a data' } };
const SEM_PLANO = { status: 412, body: { message: 'Nenhum plano aberto recebe esta despesa.' } };
const data = DataHora.de(2025, 3, 4);

async function preparar() {
  const aparelho = await aparelhoDeTeste('ana');
  const comprovantes = aparelho.ler(DespesaComprovanteRepository);
  const foto = new ArquivoDeImagem({ name: 'cafe', imagem: new Uint8Array(99) });
  const abrir = () => new ImportacaoComprovanteBloc(comprovantes, aparelho.ler(ConnectivityService), foto);
  return {
    ...aparelho,
    comprovantes,
    abrir,
    // Polls the present state, so a state that passes quickly can be missed. Wait for one in which
    // the import rests.
    ate: (bloc: ImportacaoComprovanteBloc, caso: typeof bloc.state.caso) =>
      vi.waitFor(() => expect(bloc.state.caso).toBe(caso)),
    esperando: async () => (await comprovantes.consultar()).length,
    // One item for each creating request, in order: the day it carried, or undefined without one.
    // The length therefore counts the requests.
    datas: () =>
      aparelho.backend.requests
        .filter(({ method, path }) => CRIAR === `${method} ${path}`)
        .map(({ query }) => query['dataDespesa']?.slice(0, 10)),
  };
}

test('a picture becomes an expense, and no synchronisation sends it meanwhile', async () => {
  const { backend, comprovantes, abrir, ate, esperando, datas } = await preparar();
  // Keeps the first request unanswered while the synchronisation below runs, which is when a
  // second sending could happen.
  backend.delay(CRIAR, 50);
  const bloc = abrir();
  await vi.waitFor(async () => expect(await esperando()).toBe(1));
  await comprovantes.sincronizar();
  await ate(bloc, 'ComprovanteImportado');
  // A single undated request shows that the synchronisation left the held receipt alone.
  expect([await esperando(), datas()]).toEqual([0, [undefined]]);
});

test('if the date can’t be read, people are asked for it, and it is sent with the second request', async () => {
  const { backend, abrir, ate, esperando, datas } = await preparar();
  backend.fail(CRIAR, ILEGIVEL);
  const bloc = abrir();
  await ate(bloc, 'DataDoComprovanteNaoLida');
  bloc.enviar({ caso: 'ReenviarComDataInformadaEvent', data });
  await ate(bloc, 'ComprovanteImportado');
  expect([await esperando(), datas()]).toEqual([0, [undefined, '2025-03-04']]);
});

test('a date that was given offline isn’t asked for again', async () => {
  const { backend, mudarRede, comprovantes, abrir, ate, esperando, datas } = await preparar();
  backend.fail(CRIAR, ILEGIVEL);
  const bloc = abrir();
  await ate(bloc, 'DataDoComprovanteNaoLida');
  mudarRede('nenhuma');
  bloc.enviar({ caso: 'ReenviarComDataInformadaEvent', data });
  await ate(bloc, 'ComprovanteGuardadoOffline');
  mudarRede('wifi');
  // The sheet may still be open. The synchronisation must send the receipt all the same.
  await comprovantes.sincronizar();
  // Two requests in all: the unreadable one, and the synchronisation's, which carries the date
  // given offline.
  expect([await esperando(), datas()]).toEqual([0, [undefined, '2025-03-04']]);
});

test('without a plan the receipt waits for one; if people close the sheet before, the next synchronisation tries again', async () => {
  const { backend, comprovantes, abrir, ate, esperando, datas } = await preparar();
  // Refuses the first two attempts; the third, made by the synchronisation, goes through.
  backend.fail(CRIAR, SEM_PLANO, 2);
  const bloc = abrir();
  await ate(bloc, 'SemPlanoValidoParaComprovante');
  bloc.enviar({ caso: 'ImportarComprovanteEvent' });
  // The state was the same after the first attempt. Waiting for the second request makes sure that
  // the next line sees the second refusal.
  await vi.waitFor(() => expect(datas()).toHaveLength(2));
  await ate(bloc, 'SemPlanoValidoParaComprovante');
  // Closing releases the hold on the receipt; until then the synchronisation would leave it to the
  // sheet.
  bloc.fechar();
  await comprovantes.sincronizar();
  expect([await esperando(), datas().length]).toEqual([0, 3]);
});

test('after a lost answer, people hear that the receipt is stored, and it arrives once', async () => {
  const { backend, comprovantes, abrir, ate, esperando, datas } = await preparar();
  // The back-end creates the expense but its answer is lost, so the app can't tell whether the
  // receipt arrived.
  backend.dropAfterStoring(CRIAR);
  await ate(abrir(), 'ComprovanteGuardadoOffline');
  expect(await esperando()).toBe(1);
  await comprovantes.sincronizar();
  // Still one creating request: the synchronisation empties the outbox without sending the receipt
  // a second time.
  expect([await esperando(), datas()]).toEqual([0, [undefined]]);
});

test.each([
  ['says why', 500, { message: 'Em manutenção' }, 'Em manutenção'],
  ['says it in its framework’s words', 500, { message: 'The value is null' }, undefined],
  ['answers with an error page', 500, '<html>', undefined],
  // Servers don't let such a request through to the back-end itself.
  ['is sent too large a photo', 413, '<html>', 'A foto é grande demais. Troque ou remova.'],
])('if the back-end %s, people hear of the failure and can try again', async (_, status, body, motivo) => {
  const { backend, abrir, ate, esperando } = await preparar();
  backend.fail(CRIAR, { status, body });
  const bloc = abrir();
  await ate(bloc, 'FalhaAoImportarComprovante');
  // After a failure the receipt stays in the outbox, which is what the next attempt sends.
  expect([bloc.state.motivo, await esperando()]).toEqual([motivo, 1]);
  bloc.enviar({ caso: 'ImportarComprovanteEvent' });
  await ate(bloc, 'ComprovanteImportado');
  expect(await esperando()).toBe(0);
});

test('people hear that the device is full, and can try again once there is room', async () => {
  const { comprovantes, abrir, ate, esperando } = await preparar();
  const guardar = vi.spyOn(comprovantes, 'adicionarComprovanteNoStorage');
  // Storing fails once, before the receipt has a number, so the second attempt has to store the
  // picture again before it can send it.
  guardar.mockRejectedValueOnce(new SemEspacoException());
  const bloc = abrir();
  await ate(bloc, 'FalhaAoImportarComprovante');
  expect(bloc.state.motivo).toBe('O aparelho está sem espaço. Libere espaço e tente novamente.');
  bloc.enviar({ caso: 'ImportarComprovanteEvent' });
  await ate(bloc, 'ComprovanteImportado');
  expect(await esperando()).toBe(0);
});
