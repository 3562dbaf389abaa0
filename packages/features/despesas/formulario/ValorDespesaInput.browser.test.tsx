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
import { CAMPOS, novaDespesa } from './dadosDaDespesa';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';
import { ValorDespesaInput } from './ValorDespesaInput';

afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

test('people type the amount first, and a rate only once they have chosen another currency', async () => {
  const plano = Plano.fromJson(exemplo).copyWith({ moeda: 'BRL' });
  const emDolares = { nome: 'Jantar', valor: '40,00', moeda: 'USD', cambio: '5,4321' };
  const formulario = new Formulario(CAMPOS, { ...novaDespesa(), ...emDolares, plano });
  const moedas = ['EUR', 'USD'].map((codigo) => new Moeda({ codigo, nome: codigo }));
  const escopo = new Escopo()
    .prover(ConnectivityService, () => new ConnectivityService(REDE))
    .prover(MoedaRepository, () => ({ consultarMoedasFiltradas: async () => moedas }) as never);
  const bloc = { formulario, enviar: () => {} } as unknown as FormularioDespesaBloc;
  renderComSobreposicoes(<ValorDespesaInput bloc={bloc} />, escopo);

  await expect.poll(() => document.activeElement).toBe(screen.getByRole('textbox', { name: 'Valor' }));
  await userEvent.click(screen.getByRole('button', { name: /^Moeda/ }));
  await userEvent.click(await screen.findByRole('button', { name: /^EUR/ }));
  const cambio = () => screen.getByRole('textbox', { name: /câmbio/ });
  await expect.poll(() => document.activeElement === cambio()).toBe(true);
  await userEvent.keyboard('6,1');
  expect(formulario.valores).toMatchObject({ valor: '40,00', moeda: 'EUR', cambio: '6,1' });
});

const REDE = { cabecalhos: {}, tipo: async () => 'wifi' as const, ouvir: () => () => {} };
