import { useIsFocused } from '@react-navigation/native';
import { useRef, useSyncExternalStore } from 'react';
import type { Bloc, Caso } from '#/base/Bloc';
import { Emissor } from '#/base/Emissor';
import { useAoMudar } from '#/base/react';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { oQueEstaNaFrente, telaEstaLivre } from '#/ui/sobreposicoes/sobreposicoes';

type TipoDeMensagem = 'informacao' | 'sucesso' | 'falha' | 'aviso' | 'progresso';

export interface Mensagem {
  readonly tipo: TipoDeMensagem;
  readonly texto: string;
  /** The key of the screen, sheet or dialog that was in front when the message came. It is shown only there. */
  readonly lugar: string | number;
  /** Whether that screen shows the message itself, in a `FaixaDaTela`. */
  readonly naTela: boolean;
}

/** The screens that have a `FaixaDaTela`. */
export const telasComFaixa = new Set<string | number>();

/**
 * Milliseconds that each kind of message stays. Progress stays until its result comes, or surely won't come any more.
 */
const DURACAO: Readonly<Record<TipoDeMensagem, number>> = {
  informacao: 4000,
  sucesso: 4000,
  aviso: 6000,
  falha: 8000,
  progresso: 60_000,
};

let atual: Mensagem | undefined;
let relogio: ReturnType<typeof setTimeout> | undefined;
const mudancas = new Emissor();

function publicar(mensagem: Mensagem | undefined): void {
  atual = mensagem;
  contar();
  mudancas.emitir();
}

/** Counts the time of the message. While people are in another app, they can't read it, so it waits for them. */
function contar(): void {
  clearTimeout(relogio);
  if (atual && !cicloDeVida.emSegundoPlano) relogio = setTimeout(ocultarSnackBarAtual, DURACAO[atual.tipo]);
}
cicloDeVida.ouvir(contar);

/** Shows a message in place of the one before. */
function exibir(tipo: TipoDeMensagem, texto: string): void {
  // Wait a moment: callers often close a screen or sheet right after this, and the message belongs
  // to what is in front then.
  queueMicrotask(() => {
    const lugar = oQueEstaNaFrente();
    publicar({ tipo, texto, lugar, naTela: telasComFaixa.has(lugar) });
  });
}

export const ocultarSnackBarAtual = (): void => publicar(undefined);

/**
 * Removes a message that isn't true any more, unless a newer one has replaced it. With `soAtras`, the same text stays if
 * it was said of what is in front.
 */
export function retirarSnackBar(texto: string, soAtras = false): void {
  queueMicrotask(() => {
    if (atual?.texto !== texto || (soAtras && atual.lugar === oQueEstaNaFrente())) return;
    ocultarSnackBarAtual();
  });
}

export const exibirSnackBar = (texto: string): void => exibir('informacao', texto);
export const exibirSnackBarSucesso = (texto: string): void => exibir('sucesso', texto);
export const exibirSnackBarFalha = (texto: string): void => exibir('falha', texto);
export const exibirSnackBarAviso = (texto: string): void => exibir('aviso', texto);
/** Stays until another message comes or `retirarSnackBar` removes it. */
export const exibirSnackBarProgresso = (texto: string): void => exibir('progresso', texto);
export const exibirSnackBarSemInternet = (): void => exibirSnackBarAviso(translate('usuario_sem_internet'));

/** Removes all messages about being offline, once there is a connection. */
export function retirarAvisosSemInternet(): void {
  for (const chave of ['aplicativo_sem_conexao', 'usuario_sem_internet', 'conversa_sem_conexao'] as const) {
    retirarSnackBar(translate(chave));
  }
}

/** A message, with the values for “{0}”, “{1}” … in its text. */
type Dita = readonly [tipo: TipoDeMensagem, texto: ChaveDeTraducao, ...valores: readonly string[]];

/**
 * The message if rows couldn't be fetched again. There is none for an empty list, which says it in its place, nor while
 * something lies over the screen: people would think that what they do there has failed.
 */
export const avisoDaLista = (
  linhas: readonly unknown[],
  tipo: TipoDeMensagem,
  texto: ChaveDeTraducao,
): Dita | undefined => (linhas.length > 0 && telaEstaLivre() ? [tipo, texto] : undefined);

/** The type of the state in one case. If all cases have the same fields, it is the whole state's. */
type NoCaso<S extends Caso, C> = [Extract<S, { readonly caso: C }>] extends [never]
  ? S
  : Extract<S, { readonly caso: C }>;

type Mensagens<S extends Caso> = {
  readonly [C in S['caso']]?: Dita | null | ((estado: NoCaso<S, C>) => Dita | undefined);
};

/**
 * Shows a message whenever a bloc gets into one of these cases, unless another screen is in front:
 *
 *   useMensagens(bloc, { PlanoFechado: ['sucesso', 'fechar_plano_sucesso'] });
 *
 * `null` is for cases that need no message of their own: they remove the last message of the same table, such as a
 * failure. So use a table for each action that can be repeated.
 */
export function useMensagens<E extends Caso, S extends Caso>(
  bloc: Bloc<E, S>,
  ...tabelas: readonly Mensagens<S>[]
): void {
  const naFrente = useIsFocused();
  const ditas = useRef<(string | undefined)[]>([]);
  useAoMudar(bloc, (estado: S) => {
    for (const [qual, mensagens] of tabelas.entries()) {
      const mensagem = mensagens[estado.caso as S['caso']] as
        | Dita
        | null
        | ((estado: S) => Dita | undefined)
        | undefined;
      const dita = ditas.current[qual];
      const [tipo, chave, ...valores] = (typeof mensagem === 'function' ? mensagem(estado) : mensagem) ?? [];
      // Behind another screen, a result isn't shown, but what was said before isn't true any more.
      if (dita && (mensagem === null || (tipo && !naFrente))) retirarSnackBar(dita, !naFrente);
      if (!naFrente || !tipo || !chave) continue;
      const texto = preencherParametros(translate(chave), valores);
      ditas.current[qual] = texto;
      exibir(tipo, texto);
    }
  });
}

/** The present message, for the components that show it. */
export const useMensagemAtual = (): Mensagem | undefined => useSyncExternalStore(mudancas.ouvir, () => atual);
