/*
 * Plays random sequences of taps, waits, synchronisations, network incidents and other people's
 * changes against a test back-end, and checks the app's claims afterwards. A listener takes a
 * portrait of an entry when its action starts and another when it ends, and `ehVerdade` judges the
 * message by the two. Once all actions have ended and the network is repaired, the test looks for
 * repeated history entries, and compares the stored list with the back-end's open entries.
 */
import fc from 'fast-check';
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import {
  chaveDoAcerto,
  PlanoPagamentosRepository,
} from '#/features/conferencia_pagamentos/dados/PlanoPagamentosRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { causar, comRedeRuim, esperar, incidente } from '#/features/testes/redeRuim';
import { Pagamento } from '#/models/pagamentos';
import { registrarNoHistorico } from '../../../../backend/dados/plano';
import { planos as planosDoBackend } from '../../../../backend/dados/planos';
import type { Backend } from '../../../../backend/servidor';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { mensagemDoAcerto, PagamentosBloc } from './PagamentosBloc';

const ELISA = 11;
const PLANOS = '/api/core.1/expense/planos';

/**
 * Picks one of four keys, 0 to 3: two plans with one payment and one repayment each. Another plan
 * in `planosDe` needs a higher limit here, or its entries are not picked.
 */
const qual = fc.nat(3);
const operacao = fc.oneof(
  {
    weight: 6,
    arbitrary: fc.record({
      caso: fc.constantFrom('confirmar', 'agendar', 'agendar', 'cancelar', 'anexar', 'remover'),
      qual,
    }),
  },
  { weight: 1, arbitrary: fc.record({ caso: fc.constant('atualizar') }) },
  { weight: 3, arbitrary: fc.record({ caso: fc.constant('outros'), qual }) },
  { weight: 3, arbitrary: fc.record({ caso: fc.constant('esperar'), ms: fc.nat(60) }) },
  {
    weight: 4,
    arbitrary: incidente(
      `GET ${PLANOS}`,
      `GET ${PLANOS}/*`,
      `POST ${PLANOS}/*/*/*/confirmacao`,
      `POST ${PLANOS}/*/*/*/confirmacao`,
      `POST ${PLANOS}/*/*/*/comprovante`,
      'POST /api/core.1/expense/comprovantes',
      `DELETE ${PLANOS}/*/cancelarDevolucao/*`,
      'DELETE /api/core.1/expense/comprovantes/*',
    ),
  },
);

const planosDe = ({ dados }: Backend) => [138, 139].flatMap((id) => dados.ler(planosDoBackend).get(id) ?? []);
/** The payments and repayments that the back-end has, by the keys that the app gives them. */
const acertosDe = (backend: Backend) =>
  new Map(
    planosDe(backend).flatMap(({ pagamentos, devolucoes }) => [
      ...pagamentos.map((cada): [string, typeof cada] => [`pagamento ${cada.id}`, cada]),
      ...devolucoes.map((cada): [string, typeof cada] => [`devolucao ${cada.id}`, cada]),
    ]),
  );
/**
 * The part that the back-end's records and the app's models have in common, so that `retrato` can
 * portray both and the results can be compared.
 */
type Guardado = Pick<Pagamento, 'status' | 'valor'> & {
  readonly dataPagamento?: DataHora | undefined;
  readonly comprovante?: { readonly id: number } | undefined;
};
/**
 * The positions matter, as `ehVerdade` reads 1 as the status and 4 as the receipt. The date counts
 * just for a scheduled entry; otherwise position 3 is false, and differing dates don't make two
 * portraits differ.
 */
const retrato = (chave: string, { status, valor, dataPagamento, comprovante }: Guardado) =>
  [chave, status, valor, status === 'Agendado' && `${dataPagamento}`, comprovante?.id] as const;

