/*
 * Plays random histories of captures, changes, deletions, network trouble and restarts on a phone
 * in memory, and compares the back-end with the test's own record, `capturadas`. While a history
 * runs, requests may fail and the app may be ended at any step. Afterwards the network is
 * repaired, a new app opens on the same disk and empties its outboxes. Then a capture must be on
 * the back-end once, or not at all if it was deleted.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import type { Chave } from '#/base/Escopo';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { SILENCIO } from '#/core/http/silencio';
import type { CaixaDeSaida } from '#/core/saida/CaixaDeSaida';
import { Carteiro } from '#/core/saida/Carteiro';
import { armazemEmMemoria, segredosEmMemoria } from '#/core/store/armazemEmMemoria';
import { capturas } from '#/features/capturas';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { causar, comRedeRuim, esperar, incidente } from '#/features/testes/redeRuim';
import { ArquivoDeImagem, ValorConvertido } from '#/models/despesas';
import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import { planos as planosDoBackend } from '../../../../backend/dados/planos';
import type { Backend } from '../../../../backend/servidor';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { DespesaComprovanteRepository } from './DespesaComprovanteRepository';
import { DespesaOfflineRepository } from './DespesaOfflineRepository';
import { DespesaRepository } from './DespesaRepository';
import { TrackingRepository } from './TrackingRepository';

const CURITIBA = 132;
const PLANOS = '/api/core.1/expense/planos';
const DIA = DataHora.de(2025, 3, 5, 8);

/**
 * The weights add up to 24, so about 10 of 24 steps are network incidents. `qual` is a number from
 * 0 to 5 that is mapped to a living capture when the step runs.
 */
const operacao = fc.oneof(
  { weight: 5, arbitrary: fc.record({ caso: fc.constantFrom('digitar', 'fotografar', 'dirigir') }) },
  {
    weight: 4,
    arbitrary: fc.record({ caso: fc.constantFrom('mudar', 'excluir', 'insistir'), qual: fc.nat(5) }),
  },
  { weight: 2, arbitrary: fc.record({ caso: fc.constantFrom('enviar', 'reabrir') }) },
  { weight: 3, arbitrary: fc.record({ caso: fc.constant('esperar'), ms: fc.constantFrom(5, 30, 150) }) },
  {
    weight: 10,
    arbitrary: incidente(
      `GET ${PLANOS}`,
      `GET ${PLANOS}/*`,
      `POST ${PLANOS}/*/processadespesasoffline`,
      `POST ${PLANOS}/*/despesas/*`,
      `DELETE ${PLANOS}/*/despesas/*`,
      'POST /api/core.1/expense/comprovantes',
      'POST /api/core.1/expense/comprovantes/CriarDespesaComComprovante',
      'POST /api/core.1/tracking/NovaDespesaPorTracking',
    ),
  },
);

/** A phone with Ana's app, which can be ended in the middle of everything: after that, it writes and sends nothing. */
async function telefone(backend: Backend) {
  // Disk and secrets live outside `abrir`, so they outlast an app. That is why the next one can
  // open without a user name.
  const disco = new ArquivosEmMemoria();
  const segredos = segredosEmMemoria();
  const abrir = async (usuario?: string) => {
    let morto = false;
    // Once the app is dead, a call gives a promise that never settles. Rejecting instead would run
    // the error handling of an app that no longer exists.
    const enquantoVive =
      <A extends readonly unknown[], R>(fazer: (...dados: A) => Promise<R>) =>
      async (...dados: A): Promise<R> =>
        morto ? new Promise<never>(() => {}) : fazer(...dados);
    // Wraps the methods of the shared disk for this one app. `travar` gives a lock that holds
    // nothing, because an app that stops midway can't release one and would block its successor.
    const arquivos = new Proxy(disco, {
      get: (_, nome: keyof ArquivosEmMemoria) =>
        nome === 'travar'
          ? async () => async () => {}
          : enquantoVive((disco[nome] as (...dados: readonly unknown[]) => Promise<unknown>).bind(disco)),
    });
    const armazem = armazemEmMemoria({ arquivos, segredos });
    const { ler, desligar } = await aparelhoDeTeste(usuario, { backend, armazem });
    const cliente = ler(ClienteAberto);
    // Bound before it is replaced, since the wrapper calls it without its object.
    Object.assign(cliente, { enviar: enquantoVive(cliente.enviar.bind(cliente)) });
    ler(Carteiro).enviarEmSegundoPlano();
    const matar = () => {
      // Set before `desligar`, so that nothing which shutting down sets off is still written or
      // sent.
      morto = true;
      desligar();
    };
    return { ler, matar };
  };
  return { app: await abrir('ana'), abrir };
}

