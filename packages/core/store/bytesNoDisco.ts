import { Modelo } from '#/base/modelo';
import type { Trecho } from './quadros';

/** Shorter ones are read with their record. */
export const LONGOS = 1 << 16;

const LUGARES = new WeakMap<Uint8Array, Trecho>();

/** Stands in for bytes that stay on the disk. */
export function deixadosEm(lugar: Trecho): Uint8Array {
  const nenhum = new Uint8Array();
  LUGARES.set(nenhum, lugar);
  return nenhum;
}

/**
 * Has this record's long bytes, such as photos, read whenever somebody looks at them, so that they take no memory.
 * Where they lie says `lido`: the same record, read without them.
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

/** As long as somebody holds them, they are the very same. */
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
