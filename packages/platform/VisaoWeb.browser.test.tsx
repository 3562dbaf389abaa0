/*
 * Opens the web view in a real browser on small pages made from blobs, and checks which callbacks
 * run and which scripts get through. Each test gets its view from `abrir`, along with mocked
 * callbacks and ways to cover the screen or run a script. Loads and messages arrive on their own
 * time, so the tests wait for the mocks before they go on.
 */
import { act, render } from '@testing-library/react';
import { createRef, Suspense, use } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { VisaoWeb } from './VisaoWeb';
import type { ControleDaVisaoWeb } from './VisaoWeb.tipos';

const NOSSA = location.origin;
/** The address of a page with the app's own origin. A page in a sandbox would have another one. */
const pagina = (corpo: string) => URL.createObjectURL(new Blob([corpo], { type: 'text/html' }));

const NUNCA = new Promise<never>(() => {});
/** Covers a screen as long as another one is in front. */
const Espera = ({ coberta }: { readonly coberta: boolean }) => coberta && use(NUNCA);

/**
 * Blob pages have the app's origin, so by default the page counts as one of ours. Other `origens`
 * make the same page a foreign one.
 */
function abrir(endereco: string, origens = [NOSSA]) {
  const visao = createRef<ControleDaVisaoWeb>();
  const avisos = { aoComecar: vi.fn(), aoTerminar: vi.fn(), aoEscrever: vi.fn() };
  const textos = { baixando: '', semPermissao: '' };
  const tela = (coberta: boolean) => (
    <Suspense>
      <Espera coberta={coberta} />
      <VisaoWeb
        ref={visao}
        endereco={endereco}
        titulo="Pedidos"
        origens={origens}
        textosDoArquivo={textos}
        {...avisos}
      />
    </Suspense>
  );
  const { container, rerender } = render(tela(false));
  return {
    ...avisos,
    cobrir: (coberta: boolean) => act(async () => rerender(tela(coberta))),
    quadro: container.querySelector('iframe'),
    executar: (s: string) => visao.current?.executar(s),
  };
}

afterEach(() => vi.restoreAllMocks());

test('a page’s messages arrive, it gets answers, and its move to the next page is noticed', async () => {
  const { aoComecar, aoTerminar, aoEscrever, executar } = abrir(
    pagina(`<script>
      const confirmaQToken = (codigo) => parent.postMessage('codigo ' + codigo, '*');
      parent.postMessage('ModalQTokenAberto', '*');
    </script>`),
  );
  expect(aoComecar).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(aoTerminar).toHaveBeenCalledOnce());
  await vi.waitFor(() => expect(aoEscrever).toHaveBeenLastCalledWith('ModalQTokenAberto'));
  executar('confirmaQToken(123456)');
  await vi.waitFor(() => expect(aoEscrever).toHaveBeenLastCalledWith('codigo 123456'));

  // The old page's `pagehide` reports the new beginning before the new page's load reports its
  // end, so after the second end both counts are 2.
  executar(`location.replace(${JSON.stringify(pagina('outra'))})`);
  await vi.waitFor(() => expect(aoTerminar).toHaveBeenCalledTimes(2));
  expect(aoComecar).toHaveBeenCalledTimes(2);
});

test('a page goes on while another screen covers it, and doesn’t begin anew afterwards', async () => {
  const { aoComecar, aoTerminar, aoEscrever, cobrir } = abrir(
    pagina("<script>onload = () => setTimeout(() => parent.postMessage('pronta', '*'), 50)</script>"),
  );
  // The page posts 50 ms after its load, to a screen that is covered by then. The message listener
  // must survive the covering.
  await cobrir(true);
  await vi.waitFor(() => expect(aoEscrever).toHaveBeenCalledWith('pronta'));
  await cobrir(false);
  // Uncovering runs the layout effects again, which must not report a second beginning. A frame
  // that was made anew would add a second end.
  expect([aoComecar.mock.calls.length, aoTerminar.mock.calls.length]).toEqual([1, 1]);
});

test('a page from elsewhere is neither heard nor told anything', async () => {
  const { aoTerminar, aoEscrever, executar, quadro } = abrir(
    pagina(`<script>
      var ouvido = [];
      onmessage = (mensagem) => ouvido.push(mensagem.data);
      parent.postMessage('ModalQTokenAberto', '*');
    </script>`),
    ['https://outra.exemplo'],
  );
  await vi.waitFor(() => expect(aoTerminar).toHaveBeenCalled());
  // Whether run as a script or delivered as a message, the text would leave a trace in `ouvido`.
  executar("ouvido.push('segredo')");
  // Nothing signals that a message did not come, so a late one gets 50 ms to show up.
  await new Promise((passar) => setTimeout(passar, 50));
  expect(aoEscrever).not.toHaveBeenCalled();
  // The array can be read from here because the frame really shares the app's origin, and because
  // `var` makes it a property of the window.
  expect(quadro?.contentWindow).toHaveProperty('ouvido', []);
});
