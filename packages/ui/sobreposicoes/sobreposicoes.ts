import { type ReactElement, useSyncExternalStore } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Emissor } from '#/base/Emissor';

export type Fechar<R> = (resultado?: R) => void;

/** What is shown, or a function that is given the way to close it. */
export type Conteudo<R> = ReactElement | ((fechar: Fechar<R>) => ReactElement);

/** It stands in front of the screen, and nothing behind it can be used. */
export interface Opcoes {
  /** In the middle, from the bottom, or a page of its own over the whole screen. */
  readonly tipo: 'dialogo' | 'folha' | 'tela';
  /** Changes the frame: its colour, corners, padding. */
  readonly estilo?: StyleProp<ViewStyle>;
  /** Its name, which screen readers say when it opens. */
  readonly rotulo?: string | undefined;
  /**
   * A share of the screen's height, for content that fills or scrolls by itself; a sheet can then be
   * pulled up to the top. Without it, it is as high as its content, and scrolls what is too long.
   */
  readonly altura?: number | undefined;
  /** A dialog without a frame of its own that grows out of its top right corner. */
  readonly comEscala?: boolean;
  /** When false, only its own buttons and the back button close it, not a tap beside it or a pull. */
  readonly dispensavel?: boolean;
}

export interface Sobreposicao {
  readonly chave: number;
  readonly conteudo: Conteudo<unknown>;
  readonly opcoes: Opcoes;
  readonly fechar: Fechar<unknown>;
  /** The screen that it was opened over: newer screens cover it too. */
  readonly rota: string;
  /** False while it leaves. */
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
 * Shows something over the app, from anywhere, and gives what it is closed with: nothing when people
 * dismiss it. What is shown before the app is on screen waits for it.
 *
 *   const sim = await mostrar<boolean>((fechar) => <Pergunta aoResponder={fechar} />, { tipo: 'dialogo' });
 *
 * The returned promise can also close it: `const aviso = mostrar(…); aviso.fechar()`.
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

/** Closes everything that is open, as if people had dismissed it. */
export function fecharTodas(): void {
  for (const { fechar } of sobreposicoes) fechar();
}

/** For the host: takes away what has left the screen. */
export const remover = (chave: number): void =>
  publicar(sobreposicoes.filter((outra) => outra.chave !== chave));

/** The same at once: of what was open nothing is seen any more. */
export function removerTodas(): void {
  fecharTodas();
  publicar([]);
}

/** For the host: how to tell which screen is in front. */
export function definirLeitorDeRota(ler: () => string): void {
  lerRota = ler;
}

/** What people look at: the newest of what is open over the front screen, or else that screen itself. */
export function oQueEstaNaFrente(): number | string {
  const rota = lerRota();
  return sobreposicoes.findLast((uma) => uma.aberta && uma.rota === rota)?.chave ?? rota;
}

export const useSobreposicoes = (): readonly Sobreposicao[] =>
  useSyncExternalStore(mudancas.ouvir, () => sobreposicoes);

/** Whether nothing is open over the screen in front. */
export const useTelaLivre = (): boolean =>
  useSyncExternalStore(mudancas.ouvir, () => typeof oQueEstaNaFrente() === 'string');
