import { createNavigationContainerRef, StackActions } from '@react-navigation/native';
import { iguais } from '#/base/igualdade';

/** One flight of a travel order. */
export interface VooDaRota {
  readonly idPedido: number;
  readonly idSegmento: number;
}

/** All screens that have a name, and the arguments of each: `app/rotas.tsx` lists them. */
// biome-ignore lint/suspicious/noEmptyInterface: it is filled where the screens are known.
export interface TelasDoApp {}
export type Rotas = { [R in keyof TelasDoApp]: TelasDoApp[R] };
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
