/*
 * Follows money through the expense plans as the people who handle it. The first test takes
 * expenses from submission through approval and audit to payment, and each step needs the status
 * left by the one before. The others cover the price per kilometre, payments and repayments that
 * share an id, and the encoding of approval tokens. Each test starts its own server, so changes
 * don't leak between them.
 */
import { expect, test } from 'vitest';
import { backendDeTeste, type Cliente, entrar } from '../testes/cliente';

const PLANOS = '/api/core.1/expense/planos';

test('an expense goes from its traveller to the approver, the auditor and the payer', async () => {
  const servidor = await backendDeTeste();
  // `map` gives a plain array, so the cast tells TypeScript that there are exactly four clients.
  const [ana, carla, diego, elisa] = (await Promise.all(
    ['ana', 'carla', 'diego', 'elisa'].map((login) => entrar(servidor, login)),
  )) as [Cliente, Cliente, Cliente, Cliente];
  const plano = async () => (await ana.get(`${PLANOS}/132`)).json;
  const status = async () => (await plano()).despesas.map((despesa: { status: string }) => despesa.status);

  const { niveisDeFluxo } = (
    await ana.get(`${PLANOS}/132/despesas/1001/autorizadoresElegiveis?tipoSolicitacao=SolicitacaoAutorizacao`)
  ).json;
  expect(niveisDeFluxo[0].autorizadores).toMatchObject([{ id: 9, nome: 'Carla Nogueira' }]);
  // Only the first item names its approver, yet both move on to `Autorizacao`. The third expense
  // isn't sent and stays `Criado`.
  await ana.post(`${PLANOS}/132/prestacaodecontas`, [
    { item: { id: 1001 }, autorizadores: [{ id: 9, nome: 'Carla Nogueira' }] },
    { item: { id: 1002 } },
  ]);
  expect(await status()).toEqual(['Autorizacao', 'Autorizacao', 'Criado']);

  const pendentes = (await carla.get(`${PLANOS}/9/getAutorizacoes/666`)).json;
  const { autorizacoes } = pendentes.find(({ id }: { id: number }) => id === 132);
  // The token comes encoded for a URL, but the approval takes it decoded.
  const token = decodeURIComponent(autorizacoes[0].tokenAutorizacao);
  // A function, because it is called twice: the first call approves both items together, and the
  // second must fail with 400.
  const autorizar = () => carla.post(`${PLANOS}/132/AutorizacaoPorDispositivoMovel`, { token });
  expect((await autorizar()).json).toEqual({
    idPlano: 132,
    nomePlano: 'Treinamento em Curitiba',
    favorecidoPlano: 'Ana Beatriz Moreira',
    sexo: 'da',
    moeda: 'BRL',
    totalItens: 2,
    valorAutorizado: 191.3,
  });
  expect((await autorizar()).status).toBe(400);
  expect(await status()).toEqual(['Conferencia', 'Conferencia', 'Criado']);

  const conferir = (idItem: number, valorConferido: number) =>
    diego.post(`${PLANOS}/132/conferencia`, [{ idItem, observacoes: '', valorConferido }]);
  // Returning 1002 sets it back to `Criado`, so the attempt to audit it afterwards is refused with
  // 422.
  await diego.post(`${PLANOS}/132/devolucao`, [{ idItem: 1002, observacoes: 'Falta a nota' }]);
  expect((await conferir(1002, 10)).status).toBe(422);
  await conferir(1001, 50);
  expect(await status()).toEqual(['Autorizado', 'Criado', 'Criado']);
  // Auditing 1001 has created a payment for the audited amount, 50.
  const [pagamento] = (await plano()).pagamentos;
  expect(pagamento).toMatchObject({ tipo: 'Reembolso', valor: 50, status: 'Pendente' });

  const confirmar = (data: string, novo: string) =>
    elisa.post(`${PLANOS}/132/pagamentos/${pagamento.id}/confirmacao`, { data, status: novo });
  await confirmar('2025-03-31 00:00:00.000', 'Agendado');
  expect((await plano()).pagamentos[0]).toMatchObject({
    status: 'Agendado',
    dataPagamento: '2025-03-31T00:00:00.000',
  });
  // Confirming the payment as `Pago` also carries its expense to `Pago`; the returned 1002 is left
  // alone.
  await confirmar('2025-03-28 00:00:00.000', 'Pago');
  expect(await status()).toEqual(['Pago', 'Criado', 'Criado']);
});

