import { chaveDoPonto, type PontoGps } from '#/models/quilometragem';
import { distanciaEmMetros } from '#/platform/distanciaEmMetros';

/** Metres per second. A slower car counts as standing, a faster one as an error of the position. */
const MAIS_LENTO = 0.8;
const MAIS_RAPIDO = 83.33;

/** Adds up the length of a drive. Points that a car can't have reached are left out. */
export class Hodometro {
  quilometros = 0;
  #ultimo: PontoGps | undefined;
  readonly #contados = new Set<string>();

  constructor(pontos: readonly PontoGps[] = []) {
    for (const ponto of pontos) this.passarPor(ponto);
  }

  passarPor(ponto: PontoGps): void {
    const chave = chaveDoPonto(ponto);
    if (this.#ultimo) {
      if (!velocidadeValida(ponto) || this.#contados.has(chave)) return;
      this.quilometros += distanciaEmMetros(this.#ultimo, ponto) / 1000;
    }
    this.#contados.add(chave);
    this.#ultimo = ponto;
  }
}

const velocidadeValida = ({ velocidade = 0 }: PontoGps): boolean =>
  velocidade > MAIS_LENTO && velocidade < MAIS_RAPIDO;
