import { useIsFocused } from '@react-navigation/native';
import { useRef, useSyncExternalStore } from 'react';
import type { Bloc, Caso } from '#/base/Bloc';
import { Emissor } from '#/base/Emissor';
import { useAoMudar } from '#/base/react';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import { oQueEstaNaFrente } from '#/ui/sobreposicoes/sobreposicoes';

type TipoDeMensagem = 'informacao' | 'sucesso' | 'falha' | 'aviso' | 'progresso';

export interface Mensagem {
  readonly tipo: TipoDeMensagem;
  readonly texto: string;
  /** What was in front when it came: the key of a screen, or of a sheet or dialog. It is seen only there. */
  readonly lugar: string | number;
  /** Whether that screen shows it itself. */
  readonly naTela: boolean;
}

/** The screens that have a `FaixaDaTela`. */
export const telasComFaixa = new Set<string | number>();

/** Progress, for what shows nowhere else, stays until its result comes, or until it never will. */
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
  clearTimeout(relogio);
  atual = mensagem;
  if (mensagem) relogio = setTimeout(ocultarSnackBarAtual, DURACAO[mensagem.tipo]);
  mudancas.emitir();
}

/** The newest message is the one that counts: it takes the place of the one before. */
function exibir(tipo: TipoDeMensagem, texto: string): void {
  // Whoever tells something often closes a screen or a sheet with the same tap: the message is for what is then in front.
  queueMicrotask(() => {
    const lugar = oQueEstaNaFrente();
    publicar({ tipo, texto, lugar, naTela: telasComFaixa.has(lugar) });
  });
}

export const ocultarSnackBarAtual = (): void => publicar(undefined);

/** Takes back what is no longer true, unless something newer stands there. */
export function retirarSnackBar(texto: string): void {
  queueMicrotask(() => atual?.texto === texto && ocultarSnackBarAtual());
}

export const exibirSnackBar = (texto: string): void => exibir('informacao', texto);
export const exibirSnackBarSucesso = (texto: string): void => exibir('sucesso', texto);
export const exibirSnackBarFalha = (texto: string): void => exibir('falha', texto);
export const exibirSnackBarAviso = (texto: string): void => exibir('aviso', texto);
export const exibirSnackBarSemInternet = (): void => exibirSnackBarAviso(translate('usuario_sem_internet'));

/** What people were told of being offline is no longer true once they are back. */
export function retirarAvisosSemInternet(): void {
  for (const chave of ['aplicativo_sem_conexao', 'usuario_sem_internet', 'conversa_sem_conexao'] as const) {
    retirarSnackBar(translate(chave));
  }
}

/** With what fills the text's “{0}”, “{1}” … */
type Dita = readonly [tipo: TipoDeMensagem, texto: ChaveDeTraducao, ...valores: readonly string[]];

/** A state in this case; all of it, where the cases have the same fields. */
type NoCaso<S extends Caso, C> = [Extract<S, { readonly caso: C }>] extends [never]
  ? S
  : Extract<S, { readonly caso: C }>;

type Mensagens<S extends Caso> = {
  readonly [C in S['caso']]?: Dita | null | ((estado: NoCaso<S, C>) => Dita | undefined);
};

/**
 * Says how it went where the screen alone doesn't show it, and keeps quiet behind another screen:
 *
 *   useMensagens(bloc, { PlanoFechado: ['sucesso', 'fechar_plano_sucesso'] });
 *
 * `null` is for results that show by themselves: it takes back what the same table has said of an earlier try. So each
 * thing that can be tried again has a table of its own.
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
      if (mensagem === null && dita) retirarSnackBar(dita);
      const [tipo, chave, ...valores] = (typeof mensagem === 'function' ? mensagem(estado) : mensagem) ?? [];
      if (!naFrente || !tipo || !chave) continue;
      const texto = preencherParametros(translate(chave), valores);
      ditas.current[qual] = texto;
      exibir(tipo, texto);
    }
  });
}

/** For the places where messages are shown. */
export const useMensagemAtual = (): Mensagem | undefined => useSyncExternalStore(mudancas.ouvir, () => atual);
