// @vitest-environment jsdom
import { act, cleanup, render } from '@testing-library/react';
import { StrictMode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { Bloc } from './Bloc';
import { Escopo } from './Escopo';
import { ProvedorDeEscopo, useAoAbrir, useAoMudar, useBlocDaTela, useEstado } from './react';

/**
 * The total starts at 0 and counts the Somar events handled.
 */
class ContadorBloc extends Bloc<{ caso: 'Somar' }, { caso: 'Contado'; total: number }> {
  constructor() {
    super({ caso: 'Contado', total: 0 });
    this.tratar({
      Somar: (_, { emitir }) => emitir({ caso: 'Contado', total: this.state.total + 1 }),
    });
  }
}

afterEach(cleanup);

/**
 * Outside the component, so a listener called twice would leave a second entry here.
 */
const mensagens: number[] = [];
const blocs: ContadorBloc[] = [];

function Tela() {
  const bloc = useBlocDaTela(() => new ContadorBloc());
  const [state, enviar] = useEstado(bloc);
  useAoAbrir(() => {
    blocs.push(bloc);
    enviar({ caso: 'Somar' });
  });
  useAoMudar(bloc, ({ total }) => mensagens.push(total));
  return <p>{state.total}</p>;
}

test('a screen that React draws and mounts twice sends, hears and closes once', async () => {
  const tela = render(
    <StrictMode>
      <ProvedorDeEscopo escopo={new Escopo()}>
        <Tela />
      </ProvedorDeEscopo>
    </StrictMode>,
  );
  // StrictMode mounts, unmounts and mounts again; waiting inside act lets delayed work and its
  // updates finish before the checks.
  await act(() => new Promise((pronto) => setTimeout(pronto, 5)));
  // The starting total 0 is not heard; a second Somar would give [1, 2].
  expect(mensagens).toEqual([1]);
  expect(tela.container.textContent).toBe('1');

  act(() => blocs[0]?.enviar({ caso: 'Somar' }));
  expect(tela.container.textContent).toBe('2');

  tela.unmount();
  // Polls, since the bloc need not be closed yet when unmount returns.
  await vi.waitFor(() => expect(blocs[0]?.fechado).toBe(true));
});
