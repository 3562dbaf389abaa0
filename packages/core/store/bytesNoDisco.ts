import { Modelo } from '#/base/modelo';
import type { Trecho } from './Conteudo';

/** Shorter byte fields are read with their record. */
export const LONGOS = 1 << 16;

const LUGARES = new WeakMap<Uint8Array, Trecho>();

/** An empty array in place of bytes that stay on the disk. It remembers their position. */
export function deixadosEm(lugar: Trecho): Uint8Array {
  const nenhum = new Uint8Array();
  LUGARES.set(nenhum, lugar);
  return nenhum;
}

/**
 * Lets a record read its long byte fields, such as photos, only when somebody uses them, so that they need no memory.
 * `lido` is the same record as it was read without them; it knows their positions.
 */
export function lerQuandoOlhados(registro: unknown, lido: unknown, ler: (lugar: Trecho) => Uint8Array): void {
  if (Array.isArray(registro) && Array.isArray(lido)) {
    registro.forEach((item, i) => void lerQuandoOlhados(item, lido[i], ler));
  }
  if (!(registro instanceof Modelo && lido instanceof Modelo)) return;
  for (const { nome } of lido.definicao.campos) {
    const valor = Object.getOwnPropertyDescriptor(registro, nome)?.value;
    const valorLido = Object.getOwnPropertyDescriptor(lido, nome)?.value;
    const lugar = LUGARES.get(valorLido);
    if (lugar)
      Object.defineProperty(
        registro,
        nome,
        olhado(valor, () => ler(lugar)),
      );
    else lerQuandoOlhados(valor, valorLido, ler);
  }
}

/**
 * A property that reads the bytes when it is used. As long as somebody still has them, it gives the same array again.
 */
function olhado(antes: Uint8Array | undefined, ler: () => Uint8Array): PropertyDescriptor {
  let vistos = antes?.length ? new WeakRef(antes) : undefined;
  return {
    get() {
      const bytes = vistos?.deref() ?? ler();
      vistos = new WeakRef(bytes);
      return bytes;
    },
    enumerable: true,
    configurable: true,
  };
}
