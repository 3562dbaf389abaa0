/*
 * Draws the map in a real browser and measures its markers on the screen. It begins with two
 * places, adds a third far outside the first view, and then opens that marker's title.
 */
import { render } from '@testing-library/react';
import { View } from 'react-native';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Mapa } from './Mapa';

const partida = { latitude: -23.56, longitude: -46.65, titulo: 'Rua Augusta, 1508' };
const chegada = { latitude: -23.62, longitude: -46.65, titulo: 'Congonhas' };
/**
 * Lies about 3.5 degrees east of the other two, so the map has to zoom out to hold all three.
 */
const rio = { latitude: -22.91, longitude: -43.16, titulo: '<b>Santos</b> Dumont' };

test('shows every marker whole, also when others are added, and names them for screen readers', async () => {
  const mapa = (marcadores: readonly (typeof partida)[]) => (
    <View style={{ height: 240 }}>
      <Mapa marcadores={marcadores} />
    </View>
  );
  const { rerender } = render(mapa([partida, chegada]));
  const regiao = page.getByRole('region', { name: 'Rua Augusta, 1508 – Congonhas' });
  // The names keep the zoom buttons, which have the same role, out of the count.
  const pinos = () => page.getByRole('button', { name: /Augusta|Congonhas|Dumont/ }).elements();
  const todosDentro = (quantos: number) => {
    expect(pinos()).toHaveLength(quantos);
    const fora = page.getByRole('region').element().getBoundingClientRect();
    for (const pino of pinos()) {
      const { top, bottom, left, right } = pino.getBoundingClientRect();
      expect(top > fora.top && bottom < fora.bottom && left > fora.left && right < fora.right).toBe(true);
    }
  };
  await expect.element(regiao).toBeVisible();
  // The map is fitted after it is drawn, so the check is repeated until the markers lie inside.
  await vi.waitFor(() => todosDentro(2));
  rerender(mapa([partida, chegada, rio]));
  await vi.waitFor(() => todosDentro(3));

  await page.getByRole('button', { name: /Dumont/ }).click();
  // Titles come from outside: they must be shown as text, not run as markup.
  await expect.element(page.getByText('<b>Santos</b> Dumont')).toBeVisible();
});
