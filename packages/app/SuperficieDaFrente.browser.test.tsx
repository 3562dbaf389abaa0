import { render } from '@testing-library/react';
import { useEffect } from 'react';
import { afterEach, expect, test } from 'vitest';
import { SuperficieDaFrente } from './SuperficieDaFrente';

const passos: string[] = [];
afterEach(() => {
  passos.length = 0;
});

function Telas({ nome }: { readonly nome: string }) {
  useEffect(() => {
    passos.push(`${nome} vem`);
    return () => void passos.push(`${nome} vai`);
  }, [nome]);
  return null;
}
const abrir = (nome: string) =>
  render(
    <SuperficieDaFrente>
      <Telas nome={nome} />
    </SuperficieDaFrente>,
  );

test('the newest surface gets the screens, once the former one has removed its own', () => {
  const primeira = abrir('a');
  const segunda = abrir('b');
  expect(passos).toEqual(['a vem', 'a vai', 'b vem']);
  primeira.unmount();
  const terceira = abrir('c');
  terceira.unmount();
  segunda.unmount();
  expect(passos.slice(3)).toEqual(['b vai', 'c vem', 'c vai', 'b vem', 'b vai']);
});
