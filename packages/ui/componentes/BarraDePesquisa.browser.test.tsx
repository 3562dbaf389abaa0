/*
 * Runs the search bar in a browser on top of a real `ConnectivityService`, whose network is a stub
 * that changes only when the test emits a link type. Typing and reconnecting both end in
 * `aoPesquisar`, so the spy shows which text each of them sends.
 */
import { cleanup, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Emissor } from '#/base/Emissor';
import { Escopo } from '#/base/Escopo';
import { EscritaLivre } from '#/base/Escrita';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { TipoDeRede } from '#/platform/rede.tipos';
import { renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { BarraDePesquisa } from './BarraDePesquisa';

afterEach(cleanup);

test('what people search for is searched again once there is a connection', async () => {
  const links = new Emissor<TipoDeRede>();
  const rede = { cabecalhos: {}, tipo: async () => 'nenhuma' as const, ouvir: links.ouvir };
  const escopo = new Escopo().prover(ConnectivityService, () => new ConnectivityService(rede));
  const aoPesquisar = vi.fn();
  renderComSobreposicoes(
    <BarraDePesquisa
      dica="Buscar"
      escrita={new EscritaLivre()}
      aoPesquisar={aoPesquisar}
      aoFechar={() => undefined}
    />,
    escopo,
  );
  // Five letters are enough to search for, and the space at the end must be gone when the text
  // arrives.
  await userEvent.type(await screen.findByRole('textbox'), 'feira ');
  await vi.waitFor(() => expect(aoPesquisar).toHaveBeenLastCalledWith('feira'));
  // Drops the calls made while typing, so that the last check counts only what the connection
  // caused.
  aoPesquisar.mockClear();
  links.emitir('nenhuma');
  expect(aoPesquisar).not.toHaveBeenCalled();
  links.emitir('wifi');
  expect(aoPesquisar.mock.calls).toEqual([['feira']]);
});
