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

/** Every screen of the app that has a name, with what it is opened with. */
export type Rotas = {
  '/': undefined;
  '/erro': undefined;
  '/home': { readonly abrirPesquisaUniversal?: boolean } | undefined;
  '/login': undefined;
  '/webview': ArgumentosDaWebView;
  /** With what helps people to find the code. Closes with its text. */
  '/qr_code_scan': { readonly dialogo_ajuda: string | undefined };
  /** With a plan that is to be seen first. */
  '/autorizacoes': { readonly idPlano: number } | undefined;
  '/autorizacoes_ajuda': undefined;
  '/planos': undefined;
  /** Closes with true once all have one. */
  '/editar_despesas_sem_forma_de_pagamento': { readonly idPlano: number; readonly titulo: ChaveDeTraducao };
  '/plano': {
    readonly idPlano?: number;
    /** The plan itself, where it is at hand. */
    readonly plano?: Plano;
    readonly abrirEmDespesas?: boolean;
    readonly abrirEmPoliticas?: boolean;
  };
  '/servicos': undefined;
  '/autorizacoes_travel': undefined;
  '/chats': undefined;
  '/chat_new': undefined;
  '/chat': { readonly idConversa: string };
  /** With a plan to begin with at once. */
  '/planosConferencia': { readonly idPlano: number } | undefined;
  '/pagamentos': undefined;
  /** With the place to go to, where it is known. */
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

/** What a screen is opened with, left out where it needs nothing. */
type Argumentos<R extends NomeDaRota> = undefined extends Rotas[R] ? [Rotas[R]?] : [Rotas[R]];

/** The app's one navigator; it stands in the root component. */
export const navegador = createNavigationContainerRef<Rotas>();

/** What the screens that are being closed give back, under their keys. */
const resultados = new Map<string, unknown>();
/** What stands in the place of a screen, under that screen's key. */
const substitutas = new Map<string, string>();

const chaveDaFrente = (): string => navegador.getRootState()?.routes.at(-1)?.key ?? '';

/** Whether people look at this very screen. */
export function estaNaFrente<R extends NomeDaRota>(rota: R, ...[argumentos]: Argumentos<R>): boolean {
  const atual = navegador.isReady() ? navegador.getCurrentRoute() : undefined;
  return atual?.name === rota && iguais(atual.params, argumentos);
}

/**
 * Opens a screen on top of the current one; ends when it is closed, with what it gave to `voltar`. It never
 * ends when its person logs out: what would follow is no longer theirs to do.
 */
export function abrirRota<R extends NomeDaRota>(rota: R, ...argumentos: Argumentos<R>): Promise<unknown> {
  // Phones take a second tap on what opened it while the screen still comes in.
  if (estaNaFrente(rota, ...argumentos)) return new Promise(() => undefined);
  return abrirPorCima(rota, ...argumentos);
}

/** The same, also when people look at just such a screen: it is there a second time then. */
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

/** Opens a screen unless it is already the front one. */
export function abrirRotaSeNaoAtual<R extends NomeDaRota>(rota: R, ...argumentos: Argumentos<R>): void {
  if (navegador.isReady() && navegador.getCurrentRoute()?.name !== rota) void abrirRota(rota, ...argumentos);
}

/** Puts a screen in the place of the front one. Whoever opened that one now waits for this one to be closed. */
export function substituirRota<R extends NomeDaRota>(rota: R, ...[argumentos]: Argumentos<R>): void {
  if (!navegador.isReady()) return;
  const anterior = chaveDaFrente();
  navegador.dispatch(StackActions.replace(rota, argumentos));
  substitutas.set(anterior, chaveDaFrente());
}

/** Makes a screen the only one: nothing lies below it to go back to. */
export function trocarPilha<R extends NomeDaRota>(rota: R, ...[argumentos]: Argumentos<R>): void {
  if (!navegador.isReady()) return;
  navegador.reset({ index: 0, routes: [argumentos ? { name: rota, params: argumentos } : { name: rota }] });
}

/** Closes the front screen and gives its result to who opened it. */
export function voltar(resultado?: unknown): void {
  if (!navegador.isReady() || !navegador.canGoBack()) return;
  if (resultado !== undefined) resultados.set(chaveDaFrente(), resultado);
  navegador.goBack();
}
