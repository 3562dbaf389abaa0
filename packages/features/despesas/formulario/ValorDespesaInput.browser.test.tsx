/*
 * Runs the amount step in a browser, with a real form but a stubbed bloc, network and list of
 * currencies, to check where the keyboard focus goes. Each test opens the step with abrir, picks
 * EUR as people would, and looks at document.activeElement. The plan is in BRL, so EUR brings up
 * the field for the rate.
 */
import { cleanup, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Escopo } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Formulario } from '#/core/formularios/Formulario';
import { MoedaRepository } from '#/features/planos/dados/MoedaRepository';
import { plano as exemplo } from '#/models/exemplos';
import { Moeda, Plano } from '#/models/planos';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { CAMPOS, type DadosDaDespesa, novaDespesa } from './dadosDaDespesa';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';
import { ValorDespesaInput } from './ValorDespesaInput';

// Overlays are closed while the tree is still mounted; cleanup removes it afterwards.
afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

/**
 * Puts the given values over those of a new expense and returns the form, so that a test can read
 * what was typed. The plan is spread last and can't be replaced by a caller.
 */
function abrir(valores: Partial<DadosDaDespesa>) {
  const plano = Plano.fromJson(exemplo).copyWith({ moeda: 'BRL' });
  const formulario = new Formulario(CAMPOS, { ...novaDespesa(), nome: 'Jantar', ...valores, plano });
  const moedas = ['EUR', 'USD'].map((codigo) => new Moeda({ codigo, nome: codigo }));
  const escopo = new Escopo()
    .prover(ConnectivityService, () => new ConnectivityService(REDE))
    .prover(MoedaRepository, () => ({ consultarMoedasFiltradas: async () => moedas }) as never);
  // The component uses no more of the bloc than its form and enviar, whose events are dropped
  // here.
  const bloc = { formulario, enviar: () => {} } as unknown as FormularioDespesaBloc;
  renderComSobreposicoes(<ValorDespesaInput bloc={bloc} />, escopo);
  return formulario;
}
const campo = (name: string | RegExp) => screen.findByRole('textbox', { name });
async function trocarMoeda() {
  await userEvent.click(screen.getByRole('button', { name: /^Moeda/ }));
  await userEvent.click(await screen.findByRole('button', { name: /^EUR/ }));
}

test('people type the amount first, and a rate only once they have chosen another currency', async () => {
  const formulario = abrir({ valor: '40,00', moeda: 'USD', cambio: '5,4321' });
  await expect.poll(() => document.activeElement).toBe(await campo('Valor'));
  await trocarMoeda();
  await expect.poll(async () => document.activeElement === (await campo(/câmbio/))).toBe(true);
  // Typed without a click on the field, so the keys land there only if it has the focus. A plain
  // '6,1' also shows that the old rate '5,4321' was cleared.
  await userEvent.keyboard('6,1');
  expect(formulario.valores).toMatchObject({ valor: '40,00', moeda: 'EUR', cambio: '6,1' });
});

test('who chooses the currency before the amount doesn’t type the amount into the rate', async () => {
  abrir({ moeda: 'BRL' });
  await trocarMoeda();
  const cambio = await campo(/câmbio/);
  // Until the list has gone, the focus might still be inside it, and the next check would prove
  // nothing.
  await expect.poll(() => screen.queryByRole('button', { name: /^EUR/ })).toBeNull();
  expect(document.activeElement).not.toBe(cambio);
});

/**
 * Reports wifi and doesn't call its listeners. It may stand below the tests because it is read
 * only when they run.
 */
const REDE = { cabecalhos: {}, tipo: async () => 'wifi' as const, ouvir: () => () => {} };