test('audited kilometres are paid at their price', async () => {
  const servidor = await backendDeTeste();
  const diego = await entrar(servidor, 'diego');
  await diego.post(`${PLANOS}/136/conferencia`, [{ idItem: 1033, observacoes: '', valorConferido: 100 }]);
  const { despesas } = (await diego.get(`${PLANOS}/136`)).json;
  const ida = despesas.find(({ id }: { id: number }) => id === 1033);
  // The audited value is a number of kilometres: 100 at 1.5 each gives a total of 150. The
  // converted total is the same here.
  expect(ida.valorConferido).toMatchObject({ valorBase: 100, total: 150, totalConvertido: 150 });
});

test('a payment and a repayment with the same id aren’t confused', async () => {
  const elisa = await entrar(await backendDeTeste(), 'elisa');
  // Plan 139 has a payment and a repayment that both have id 53. Reading both states after each
  // step shows that only the intended one changed. The third value tells whether the payment has a
  // receipt.
  const acertos = async () => {
    const { pagamentos, devolucoes } = (await elisa.get(`${PLANOS}/139`)).json;
    return [pagamentos[0].status, devolucoes[0].status, 'comprovante' in pagamentos[0]];
  };
  // The body is the bare status, not an object as for payments.
  await elisa.post(`${PLANOS}/139/devolucoes/53/confirmacao`, 'Pago');
  expect(await acertos()).toEqual(['Agendado', 'Pago', false]);
  await elisa.delete(`${PLANOS}/139/cancelarDevolucao/53`);
  expect(await acertos()).toEqual(['Agendado', 'Cancelado', false]);

  // A receipt is uploaded by itself first, and then attached to the payment by the id that the
  // upload returned.
  const formulario = new FormData();
  formulario.set('arquivo', new File(['…'], 'recibo.jpeg', { type: 'image/jpeg' }));
  const recibo = (await elisa.post('/api/core.1/expense/comprovantes', formulario)).json;
  await elisa.post(`${PLANOS}/139/pagamentos/53/comprovante`, { Id: recibo.id });
  expect(await acertos()).toEqual(['Agendado', 'Cancelado', true]);
  // Deleting the receipt must also remove it from the payment that uses it.
  await elisa.delete(`/api/core.1/expense/comprovantes/${recibo.id}`);
  expect(await acertos()).toEqual(['Agendado', 'Cancelado', false]);
});

test('the approver’s token in the demo data must be decoded', async () => {
  const carla = await entrar(await backendDeTeste(), 'carla');
  const pendentes = (await carla.get(`${PLANOS}/9/getAutorizacoes/666`)).json;
  expect(pendentes.map(({ id }: { id: number }) => id)).toEqual([143, 144, 145]);
  expect(pendentes[0].autorizacoes[0].tokenAutorizacao).toBe('ab%2Bc+d');
  const autorizar = (token: string) => carla.post(`${PLANOS}/143/AutorizacaoPorDispositivoMovel`, { token });
  // `decodeURIComponent` turns `%2B` into a plus and leaves a plain plus as it is, so `ab%2Bc+d`
  // becomes `ab+c+d`. The token as received is refused. Decoding it as form data would also fail
  // to give the right token, since that turns a plus into a space.
  expect((await autorizar('ab%2Bc+d')).status).toBe(400);
  expect((await autorizar('ab+c+d')).json).toMatchObject({ valorAutorizado: 1234.5, sexo: 'do' });
});
