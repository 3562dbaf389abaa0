/*
 * Draws the cards of plans and items in a browser and compares the text on the page with what
 * people should read. The examples are copies of shared sample data, changed just where a case
 * needs it. The last test opens the summary dialog and checks what its promise gives for each
 * button.
 */
import { cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Escopo } from '#/base/Escopo';
import { Despesa, ItemDePlanejamento, LocalDeOrigem } from '#/models/despesas';
import { despesa, despesaPorKm, plano as exemplo, itemDePlanejamento } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { usuarioAtual } from '#/ui/avatares/usuarioAtual';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { ItemPlanoCard } from './ItemPlanoCard';
import { mostrarResumoDoPlano } from './mostrarResumoDoPlano';
import { PlanoCard } from './PlanoCard';

// `texto` reads the whole body, so what one test has drawn must be gone before the next.
afterEach(cleanup);

/**
 * A current user with an empty state that never changes: `ouvir` ignores its listener and gives a
 * function that does nothing.
 */
const escopo = new Escopo().prover(usuarioAtual, () => ({ state: {}, ouvir: () => () => undefined }));
const semFoto = Plano.fromJson(exemplo).favorecido.copyWith({ imagemPerfil: undefined });
const plano = Plano.fromJson(exemplo).copyWith({
  id: 132,
  favorecido: semFoto,
  moeda: 'EUR',
  totalPlanejamento: 1234.5,
  totalDespesas: 0,
  inicio: DataHora.de(2024, 3, 5),
});
/**
 * Turns non-breaking spaces into plain ones, so that the expected texts can be typed normally.
 */
const texto = () => document.body.textContent?.replaceAll('\u00a0', ' ') ?? '';

// Both plans begin on 5 March. The first ends at 18:00 that day, so both dates read the same and
// just one is shown.
test.each([
  ['a day', DataHora.de(2024, 3, 5, 18), '#132 · 05/03/2024\nPlanejado EUR 1.234,50 · Gasto EUR 0,00'],
  [
    'some days',
    DataHora.de(2024, 3, 7),
    '#132 · 05/03/2024 a 07/03/2024\nPlanejado EUR 1.234,50 · Gasto EUR 0,00',
  ],
])('a plan of %s shows its days and its totals', (_, fim, esperado) => {
  const aoTocar = vi.fn();
  const deste = plano.copyWith({ fim });
  renderComSobreposicoes(<PlanoCard plano={deste} aoTocar={aoTocar} />, escopo);
  expect(texto()).toContain(esperado);
  fireEvent.click(screen.getByRole('button'));
  expect(aoTocar).toHaveBeenCalledExactlyOnceWith(deste);
});

const refeicao = Despesa.fromJson(despesa);
/**
 * The converted total differs from the total, so the expected 48,00 proves that the item's own
 * currency is used.
 */
const emDolar = refeicao.copyWith({
  moeda: 'USD',
  valor: refeicao.valor.copyWith({ valorBase: 48, total: 48, totalConvertido: 44.16 }),
});
/**
 * For mileage, `valorBase` holds the kilometres and `total` the money. 12.5 and 15 differ, so the
 * text tells which one was written.
 */
const porKm = Despesa.fromJson(despesaPorKm).copyWith({
  valor: refeicao.valor.copyWith({ valorBase: 12.5, total: 15 }),
});
/**
 * With no address and no suggested route, the coordinates alone must mark this as a drive. An
 * empty address counts like a missing one.
 */
const semEnderecos = porKm.copyWith({
  origem: porKm.origem?.copyWith({ endereco: undefined }),
  destino: porKm.destino?.copyWith({ endereco: '' }),
  rotaSugerida: undefined,
});

// Latitude and longitude 0 count as unknown. Without a route, that drive is treated as an ordinary
// expense and shows 15,00 instead of 12,50 Km.
test.each([
  ['its category in the app’s words', refeicao, { exibirCategoria: true }, 'Alimentação'],
  ['a dash where it has none', refeicao.copyWith({ tipo: undefined }), { exibirCategoria: true }, '-'],
  ['its amount in its own currency', emDolar, {}, '48,00'],
  [
    'what its auditor has left of its amount',
    refeicao.copyWith({ status: 'Pago', valorConferido: refeicao.valor.copyWith({ total: 30 }) }),
    {},
    '30,00',
  ],
  ['the kilometres', porKm, {}, '12,50 Km'],
  ['the kilometres of a drive without a network', semEnderecos, {}, '12,50 Km'],
  ['the kilometres where only a route is known', porKm.copyWith({ origem: undefined }), {}, '12,50 Km'],
  [
    'its amount if its places are empty',
    porKm.copyWith({ origem: new LocalDeOrigem({ latitude: 0, longitude: 0 }), rotaSugerida: undefined }),
    {},
    '15,00',
  ],
  [
    'its status',
    ItemDePlanejamento.fromJson(itemDePlanejamento).copyWith({ status: 'Autorizado' }),
    { exibirStatus: true },
    'Autorizado',
  ],
])('an item shows %s', (_, item, opcoes, esperado) => {
  renderComSobreposicoes(<ItemPlanoCard item={item} {...opcoes} />, escopo);
  expect(texto()).toContain(esperado);
  // Without `aoTocar`, a card must not offer itself as a button.
  expect(screen.queryByRole('button')).toBeNull();
});

test.each([
  ['VER PLANO', plano],
  ['OK', undefined],
])('the summary of a plan is closed with %s', async (botao, resposta) => {
  renderComSobreposicoes();
  // Not awaited yet: the promise stays open until a button is pressed further down.
  const resumo = mostrarResumoDoPlano(plano);
  await screen.findByText(`#132 - ${plano.titulo}`);
  // `textContent` joins the label and its value without a space.
  expect(texto()).toContain(`Tipo do plano${plano.tipoPlano.nome}`);
  fireEvent.click(screen.getByText(botao));
  expect(await resumo).toBe(resposta);
  await fecharSobreposicoes();
});
