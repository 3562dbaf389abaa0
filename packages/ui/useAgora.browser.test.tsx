/*
 * Renders small components with the time hooks under a fake clock, and checks that they change
 * together and that their timer recovers after it has stopped.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { useAgora, useSegundoAtual } from './useAgora';

afterEach(() => {
  // Unmounting comes first, while the fake clock that made the interval can still clear it.
  cleanup();
  vi.useRealTimers();
});

const Dia = () => <Text>{`dia ${useAgora('dia').dia}`}</Text>;
const Segundo = () => <Text>{`segundo ${useSegundoAtual()}`}</Text>;

test('at midnight, all components on the screen change to the new day at the same moment', () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 9, 23, 59) });
  const dias = () => screen.getAllByText(/^dia/).map(({ textContent }) => textContent);
  const passar = (segundos: number) => act(() => vi.advanceTimersByTime(segundos * 1000));
  const { rerender } = render(<Dia />);
  passar(20);
  // With a 30-second timer of its own, the component added at second 20 would notice midnight at
  // second 80, not 60.
  rerender(
    <>
      <Dia />
      <Dia key="aberta depois" />
    </>,
  );
  expect(dias()).toEqual(['dia 9', 'dia 9']);
  for (let segundo = 20; segundo < 100; segundo++) {
    passar(1);
    expect(new Set(dias()).size).toBe(1);
  }
  expect(dias()).toEqual(['dia 10', 'dia 10']);
});

test('if the timer stands still, it begins anew when people are back', () => {
  vi.useFakeTimers();
  render(<Segundo />);
  const segundo = () => screen.getByText(/^segundo/).textContent;
  // An iPhone's timer after its clock was set back.
  vi.clearAllTimers();
  act(() => void document.dispatchEvent(new Event('visibilitychange')));
  // Read after the event, which itself updates the text, so only a restarted interval can change
  // it again.
  const antes = segundo();
  act(() => vi.advanceTimersByTime(1000));
  expect(segundo()).not.toBe(antes);
});
