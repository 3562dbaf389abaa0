/*
 * Checks the requests for payments and repayments against the test back-end, from the list of open
 * plans to the receipts. `preparar` signs a person in and hands out the back-end too, so that
 * tests can look at the last request as well as at the result. The methods that change something
 * return nothing, so the tests read the plan again after them. "elisa" may pay, and "bruno" stands
 * for the people who may not.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { PlanosPendentesParaPagamentoDataSource } from './PlanosPendentesParaPagamentoDataSource';

const ELISA = 11;
/** The id of any picture that the back-end has. */
const RECIBO = 308;

/**
 * Each call makes a new back-end, so no test sees the payments that another one has settled.
 */
async function preparar(login = 'elisa') {
  const backend = await backendDeTeste();
  const planos = new PlanosPendentesParaPagamentoDataSource(await apiDe(login, backend));
  return { backend, planos };
}

test('the payer sees the plans with unsettled payments', async () => {
  const { backend, planos } = await preparar();
  const pendentes = await planos.consultarPendentesParaPagamento(ELISA);
  // `sort` without a comparison orders numbers as text. That works here because both ids have
  // three digits.
  expect(pendentes.map(({ id }) => id).sort()).toEqual([138, 139]);
  // The `null` of `$basic` reaches the back-end as an empty string.
  expect(backend.requests.at(-1)?.query).toMatchObject({
    $basic: '',
    $select: 'id,nome,favorecido,devolucoes,pagamentos',
  });
  // Both plans fit on page 1. The page after the last one is an empty list, not an error.
  expect(await planos.consultarPendentesParaPagamento(ELISA, 2)).toEqual([]);

  const plano = await planos.consultarPorId(138);
  expect(plano).toMatchObject({ pagamentos: [{ id: 51, valor: 840 }], devolucoes: [{ id: 52 }] });
  expect(backend.requests.at(-1)?.query).toEqual({ $select: 'id,favorecido,pagamentos,devolucoes' });
});

test('a payment and a repayment with the same id are settled separately', async () => {
  const { backend, planos } = await preparar();
  // Reads plan 139 afresh each time. Its payment and its repayment both have the id 53, so only
  // the path of a request tells them apart.
  const acertos = async () => {
    const { pagamentos, devolucoes } = await planos.consultarPorId(139);
    const [pagamento, devolucao] = [pagamentos[0], devolucoes[0]];
    if (!pagamento || !devolucao) throw new Error('plan 139 has both');
    return { pagamento, devolucao };
  };
  // The order is payment, then repayment, since `Object.values` keeps the order in which `acertos`
  // wrote the keys.
  const status = async () => Object.values(await acertos()).map((acerto) => acerto.status);

  const dia = DataHora.de(2030, 5, 31);
  await planos.mudarStatusDoPagamento(139, 53, 'Pendente', dia);
  expect(await status()).toEqual(['Pendente', 'Pendente']);
  await planos.mudarStatusDoPagamento(139, 53, 'Agendado', dia);
  // The chosen day goes out as its midnight, with a space where `toJSON` puts a "T".
  expect(backend.requests.at(-1)?.body).toEqual({ data: '2030-05-31 00:00:00.000', status: 'Agendado' });
  expect((await acertos()).pagamento).toMatchObject({ status: 'Agendado', dataPagamento: dia });
  await planos.confirmarDevolucao(139, 53);
  expect(await status()).toEqual(['Agendado', 'Pago']);
  await planos.mudarStatusDoPagamento(139, 53, 'Pago', dia);
  await planos.cancelarDevolucao(139, 53);
  expect(await status()).toEqual(['Pago', 'Cancelado']);

  await planos.inserirComprovante(139, (await acertos()).devolucao, RECIBO);
  // The receipt was for repayment 53. If it went to the wrong path, it would turn up here, at
  // payment 53.
  expect((await acertos()).pagamento.comprovante).toBeUndefined();
  expect((await acertos()).devolucao.comprovante?.id).toBe(RECIBO);
  await planos.inserirComprovante(139, (await acertos()).pagamento, RECIBO);
  expect((await acertos()).pagamento.comprovante?.id).toBe(RECIBO);
});

test('people who may not pay are refused, whatever they try', async () => {
  const { planos } = await preparar('bruno');
  const { pagamentos } = await planos.consultarPorId(138);
  // These requests all start at once, and `allSettled` collects the refusals without stopping at
  // the first. Plan 138 has one payment, so there are 3 + 1 = 4 results.
  const tentativas = [
    planos.mudarStatusDoPagamento(138, 51, 'Pago', DataHora.agora()),
    planos.confirmarDevolucao(138, 52),
    planos.cancelarDevolucao(138, 52),
    ...pagamentos.map((pagamento) => planos.inserirComprovante(138, pagamento, RECIBO)),
  ];
  const resultados = await Promise.allSettled(tentativas);
  expect(resultados.map(({ status }) => status)).toEqual(Array(4).fill('rejected'));
});
