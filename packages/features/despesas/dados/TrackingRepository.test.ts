/*
 * Follows recorded drives from their first point to the back-end, with lost answers, refusals, a
 * restart of the app and a change of user on the way. `partir` begins a drive and holds it,
 * `rodar` adds the points, and ending and releasing it are separate steps, so that a test can stop
 * between them. The points lie in a store of their own until the drive ends, which is why many
 * tests look at both stores.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { origemDaFalha } from '#/base/falhas';
import { PontoDoTrajetoStore } from '#/core/store/caixas';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { PontoGps } from '#/models/quilometragem';
import { TrackingRepository } from './TrackingRepository';

/**
 * Both the simulated failures and the filter in `enviados` name the request in this form, method
 * and path with a space between them.
 */
const NOVA = 'POST /api/core.1/tracking/NovaDespesaPorTracking';
const OITO_HORAS = DataHora.de(2025, 3, 5, 8);
/** A route of 1.11 km along the equator. */
const CAMINHO = [0, 0.005, 0.01].map(
  (longitude) => new PontoGps({ latitude: 0, longitude, velocidade: 15, precisao: 5 }),
);

async function preparar(...aparelho: Parameters<typeof aparelhoDeTeste>) {
  const com = await aparelhoDeTeste(...aparelho);
  const trajetos = com.ler(TrackingRepository);
  const partir = async () => {
    // The hold must be taken in the callback, before the new drive is in the outbox. Afterwards, a
    // synchronisation could already take it for an interrupted one.
    const solturas: (() => void)[] = [];
    const inicio = { dataInicial: OITO_HORAS, enderecoInicial: 'Rua A, 10' };
    const { idDespesaOffline: numero } = await trajetos.criarDespesaPorKm(inicio, (numero) =>
      solturas.push(trajetos.segurar(numero)),
    );
    return { numero, soltar: () => solturas.forEach((soltar) => void soltar()) };
  };
  return {
    ...com,
    trajetos,
    partir,
    rodar: async (numero: number) => {
      for (const [i, ponto] of CAMINHO.entries()) {
        // The points are a minute apart, so the last of the three is from 8:02. Tests below expect
        // that as the end of the drive.
        await trajetos.adicionarPonto(numero, ponto, OITO_HORAS.mais({ minutos: i }));
      }
    },
    enviados: () =>
      com.backend.requests
        .filter(({ method, path }) => `${method} ${path}` === NOVA)
        .map(({ body }) => body as { idDespesaOffline: number; distanciaEmKm: number; coordenadas: [] }),
  };
}

test('a finished drive is sent with its points and its route; one that is being recorded isn’t sent', async () => {
  const { trajetos, partir, rodar, enviados, armazem } = await preparar('ana');
  const primeiro = await partir();
  await rodar(primeiro.numero);
  await trajetos.concluirDespesaPorKm(primeiro.numero, { enderecoFinal: 'Rua B, 20' });
  primeiro.soltar();
  const segundo = await partir();
  await rodar(segundo.numero);

  await trajetos.sincronizar();
  expect(enviados()).toEqual([
    expect.objectContaining({
      idDespesaOffline: primeiro.numero,
      enderecoFinal: 'Rua B, 20',
      tipoDeDespesa: null,
    }),
  ]);
  expect(enviados()[0]?.distanciaEmKm).toBeCloseTo(1.112, 3);
  expect(enviados()[0]?.coordenadas).toHaveLength(3);
  // The second drive is still held and has no end. Its three points are in their store, not in the
  // drive; those of the first were removed when it ended.
  expect(await trajetos.consultar()).toMatchObject([{ idDespesaOffline: segundo.numero, pontos: [] }]);
  expect(await new PontoDoTrajetoStore(armazem).fetchAll()).toHaveLength(3);
});

test('a drive during which the app was ended goes up to its last point', async () => {
  const antes = await preparar('ana', { rede: 'nenhuma' });
  const { numero } = await antes.partir();
  await antes.rodar(numero);
  antes.desligar();

  const { backend, armazem } = antes;
  // The same storage with a new repository stands for a restart. The hold on the drive existed
  // only in memory, so the drive now counts as interrupted.
  const depois = await preparar(undefined, { backend, armazem });
  await depois.trajetos.concluirInterrompidas();
  const [trajeto] = await depois.trajetos.consultar();
  // The end comes from the last point, 8:00 plus two minutes, not from the time of the restart.
  const dataFinal = DataHora.de(2025, 3, 5, 8, 2);
  expect(trajeto).toMatchObject({ pontos: CAMINHO, enderecoInicial: 'Rua A, 10', dataFinal });
  expect(trajeto?.distancia).toBeCloseTo(1.112, 3);
  expect(await new PontoDoTrajetoStore(armazem).fetchAll()).toEqual([]);

  // A position that comes after the end must not bring the drive back.
  await depois.trajetos.sincronizar();
  await depois.rodar(numero);
  // The drive was sent and has left the outbox, so there is nothing to end. The call still clears
  // away the three late points, which belong to no drive in progress.
  expect(await depois.trajetos.concluirDespesaPorKm(numero)).toBeUndefined();
  expect(await depois.trajetos.consultar()).toEqual([]);
  expect(await new PontoDoTrajetoStore(armazem).fetchAll()).toEqual([]);
  expect(depois.enviados()).toHaveLength(1);
});

