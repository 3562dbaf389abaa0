import { createNavigationContainerRef, StackActions } from '@react-navigation/native';
import { iguais } from '#/base/igualdade';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { Lugar } from '#/models/corridas';
import type { BuscaDeVoos } from '#/models/disponibilidade';
import type { Plano } from '#/models/planos';
import type { ServicoDoPlano } from '#/models/servicosDoPlano';
import type { ArgumentosDaWebView } from '#/ui/webview/destinoNaWeb';

/** One flight of a travel order. */
export interface VooDaRota {
  readonly idPedido: number;
  readonly idSegmento: number;
}

/** All screens that have a name, and the arguments of each. */
export type Rotas = {
  '/': undefined;
  '/erro': undefined;
  '/home': { readonly abrirPesquisaUniversal?: boolean } | undefined;
  '/login': undefined;
  '/webview': ArgumentosDaWebView;
  /** Takes a hint on where to find the code. Its result is the code's text. */
  '/qr_code_scan': { readonly dialogo_ajuda: string | undefined };
  /** Takes the plan that should be seen first. */
  '/autorizacoes': { readonly idPlano: number } | undefined;
  '/autorizacoes_ajuda': undefined;
  '/planos': undefined;
  /** Its result is true once all expenses have a way of payment. */
  '/editar_despesas_sem_forma_de_pagamento': { readonly idPlano: number; readonly titulo: ChaveDeTraducao };
  '/plano': {
    readonly idPlano?: number;
    /** The plan itself, if the caller has it. */
    readonly plano?: Plano;
    readonly abrirEmDespesas?: boolean;
    readonly abrirEmPoliticas?: boolean;
  };
  '/servicos': undefined;
  '/autorizacoes_travel': undefined;
  '/chats': undefined;
  '/chat_new': undefined;
  '/chat': { readonly idConversa: string };
  /** Takes a plan to open at once. */
  '/planosConferencia': { readonly idPlano: number } | undefined;
  '/pagamentos': undefined;
  /** Takes the destination, if it is known. */
  '/quelvar_go': { readonly destino: Lugar } | undefined;
  '/alterar_senha': { readonly ehSenhaExpirada: boolean };
  '/ranking': undefined;
  '/vincular_servico': { readonly servicos: readonly ServicoDoPlano[] };
  '/perfil': undefined;
  '/clima': VooDaRota;
  '/detalhes_trajeto': VooDaRota;
  '/solicitar_autorizacao_ou_prestar_contas': { readonly idPlano: number; readonly titulo: ChaveDeTraducao };
  '/disponibilidade': undefined;
  '/voos_disponiveis': BuscaDeVoos;
};
export type NomeDaRota = keyof Rotas;

/** The arguments of `abrirRota` after the name: none for screens that need nothing. */
type Argumentos<R extends NomeDaRota> = undefined extends Rotas[R] ? [Rotas[R]?] : [Rotas[R]];

/** The app's only navigator. The root component draws it. */
export const navegador = createNavigationContainerRef<Rotas>();

/** The results of screens that are being closed, by the screens' keys. */
const resultados = new Map<string, unknown>();
/** The keys of screens that have replaced others, by the keys of those. */
const substitutas = new Map<string, string>();

const chaveDaFrente = (): string => navegador.getRootState()?.routes.at(-1)?.key ?? '';

/** Whether this screen, with these arguments, is in front. */
export function estaNaFrente<R extends NomeDaRota>(rota: R, ...[argumentos]: Argumentos<R>): boolean {
  const atual = navegador.isReady() ? navegador.getCurrentRoute() : undefined;
  return atual?.name === rota && iguais(atual.params, argumentos);
}

/**
 * Opens a screen on top of the current one. The promise resolves when it is closed, with the value given to `voltar`.
 * It never resolves if the user logs out meanwhile: what would follow isn't for the next user.
 */
export function abrirRota<R extends NomeDaRota>(rota: R, ...argumentos: Argumentos<R>): Promise<unknown> {
  // Phones accept a second tap on the button while the screen is still opening.
  if (estaNaFrente(rota, ...argumentos)) return new Promise(() => undefined);
  return abrirPorCima(rota, ...argumentos);
}

/** Like `abrirRota`, but opens the screen even if the same one is in front. */
export function abrirPorCima<R extends NomeDaRota>(
  rota: R,
  ...[argumentos]: Argumentos<R>
): Promise<unknown> {
  if (!navegador.isReady()) return Promise.resolve();
  navegador.dispatch(StackActions.push(rota, argumentos));
  let aberta = chaveDaFrente();
  return new Promise((fechada) => {
    const parar = navegador.addListener('state', () => {
      const substituta = substitutas.get(aberta);
      substitutas.delete(aberta);
      aberta = substituta ?? aberta;
      if (navegador.getRootState()?.routes.some(({ key }) => key === aberta)) return;
      parar();
      fechada(resultados.get(aberta));
      resultados.delete(aberta);
    });
  });
}

/** Opens a screen, unless it is in front already, with whatever arguments. */
export function abrirRotaSeNaoAtual<R extends NomeDaRota>(rota: R, ...argumentos: Argumentos<R>): void {
  if (navegador.isReady() && navegador.getCurrentRoute()?.name !== rota) void abrirRota(rota, ...argumentos);
}

/** Replaces the front screen. Whoever opened that one now gets the result of this one. */
export function substituirRota<R extends NomeDaRota>(rota: R, ...[argumentos]: Argumentos<R>): void {
  if (!navegador.isReady()) return;
  const anterior = chaveDaFrente();
  navegador.dispatch(StackActions.replace(rota, argumentos));
  substitutas.set(anterior, chaveDaFrente());
}

/** Closes all screens and opens this one: there is nothing to go back to. */
export function trocarPilha<R extends NomeDaRota>(rota: R, ...[argumentos]: Argumentos<R>): void {
  if (!navegador.isReady()) return;
  navegador.reset({ index: 0, routes: [argumentos ? { name: rota, params: argumentos } : { name: rota }] });
}

/** Closes the front screen, and gives the result to its `abrirRota`. */
export function voltar(resultado?: unknown): void {
  if (!navegador.isReady() || !navegador.canGoBack()) return;
  if (resultado !== undefined) resultados.set(chaveDaFrente(), resultado);
  navegador.goBack();
}
