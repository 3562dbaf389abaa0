import { expect, test, vi } from 'vitest';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { ArquivoDeImagem, ValorConvertido } from '#/models/despesas';
import { planos as planosDoBackend } from '../../../../backend/dados/planos';
import { DespesaRepository } from './DespesaRepository';
import { DespesasDataSource } from './DespesasDataSource';

const CURITIBA = 132;

test.each([
  ['a new name', true, false],
  ['a new receipt', false, true],
])('%s isn’t undone by an amount that is still on its way', async (_, comNome, comFoto) => {
  const { ler, backend } = await aparelhoDeTeste('ana');
  const despesas = ler(DespesaRepository);
  const fonte = ler(DespesasDataSource);
  const plano = await ler(PlanoRepository).sincronizarPlanoPorId(CURITIBA);
  const despesa = plano.despesas.find(({ status }) => status === 'Criado')?.copyWith({ idPlano: CURITIBA });
  if (!despesa) throw new Error('falta a despesa');

  // The first request arrives late.
  const enviar = fonte.enviarDespesa.bind(fonte);
  const primeira = vi.spyOn(fonte, 'enviarDespesa').mockImplementationOnce(async (...pedido) => {
    await new Promise((chegou) => setTimeout(chegou, 300));
    return enviar(...pedido);
  });
  const valor = new ValorConvertido({ valorBase: 9, total: 9 });
  const quantia = despesas.alterar(despesa, plano, () => ({ valor }), undefined);
  await vi.waitFor(() => expect(primeira).toHaveBeenCalledOnce());
  const foto = new ArquivoDeImagem({ name: 'nota', imagem: new Uint8Array(99) });
  if (comNome) await despesas.alterar(despesa, plano, () => ({ nome: 'Jantar' }), undefined);
  if (comFoto) await despesas.trocarComprovante(despesa, CURITIBA, foto);
  await quantia;

  const guardada = backend.dados
    .ler(planosDoBackend)
    .get(CURITIBA)
    ?.despesas.find(({ id }) => id === despesa.id);
  expect([guardada?.nome, guardada?.comprovante?.nome, guardada?.valorSolicitado?.valorBase]).toEqual([
    comNome ? 'Jantar' : despesa.nome,
    comFoto ? 'nota.jpeg' : despesa.comprovante?.nome,
    9,
  ]);
});