test('after a lost answer, a drive is recognised; a refused one keeps its reason', async () => {
  const { backend, trajetos, partir, enviados } = await preparar('ana');
  // These drives have no points, so they end when they began, with a length of 0.
  const rodado = async () => {
    const { numero, soltar } = await partir();
    await trajetos.concluirDespesaPorKm(numero);
    soltar();
    return numero;
  };
  backend.dropAfterStoring(NOVA);
  const perdido = await rodado();
  await expect(trajetos.enviarDespesaPorKm(perdido)).rejects.toThrow();
  // The expense is found in the plans by its number, so the drive leaves the outbox without a
  // second request. There is no expense to give, since no answer has told it.
  expect(await trajetos.enviarDespesaPorKm(perdido)).toBeUndefined();
  expect(await trajetos.consultar()).toEqual([]);
  expect(enviados()).toHaveLength(1);

  backend.fail(NOVA, { status: 412, body: { message: 'Não' } });
  const motivo = 'NaoExistePlanoValidoParaCriarDespesaPorKm';
  const recusado = await rodado();
  // The reason follows from the status 412, not from the message. It is also stored with the
  // drive, where it can be read after the failure has passed.
  expect(await trajetos.enviarDespesaPorKm(recusado).catch(origemDaFalha)).toMatchObject({ motivo });
  expect(await trajetos.consultar()).toMatchObject([{ motivoFalhaDeSincronizacao: motivo }]);
  // A refused drive isn't blocked: it can be sent again and becomes an expense with the drive's
  // number.
  expect(await trajetos.enviarDespesaPorKm(recusado)).toMatchObject({ idOffline: recusado });
});

test('points belong to the person who has recorded them, and wait while somebody else uses the phone', async () => {
  const { ler, armazem, partir, rodar, trajetos } = await preparar('ana');
  const { numero, soltar } = await partir();
  await rodar(numero);
  soltar();
  const sessoes = ler(AutenticacaoRepository);
  const entrar = (usuario: string) =>
    sessoes.loginPorSenha({ idLicenciado: 121, usuario, senha: 'Senha1', nomeLicenciado: 'tamarindo' });
  const pontos = new PontoDoTrajetoStore(armazem);

  // The repository lives as long as the app, so the same object now serves Bruno. He doesn't see
  // Ana's drive, and the end of his session leaves her points alone.
  await entrar('bruno');
  expect(await trajetos.consultar()).toEqual([]);
  await sessoes.encerrarSessao();
  expect(await pontos.fetchAll()).toHaveLength(3);

  await entrar('ana');
  // When Ana's own session ends, her points go with it.
  await sessoes.encerrarSessao();
  expect(await pontos.fetchAll()).toEqual([]);
});

test('a drive that two synchronisations end at the same moment keeps its end', async () => {
  const { trajetos, partir, rodar } = await preparar('ana', { rede: 'nenhuma' });
  const { numero, soltar } = await partir();
  await rodar(numero);
  soltar();
  // If both calls saw the drive as unfinished, the second would find no points in the store any
  // more and set the end back to the start, 8:00 instead of 8:02.
  await Promise.all([trajetos.concluirInterrompidas(), trajetos.concluirInterrompidas()]);
  expect(await trajetos.consultar()).toMatchObject([{ dataFinal: DataHora.de(2025, 3, 5, 8, 2) }]);
});

test('a drive that is given up while another is sent waits until its points are in it', async () => {
  const { backend, trajetos, partir, rodar, enviados } = await preparar('ana');
  const [primeiro, segundo] = [await partir(), await partir()];
  await trajetos.concluirDespesaPorKm(primeiro.numero);
  primeiro.soltar();
  await rodar(segundo.numero);
  backend.delay(NOVA, 50);
  const envio = trajetos.sincronizar();
  await vi.waitFor(() => expect(enviados()).toHaveLength(1));
  // The synchronisation has already passed the step that ends interrupted drives, and the second
  // was held then. Now it is free but has no end, so `grupoDe` keeps it back; otherwise it would
  // be sent without its points.
  segundo.soltar();
  await envio;
  await trajetos.sincronizar();
  // The first drive never had points. The second goes out only with the next synchronisation,
  // which ends it first and so puts its three points in.
  expect(enviados().map(({ coordenadas }) => coordenadas.length)).toEqual([0, 3]);
});