/** Whether a message is true, by what the back-end had before and after the action. */
function ehVerdade(mensagem: string, antes: readonly unknown[], depois: readonly unknown[]): boolean {
  const [, status, , , comprovante] = depois;
  // Must come before the general `falha_` rule. A failure about a receipt promises that the
  // receipt is unchanged, whereas the general rule compares the key, status, amount and date and
  // ignores the receipt.
  if (/^falha_.*comprovante/.test(mensagem)) return comprovante === antes[4];
  // A receipt that waited may have been attached before.
  if (mensagem.startsWith('falha_') || mensagem === 'recusado')
    return `${antes.slice(0, 4)}` === `${depois.slice(0, 4)}`;
  if (mensagem === 'sucesso_sem_comprovante') return status === 'Pago' && comprovante === antes[4];
  if (mensagem === 'sucesso_inseriu_comprovante') return comprovante !== antes[4];
  if (mensagem === 'sucesso_removeu_comprovante') return comprovante === undefined;
  if (mensagem === 'sucesso_agendou_pagamento') return status === 'Agendado';
  if (mensagem === 'sucesso_cancelou_agendamento') return status === 'Pendente';
  if (mensagem === 'sucesso_cancelou_devolucao') return status === 'Cancelado';
  if (mensagem.startsWith('sucesso_confirmou')) return status === 'Pago';
  return true;
}

