/*
 * Runs the avatars and pictures in a real browser, with the real repository and data source over a
 * fake network and a store in memory. Each test gets its own scope from one helper and draws its
 * content inside it. What is drawn again within a test therefore finds the photos and stored
 * pictures of the earlier drawing. Assertions look at the page, at the requests sent and at what
 * was written to the store.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { View } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo } from '#/base/react';
import type { ClienteHttp, Pedido } from '#/core/http/ClienteHttp';
import { Resposta } from '#/core/http/Resposta';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { ImagemEmCacheStore } from '#/core/store/caixas';
import { AvatarUsuarioExpense } from './AvatarUsuarioExpense';
import { FotoUsuario } from './FotoUsuario';
import { ImagemDeBytes } from './ImagemDeBytes';
import { ImagemEmCacheRepository } from './ImagemEmCacheRepository';
import { ImagensDataSource } from './ImagensDataSource';
import { pintarImagem } from './pintarImagem';
import { usuarioAtual } from './usuarioAtual';

// Avatars left over from one test would be counted by fotos in the next, since it searches the
// whole document.
afterEach(cleanup);

const FOTO = 'https://x/api/core.1/expense/comprovantes/12/imagem?';

/** Draws pictures as the app does. The test decides what the network answers. */
function abrir(responder: (url: string) => Uint8Array | undefined) {
  // No bytes from the test means a 404, which the data source turns into undefined.
  const enviar = vi.fn(async (endereco: string, { method }: Pedido) => {
    const bytes = responder(endereco);
    return new Resposta(bytes ? 200 : 404, new Headers(), bytes ?? new Uint8Array(), {
      metodo: method,
      endereco,
    });
  });
  const rede = new ImagensDataSource({ enderecoDoBackend: 'https://x', enviar } satisfies ClienteHttp);
  const caixa = new ImagemEmCacheStore(armazemEmMemoria());
  // The repository holds the photos that are ready, so they outlive an unmount as long as the same
  // scope is used.
  const escopo = new Escopo().prover(ImagemEmCacheRepository, () => new ImagemEmCacheRepository(rede, caixa));
  const com = (conteudo: React.ReactNode) => (
    <ProvedorDeEscopo escopo={escopo}>
      <View style={{ width: 300 }}>{conteudo}</View>
    </ProvedorDeEscopo>
  );
  return { enviar, com, escopo, caixa };
}

const fotos = () => [...document.querySelectorAll('img')].map(({ src }) => src);

test('a photo is fetched once for all avatars, and is there at once when one comes back', async () => {
  const foto = await pintarImagem('teal');
  const { enviar, com } = abrir(() => foto);
  const lista = com([1, 2, 3].map((linha) => <FotoUsuario key={linha} nome="Ana" foto={FOTO} />));
  const tela = render(lista);
  await waitFor(() => expect(fotos()).toHaveLength(3));
  tela.unmount();
  render(lista);
  // There is no waiting here on purpose: the cubit's constructor must find the photo ready, so
  // that the first drawing already has it.
  expect(fotos()).toHaveLength(3);
  // The three avatars asked at the same time and shared one pending request.
  expect(enviar).toHaveBeenCalledOnce();
});

test('an avatar that a list reuses shows the next person, and initials where the photo fails', async () => {
  const foto = await pintarImagem('teal');
  const html = new TextEncoder().encode('<html>Manutenção</html>');
  const { com } = abrir((url) => (url === FOTO ? foto : url.endsWith('html') ? html : undefined));
  const tela = render(com(<FotoUsuario nome="Ana" sobrenome="Silva" foto={FOTO} />));
  await waitFor(() => expect(fotos()).toHaveLength(1));
  // The first address gets a 404, the second a web page with status 200. Neither may become a
  // photo.
  for (const url of ['https://x/nada', 'https://x/pagina.html']) {
    tela.rerender(com(<FotoUsuario nome="Rui" sobrenome="Sá" foto={url} />));
    // One frame is enough, because the former photo must vanish with its key and not when the next
    // answer comes.
    await new Promise(requestAnimationFrame);
    expect(fotos()).toEqual([]);
    expect(screen.getByText('RS')).toBeTruthy();
  }
});

test('the logged-in user’s avatar comes from their own profile, even where a plan names them', async () => {
  const { com, escopo } = abrir(() => undefined);
  const ana = { id: 7, nome: 'Ana', sobrenome: 'Silva' };
  let usuario = { ...ana, sobrenome: 'Duarte' };
  const ouvintes = new Set<() => void>();
  // The getter makes a new state object on each read, but usuario stays the same object until the
  // test replaces it. useSyncExternalStore needs that, as it compares snapshots by identity.
  escopo.prover(usuarioAtual, () => ({
    get state() {
      return { usuario };
    },
    ouvir: (ouvinte) => {
      ouvintes.add(ouvinte);
      return () => ouvintes.delete(ouvinte);
    },
  }));
  const tela = render(
    com([ana, { ...ana, id: 8 }].map((pessoa) => <AvatarUsuarioExpense key={pessoa.id} usuario={pessoa} />)),
  );
  // Only id 7 is the logged-in user: Ana Duarte from the profile gives AD, while id 8 keeps Silva
  // from the plan and gives AS.
  expect(tela.container.textContent).toBe('ADAS');
  usuario = { ...ana, sobrenome: 'Lima' };
  for (const ouvinte of ouvintes) ouvinte();
  await waitFor(() => expect(tela.container.textContent).toBe('ALAS'));
});

