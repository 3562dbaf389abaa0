import { chaveDoPonto, type PontoGps } from '#/models/quilometragem';
import { distanciaEmMetros } from '#/platform/distanciaEmMetros';

/** In metres per second: slower is standing still, faster is a jump. */
const MAIS_LENTO = 0.8;
const MAIS_RAPIDO = 83.33;

/** Adds up the way through the points of a trip that count: the first, and all new ones that a car can make. */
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
