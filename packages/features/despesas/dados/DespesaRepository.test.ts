/*
 * Checks what happens when two operations on one expense overlap. A spy holds back the first
 * `enviarDespesa`, a second operation starts in the meantime, and the plan is then read through
 * `PlanosDataSource` to see what has survived. The tests depend on that order: the second
 * operation must begin after the first request was called and before it has got through.
 */
import { expect, test, vi } from 'vitest';
import { PlanoAcoesRepository } from '#/features/planos/dados/PlanoAcoesRepository';
import { DespesaForaDoPlanoException, PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { ArquivoDeImagem, ValorConvertido } from '#/models/despesas';
import { DespesaRepository } from './DespesaRepository';
import { DespesasDataSource } from './DespesasDataSource';

const RECIFE = 131;
const CURITIBA = 132;

test.each([
  ['a new name', 'nome'],
  ['a new receipt', 'foto'],
  ['a way of payment, added on its own screen,', 'forma'],
])('%s isn’t undone by an amount that is still on its way', async (_, mudanca) => {
  const { ler } = await aparelhoDeTeste('ana');
  const despesas = ler(DespesaRepository);
  const fonte = ler(DespesasDataSource);
  const plano = await ler(PlanoRepository).sincronizarPlanoPorId(CURITIBA);
  const despesa = plano.despesas.find(({ status }) => status === 'Criado')?.copyWith({ idPlano: CURITIBA });
  if (!despesa) throw new Error('falta a despesa');

  // The first request arrives late.
  const enviar = fonte.enviarDespesa.bind(fonte);
  // Only the first call is delayed; later ones run the real method. The pause comes before the
  // sending, so without a queue for the expense the second change would arrive first and the late
  // request would put the old values back.
  const primeira = vi.spyOn(fonte, 'enviarDespesa').mockImplementationOnce(async (...pedido) => {
    await new Promise((chegou) => setTimeout(chegou, 300));
    return enviar(...pedido);
  });
  const valor = new ValorConvertido({ valorBase: 9, total: 9 });
  // Not awaited, because the second change has to start while this one is under way.
  const quantia = despesas.alterar(despesa, plano, () => ({ valor }), undefined);
  // From here on the request holds the old name, receipt and way of payment, so there is something
  // that it could undo.
  await vi.waitFor(() => expect(primeira).toHaveBeenCalledOnce());
  const foto = new ArquivoDeImagem({ name: 'nota', imagem: new Uint8Array(99) });
  if (mudanca === 'nome') await despesas.alterar(despesa, plano, () => ({ nome: 'Jantar' }), undefined);
  if (mudanca === 'foto') await despesas.trocarComprovante(despesa, CURITIBA, foto);
  if (mudanca === 'forma') {
    // This copy comes from the expense before its amount was changed. The 9 expected below shows
    // that the old amount in it doesn't win either.
    const completa = despesa.copyWith({ formaDePagamento: 'Dinheiro' });
    await ler(PlanoAcoesRepository).atualizarDespesasSemFormaDePagamento(CURITIBA, [completa]);
  }
  await quantia;

  const { despesas: guardadas } = await ler(PlanosDataSource).consultarPorId(CURITIBA);
  const guardada = guardadas.find(({ id }) => id === despesa.id);
  // `alterar` sends the new `valor` as `valorSolicitado`, so the 9 is looked for there. What a
  // case doesn't change must be as it was at first.
  expect([
    guardada?.nome,
    guardada?.comprovante?.nome,
    guardada?.formaDePagamento,
    guardada?.valorSolicitado?.valorBase,
  ]).toEqual([
    mudanca === 'nome' ? 'Jantar' : despesa.nome,
    mudanca === 'foto' ? 'nota.jpeg' : despesa.comprovante?.nome,
    mudanca === 'forma' ? 'Dinheiro' : despesa.formaDePagamento,
    9,
  ]);
});

test('an expense that is still on its way to another plan doesn’t count as deleted', async () => {
  const { ler } = await aparelhoDeTeste('ana');
  const planos = ler(PlanoRepository);
  const fonte = ler(DespesasDataSource);
  const recife = await planos.sincronizarPlanoPorId(RECIFE);
  const [despesa] = (await planos.sincronizarPlanoPorId(CURITIBA)).despesas;
  if (!despesa) throw new Error('O plano não tem despesas');
  const enviar = fonte.enviarDespesa.bind(fonte);
  const mudanca = vi.spyOn(fonte, 'enviarDespesa').mockImplementationOnce(async (...pedido) => {
    await new Promise((passou) => setTimeout(passou, 100));
    return enviar(...pedido);
  });
  // `alterar` takes the origin from `idPlano`. Without it, the target 131 would count as the
  // origin, too, and 132 would be forgotten.
  const quem = despesa.copyWith({ idPlano: CURITIBA });
  const mudou = ler(DespesaRepository).alterar(quem, recife, () => ({}), undefined);
  await vi.waitFor(() => expect(mudanca).toHaveBeenCalledOnce());
  // The deletion still names the old plan. If it were reported as done, people would believe that
  // an expense is gone which turns up in the other plan, under the same id.
  await expect(planos.excluirDespesa(CURITIBA, despesa.id)).rejects.toThrow(DespesaForaDoPlanoException);
  await mudou;
  const { despesas } = await ler(PlanosDataSource).consultarPorId(RECIFE);
  expect(despesas.map(({ id }) => id)).toContain(despesa.id);
});
