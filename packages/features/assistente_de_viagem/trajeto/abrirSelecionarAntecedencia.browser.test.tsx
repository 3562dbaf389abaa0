/*
 * Opens the dialog for a flight at 10:00 and changes the minutes in each way that people can,
 * while checking the time at the airport that it shows. The steps build on each other: each starts
 * from the number that the one before left in the field.
 */
import { cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { DataHora } from '#/base/DataHora';
import { ServicoAereo } from '#/models/segmentos';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { abrirSelecionarAntecedencia } from './abrirSelecionarAntecedencia';

afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

/**
 * It has no calculated way, so the dialog starts with the default of 60 minutes: 10:00 less 60 is
 * 09:00.
 */
const voo = new ServicoAereo({
  id: 1,
  codOrigem: 'GRU',
  dataInicio: DataHora.de(2026, 5, 10, 10),
  classe: 'Econômica',
});
const tocar = async (nome: string) => userEvent.click(await screen.findByRole('button', { name: nome }));

test('minutes can be tapped, held or typed, never below 0, and the time at the airport changes with them', async () => {
  renderComSobreposicoes();
  const escolha = abrirSelecionarAntecedencia(voo);
  await screen.findByText('Chegada ao aeroporto às 09:00');
  await tocar('Um minuto a mais');
  await screen.findByText('Chegada ao aeroporto às 08:59');

  const mais = screen.getByRole('button', { name: 'Um minuto a mais' });
  fireEvent.mouseDown(mais, { button: 0 });
  const campo = screen.getByRole<HTMLInputElement>('textbox', { name: 'Antecedência em minutos' });
  // The tap before has left 61, so a value above 64 takes at least four repetitions.
  await waitFor(() => expect(Number(campo.value)).toBeGreaterThan(64), { timeout: 3000 });
  fireEvent.mouseUp(mais, { button: 0 });
  const solto = campo.value;
  // Long enough for about three more steps of 100 ms, had letting go not ended the repetition.
  await new Promise((pronto) => setTimeout(pronto, 300));
  expect(campo.value).toBe(solto);

  await userEvent.fill(campo, '');
  // An empty field counts as 0 for the buttons, and one less than that stays 0.
  await tocar('Um minuto a menos');
  expect(campo.value).toBe('0');
  await userEvent.fill(campo, '90');
  await screen.findByText('Chegada ao aeroporto às 08:30');
  await tocar('Confirmar');
  expect(await escolha).toBe(90);
});
