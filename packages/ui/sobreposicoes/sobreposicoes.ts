import { type ReactElement, useSyncExternalStore } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Emissor } from '#/base/Emissor';

export type Fechar<R> = (resultado?: R) => void;

/** What to show, or a function that makes it and is given `fechar`. */
export type Conteudo<R> = ReactElement | ((fechar: Fechar<R>) => ReactElement);

/** How it is shown. Nothing behind it can be used meanwhile. */
export interface Opcoes {
  /** A dialog in the middle, a sheet from the bottom, or a page over the whole screen. */
  readonly tipo: 'dialogo' | 'folha' | 'tela';
  /** Changes the frame, such as its colour, corners or padding. */
  readonly estilo?: StyleProp<ViewStyle>;
  /** The name that screen readers say when it opens. */
  readonly rotulo?: string | undefined;
  /**
   * The height as a share of the screen's, for content that fills the space or scrolls by itself. People can then pull
   * the sheet up to the top. Without it, a sheet is as high as its content.
   */
  readonly altura?: number | undefined;
  /** Makes a dialog without a frame grow out of its top right corner. */
  readonly comEscala?: boolean;
  /** If false, a tap beside it or a pull doesn't close it, only its own buttons and the back button. */
  readonly dispensavel?: boolean;
}

export interface Sobreposicao {
  readonly chave: number;
  readonly conteudo: Conteudo<unknown>;
  readonly opcoes: Opcoes;
  readonly fechar: Fechar<unknown>;
  /** The screen over which it was opened. Newer screens cover it, too. */
  readonly rota: string;
  /** False while it is closing. */
  readonly aberta: boolean;
}

let sobreposicoes: readonly Sobreposicao[] = [];
let ultimaChave = 0;
let lerRota = () => '';
const mudancas = new Emissor();

function publicar(novas: readonly Sobreposicao[]): void {
  sobreposicoes = novas;
  mudancas.emitir();
}

/**
 * Shows something over the app. It can be called from anywhere. The promise gives the value that it is closed with, or
 * nothing if people dismiss it. If the app isn't on the screen yet, it appears then.
 *
 *   const sim = await mostrar<boolean>((fechar) => <Pergunta aoResponder={fechar} />, { tipo: 'dialogo' });
 *
 * The promise also has a method to close it: `const aviso = mostrar(…); aviso.fechar()`.
 */
export function mostrar<R = never>(
  conteudo: Conteudo<R>,
  opcoes: Opcoes,
): Promise<R | undefined> & { readonly fechar: Fechar<R> } {
  const chave = ++ultimaChave;
  let responder: Fechar<R> = () => undefined;
  const resposta = new Promise<R | undefined>((resolver) => {
    responder = resolver;
  });
  const fechar: Fechar<R> = (resultado) => {
    responder(resultado);
    publicar(sobreposicoes.map((outra) => (outra.chave === chave ? { ...outra, aberta: false } : outra)));
  };
  publicar([
    ...sobreposicoes,
    {
      chave,
      conteudo: conteudo as Conteudo<unknown>,
      opcoes,
      fechar: fechar as Fechar<unknown>,
      rota: lerRota(),
      aberta: true,
    },
  ]);
  return Object.assign(resposta, { fechar });
}

/** Closes all dialogs, sheets and pages, as if people had dismissed them. */
export function fecharTodas(): void {
  for (const { fechar } of sobreposicoes) fechar();
}

/** For the host: removes one that has finished closing. */
export const remover = (chave: number): void =>
  publicar(sobreposicoes.filter((outra) => outra.chave !== chave));

/** Closes all of them at once, without animations. */
export function removerTodas(): void {
  fecharTodas();
  publicar([]);
}

/** For the host: sets the function that gives the front screen's key. */
export function definirLeitorDeRota(ler: () => string): void {
  lerRota = ler;
}

/** The key of the newest dialog, sheet or page over the front screen, or else that screen's key. */
export function oQueEstaNaFrente(): number | string {
  const rota = lerRota();
  return sobreposicoes.findLast((uma) => uma.aberta && uma.rota === rota)?.chave ?? rota;
}

export const useSobreposicoes = (): readonly Sobreposicao[] =>
  useSyncExternalStore(mudancas.ouvir, () => sobreposicoes);

/** Whether nothing is open over the front screen. */
export const telaEstaLivre = (): boolean => typeof oQueEstaNaFrente() === 'string';

export const useTelaLivre = (): boolean => useSyncExternalStore(mudancas.ouvir, telaEstaLivre);