test('a picture shows as it is stored, and then as the network has it', async () => {
  let imagem: Uint8Array | undefined = await pintarImagem('teal');
  // The variable is read at each request, so assigning to it later changes what the network
  // answers.
  const { com } = abrir(() => imagem);
  const vistas: Uint8Array[] = [];
  const comprovante = com(
    <ImagemDeBytes url="https://x/1" rotulo="Almoço" aoMostrar={(nova) => vistas.push(nova)} />,
  );
  render(comprovante);
  // Nothing is stored yet, so only the picture from the network is reported.
  await waitFor(() => expect(vistas).toEqual([imagem]));
  cleanup();

  const antiga = imagem;
  imagem = await pintarImagem('red');
  render(comprovante);
  await waitFor(() => expect(vistas.slice(1)).toEqual([antiga, imagem]));
  cleanup();

  // From here the network answers 404. The stored picture stays on show, while an address that was
  // never stored ends in the error with its retry button.
  imagem = undefined;
  render(comprovante);
  await screen.findByRole('button', { name: 'Almoço' });
  render(com(<ImagemDeBytes url="https://x/2" rotulo="Jantar" />));
  await screen.findByText('Imagem indisponível');
  imagem = antiga;
  await userEvent.click(screen.getByRole('button', { name: 'Tentar novamente' }));
  await screen.findByRole('button', { name: 'Jantar' });
});

test('a picture that the device can’t store is shown as the network has it, and an unchanged one isn’t stored again', async () => {
  const imagem = await pintarImagem('teal');
  vi.spyOn(console, 'log').mockReturnValue();
  // Each answer is a fresh copy, so the repository can recognise an unchanged picture only by its
  // bytes.
  const { com, escopo, caixa } = abrir(() => imagem.slice());
  const gravar = vi.spyOn(caixa, 'put');
  const vistas: Uint8Array[] = [];
  const comprovante = com(<ImagemDeBytes url="https://x/1" aoMostrar={(nova) => vistas.push(nova)} />);
  for (const _ of [1, 2]) {
    render(comprovante);
    await waitFor(() => expect(document.querySelector('img')).toBeTruthy());
    // A further request, begun after the component's own, must not store the picture again either.
    await escopo.ler(ImagemEmCacheRepository).baixarImagem('https://x/1');
    cleanup();
  }
  // Each of the two drawings reports its picture once, and only the very first download is
  // written.
  expect([vistas.length, gravar.mock.calls.length]).toEqual([2, 1]);

  // Now both reading and writing fail, and the picture must still arrive from the network.
  vi.spyOn(caixa, 'fetchByKey').mockRejectedValue(new Error('ilegível'));
  gravar.mockRejectedValue(new Error('sem espaço'));
  render(comprovante);
  await waitFor(() => expect(vistas).toHaveLength(3));
});

test('a double tap zooms to its place, a key to the middle, and both zoom out again; two fingers stretch the picture', async () => {
  const imagem = await pintarImagem('teal');
  const { com } = abrir(() => imagem);
  render(com(<ImagemDeBytes url="https://x/1" rotulo="Almoço" largura={300} altura={150} />));
  const botao = await screen.findByRole('button', { name: 'Almoço' });
  const inicio = botao.getBoundingClientRect();
  /** Rounded to tens: the browser's pointer lands slightly beside its aim. */
  const lugar = () => {
    // The rectangle includes the transform of the view around the button, so it shows the shift
    // and the enlarged width directly.
    const { x, y, width } = botao.getBoundingClientRect();
    return [x - inicio.x, y - inicio.y, width].map((medida) => Math.round(medida / 10) * 10);
  };
  await userEvent.dblClick(botao, { position: { x: 50, y: 30 } });
  // With a scale of 3, x is 50 - 50 * 3 = -100, y is 30 - 30 * 3 = -60 and the width is 3 * 300 =
  // 900.
  await waitFor(() => expect(lugar()).toEqual([-100, -60, 900]));
  botao.focus();
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(lugar()).toEqual([0, 0, 300]));
  await userEvent.keyboard('{Enter}');
  // A key has no place of its own, so the middle (150, 75) stays put: 150 - 450 = -300 and 75 -
  // 225 = -150.
  await waitFor(() => expect(lugar()).toEqual([-300, -150, 900]));
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(lugar()).toEqual([0, 0, 300]));

  /** Touches of two fingers, at equal distances to the left and right of a place. */
  const dedos = (tipo: string, centro: number, abertura: number) => {
    const touches = [centro - abertura, centro + abertura].map(
      (x, identifier) =>
        new Touch({
          identifier,
          target: botao,
          clientX: inicio.x + x,
          clientY: inicio.y,
          pageX: inicio.x + x,
        }),
    );
    // Fingers that have left the screen are no longer in touches, only in changedTouches.
    const toques = tipo === 'touchend' ? { changedTouches: touches } : { touches, changedTouches: touches };
    // The gesture handlers sit on a view around the button, so the event has to bubble.
    botao.dispatchEvent(new TouchEvent(tipo, { ...toques, bubbles: true, cancelable: true }));
  };
  dedos('touchstart', 150, 50);
  for (const abertura of [50, 75, 100]) dedos('touchmove', 150, abertura);
  dedos('touchend', 150, 100);
  // The fingers went from 100 to 200 apart, which doubles the picture around x = 150: 150 - 150 *
  // 2 = -150, with a width of 600.
  await waitFor(() => expect(lugar()).toEqual([-150, 0, 600]));
});