test('whatever payers do while answers come late, never or as refusals, nothing is paid twice, and what they read is true', async () => {
  await fc.assert(
    fc.asyncProperty(fc.array(operacao, { maxLength: 30, size: 'max' }), async (operacoes) => {
      const backend = await backendDeTeste();
      const aparelho = await aparelhoDeTeste('elisa', { backend });
      const repositorio = aparelho.ler(PlanoPagamentosRepository);
      await repositorio.sincronizar(ELISA);
      const bloc = aparelho.ler(PagamentosBloc);
      // Built once per run. The map holds the back-end's own record objects, so a later look
      // through `noBackend` shows their present values, and the changes made below reach the
      // back-end.
      const guardados = acertosDe(backend);
      const noBackend = (chave: string) => {
        const guardado = guardados.get(chave);
        if (!guardado) throw new Error(`the back-end has no ${chave}`);
        return guardado;
      };
      // Starts after the first synchronisation, which therefore runs undisturbed and gives the app
      // cards to tap on.
      const consertar = comRedeRuim(backend);

      const antes = new Map<string, readonly unknown[]>();
      const mentiras: unknown[] = [];
      bloc.ouvir(({ andamentos }, { andamentos: anteriores }) => {
        for (const [chave, andamento] of andamentos) {
          // The listener gets the whole map at each change. An entry with the same object as
          // before has had no news, and judging it again would use the wrong moment.
          if (andamento === anteriores.get(chave)) continue;
          const agora = retrato(chave, noBackend(chave));
          const inicio = antes.get(chave);
          antes.delete(chave);
          // A start is stored and an end uses it up, so each end is judged against its own start.
          // An end without a stored start isn't judged.
          if (andamento.caso === 'emCurso') antes.set(chave, agora);
          else if (inicio && !ehVerdade(mensagemDoAcerto(andamento), inicio, agora)) {
            mentiras.push([mensagemDoAcerto(andamento), inicio, agora]);
          }
        }
      });

      // The position of a step also varies its data: it decides what others do, fills the
      // picture's one byte and sets the day of a schedule. The events sent below aren't awaited,
      // so actions on different entries can overlap.
      for (const [versao, op] of operacoes.entries()) {
        const chave = 'qual' in op ? [...guardados.keys()][op.qual] : undefined;
        if (op.caso === 'esperar' && 'ms' in op) await esperar(op.ms);
        else if (op.caso === 'atualizar') void repositorio.sincronizar(ELISA).catch(() => undefined);
        else if (op.caso === 'rede' && 'rota' in op) causar(backend, op);
        else if (op.caso === 'outros' && chave) {
          // Between the app's look and its request, nothing can keep two people from paying the same.
          if (bloc.state.andamentos.get(chave)?.caso === 'emCurso') continue;
          const acerto = noBackend(chave);
          // Odd steps raise the amount, whatever the status; even steps pay an entry that is still
          // open. Step 3 turns an amount of 10 into 11, and step 4 would settle it.
          if (versao % 2) acerto.valor++;
          else if (acerto.status !== 'Pago' && acerto.status !== 'Cancelado') {
            acerto.status = 'Pago';
            const plano = planosDe(backend).find(
              ({ pagamentos, devolucoes }) =>
                pagamentos.includes(acerto as never) || devolucoes.includes(acerto),
            );
            // The wording matters: the check at the end finds a double payment by the same text
            // standing twice in a plan's history.
            const feito = 'tipo' in acerto ? `${acerto.tipo} pago` : 'Devolução recebida';
            if (plano) registrarNoHistorico(plano, feito, DataHora.agora(), undefined);
          }
        } else {
          // People tap on what their cards show.
          const cartoes = (await repositorio.consultar()).itens.flatMap(({ id: idPlano, pendentes }) =>
            pendentes.map((acerto) => ({ idPlano, acerto })),
          );
          const cartao = cartoes.find(({ acerto }) => chaveDoAcerto(acerto) === chave);
          // The app's own list may no longer show this entry, and then there is nothing to tap.
          if (!cartao) continue;
          const { idPlano, acerto } = cartao;
          if (op.caso === 'anexar') {
            bloc.enviar({ caso: 'InserirComprovanteEvent', ...cartao, imagem: new Uint8Array([versao]) });
          } else if (op.caso === 'remover') {
            if (acerto.comprovante) bloc.enviar({ caso: 'RemoverComprovanteEvent', ...cartao });
          } else if (!(acerto instanceof Pagamento)) {
            // Repayments have no schedule here, so `agendar` confirms one just as `confirmar`
            // does.
            const caso = op.caso === 'cancelar' ? 'CancelarDevolucaoEvent' : 'ConfirmarDevolucaoEvent';
            bloc.enviar({ caso, idPlano, acerto });
          } else if (op.caso === 'agendar') {
            // With at most 30 steps, the day runs from 1 to 30 and is valid in January: step 0
            // schedules for 1 January 2030.
            bloc.enviar({
              caso: 'AgendarPagamentoEvent',
              idPlano,
              acerto,
              dia: DataHora.de(2030, 1, versao + 1),
            });
          } else {
            // Both `confirmar` and `cancelar` arrive here for a payment, and its status decides: a
            // scheduled one has its schedule cancelled, another one is confirmed.
            const agendado = acerto.status === 'Agendado';
            const caso = agendado ? 'CancelarAgendamentoEvent' : 'ConfirmarPagamentoEvent';
            bloc.enviar({ caso, idPlano, acerto });
          }
        }
      }
      const emCurso = () => [...bloc.state.andamentos.values()].some(({ caso }) => caso === 'emCurso');
      // The network is still bad while this waits, so each action must come to an end without the
      // repair that follows.
      await vi.waitFor(() => expect(emCurso()).toBe(false), 10_000);
      consertar();

      expect(mentiras).toEqual([]);
      // Each plan has one payment and one repayment, and says in its history what became of them.
      for (const { historicos } of planosDe(backend)) {
        const feitos = historicos.map(({ operacao: feito }) => feito);
        expect(feitos).toEqual([...new Set(feitos)]);
      }
      // One that is under way may have begun before the last change.
      await repositorio.sincronizar(ELISA).catch(() => undefined);
      // This one isn't caught: with the network repaired, a failure must fail the test.
      await repositorio.sincronizar(ELISA);
      aparelho.desligar();
      // A second device on the same storage shows that the list was kept there, and not just in
      // the first one's memory.
      const depois = await aparelhoDeTeste(undefined, { backend, armazem: aparelho.armazem });
      const naLista = (await depois.ler(PlanoPagamentosRepository).consultar()).itens.flatMap(
        ({ pendentes }) => pendentes.map((acerto) => retrato(chaveDoAcerto(acerto), acerto)),
      );
      const esperam = [...guardados].filter(([, { status }]) => status !== 'Pago' && status !== 'Cancelado');
      // The order counts too: plan 138 before 139, and in each the payment before the repayment.
      expect(naLista).toEqual(esperam.map(([chave, acerto]) => retrato(chave, acerto)));
      depois.desligar();
      await backend.fechar();
    }),
    { numRuns: 25 },
  );
});