/**
 * What the test needs from an outbox, whichever kind of capture it holds.
 */
type Caixa = Pick<
  CaixaDeSaida<object>,
  'consultar' | 'enviarUm' | 'remover' | 'sincronizar' | 'tentarDeNovo'
>;

/** What people have captured. */
interface Capturada {
  /**
   * The key and not the outbox itself, because each restart brings new instances.
   */
  readonly Caixa: Chave<Caixa>;
  readonly numero: number;
  /** The names that it may have by now: after a failure, nobody knows whether it was changed. */
  nomes: readonly string[];
  /**
   * 'talvez' means that the deletion failed on its way, so the back-end may or may not have done
   * it.
   */
  excluida: 'sim' | 'não' | 'talvez';
}

test('whatever people capture, change and delete while answers come late, never or as web pages, and whenever the app is ended, arrives once', async () => {
  // With `size: 'max'`, fast-check makes full use of the 40 steps instead of preferring short
  // histories.
  await fc.assert(
    fc.asyncProperty(fc.array(operacao, { maxLength: 40, size: 'max' }), async (operacoes) => {
      const backend = await backendDeTeste();
      let { app, abrir } = await telefone(backend);
      // Fetched before the network turns bad, so this can't fail; changes need the plan later on.
      const plano = await app.ler(PlanoRepository).sincronizarPlanoPorId(CURITIBA);
      const consertar = comRedeRuim(backend);
      const capturadas: Capturada[] = [];

      for (const [versao, op] of operacoes.entries()) {
        const { ler } = app;
        // The step's index makes the name unique, which is how a photo is recognised on the
        // back-end.
        const nome = `v${versao}`;
        const anotar = (Caixa: Capturada['Caixa'], numero = -1) =>
          capturadas.push({ Caixa, numero, nomes: [nome], excluida: 'não' });
        const vivas = capturadas.filter(({ excluida }) => excluida === 'não');
        // With three living captures, `qual` 5 gives 5 % 3 = 2, the third. With none, the divisor
        // 1 avoids NaN and the result is undefined, so the step does nothing.
        const cada = 'qual' in op ? vivas[op.qual % (vivas.length || 1)] : undefined;
        const digitada = cada?.Caixa === DespesaOfflineRepository;
        // Finds the capture after it has been sent. Gives undefined if it isn't there, and rejects
        // if the network fails, which callers treat alike.
        const noPlano = async () => {
          const { despesas } = await ler(PlanoRepository).sincronizarPlanoPorId(CURITIBA);
          return despesas.find(({ idOffline }) => idOffline === cada?.numero);
        };
        if (op.caso === 'digitar') {
          // Odd steps add a picture, so expenses with and without a receipt are both sent.
          const { idOffline } = await ler(DespesaOfflineRepository).salvarDespesaOffline({
            idPlano: CURITIBA,
            nome,
            valor: new ValorConvertido({ valorBase: versao, total: versao }),
            moeda: 'BRL',
            cambio: 1,
            formaDePagamento: 'Dinheiro',
            data: DIA,
            imagemComprovante: versao % 2 ? new Uint8Array(9) : undefined,
          });
          anotar(DespesaOfflineRepository, idOffline);
        } else if (op.caso === 'fotografar') {
          const foto = new ArquivoDeImagem({ name: nome, imagem: new Uint8Array(99) });
          const { id } = await ler(DespesaComprovanteRepository).adicionarComprovanteNoStorage(foto);
          anotar(DespesaComprovanteRepository, id);
        } else if (op.caso === 'dirigir') {
          const trajetos = ler(TrackingRepository);
          const inicio = { dataInicial: DIA, enderecoInicial: nome };
          const { idDespesaOffline } = await trajetos.criarDespesaPorKm(inicio, () => {});
          await trajetos.concluirDespesaPorKm(idDespesaOffline);
          anotar(TrackingRepository, idDespesaOffline);
        } else if (op.caso === 'mudar' && cada && digitada) {
          const guardadas = await ler(DespesaOfflineRepository).consultar();
          const guardada = guardadas.find(({ idOffline }) => idOffline === cada.numero);
          // Still in the outbox or already in the plan; if it is found in neither, nothing is
          // changed and the record stays as it is.
          const despesa = guardada ?? (await noPlano().catch(() => undefined));
          if (!despesa) continue;
          const mudanca = ler(DespesaRepository).alterar(despesa, plano, () => ({ nome }), undefined);
          // If `v3` is changed in step 7 and that fails, both `v3` and `v7` are acceptable from
          // then on.
          cada.nomes = await mudanca.then(
            () => [nome],
            () => [...cada.nomes, nome],
          );
        } else if (op.caso === 'excluir' && cada) {
          // True means that it left the outbox unsent, so it must not arrive. Otherwise a typed
          // expense may already be in the plan and is deleted there; photos and drives stay
          // recorded as not deleted.
          if (await ler(cada.Caixa).remover(cada.numero)) {
            cada.excluida = 'sim';
          } else if (digitada) {
            const despesa = await noPlano().catch(() => undefined);
            if (!despesa) continue;
            cada.excluida = await ler(PlanoRepository)
              .excluirDespesa(CURITIBA, despesa.id)
              .then(
                () => 'sim',
                () => 'talvez',
              );
          }
        } else if (op.caso === 'insistir' && cada) {
          // People look at its progress.
          void ler(cada.Caixa)
            .enviarUm(cada.numero)
            .catch(() => {});
        } else if (op.caso === 'enviar') ler(Carteiro).enviarEmSegundoPlano();
        else if (op.caso === 'reabrir') {
          // The old app dies first, so two apps don't write to the same disk.
          app.matar();
          app = await abrir();
        } else if (op.caso === 'esperar' && 'ms' in op) await esperar(op.ms);
        else if (op.caso === 'rede' && 'rota' in op) {
          // What the back-end refuses to delete stays there.
          const fica = op.rota.startsWith('DELETE') && ['recusada', 'semMotivo'].includes(op.como);
          if (!fica) causar(backend, op);
        }
      }

      app.matar();
      // The back-end ends what it still works on.
      await esperar(SILENCIO.rescaldo);
      consertar();
      SILENCIO.rescaldo = 0;
      app = await abrir();
      for (const Caixa of capturas()) {
        const caixa = app.ler<Caixa>(Caixa);
        // Numbers from other outboxes are passed along too. Captures that had failed get another
        // try before the outbox is synchronised and has to be empty.
        for (const { numero } of capturadas) await caixa.tentarDeNovo(numero);
        await caixa.sincronizar();
        expect(await caixa.consultar()).toEqual([]);
      }
      // Looks through the plans of the whole back-end, since photos and drives don't name theirs.
      const noBackend = [...backend.dados.ler(planosDoBackend).values()].flatMap(({ despesas }) => despesas);
      for (const { Caixa, numero, nomes, excluida } of capturadas) {
        // A photo is known by its file name, such as `v4.jpeg`; the others by their number, which
        // the back-end keeps as text.
        const chegadas = noBackend.filter(({ comprovante, idOffline }) =>
          Caixa === DespesaComprovanteRepository
            ? comprovante?.nome === `${nomes[0]}.jpeg`
            : idOffline === String(numero),
        );
        // After an uncertain deletion, zero or one arrival is right, but two still fail below.
        if (excluida === 'talvez' && chegadas.length === 0) continue;
        // The names stand on both sides so that a failure shows which capture it concerns.
        expect([nomes, chegadas.length]).toEqual([nomes, excluida === 'sim' ? 0 : 1]);
        if (Caixa === DespesaOfflineRepository && chegadas[0]) expect(nomes).toContain(chegadas[0].nome);
      }
      app.matar();
      await backend.fechar();
    }),
    { numRuns: 15 },
  );
});
