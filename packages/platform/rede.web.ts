import type { Rede, TipoDeRede } from './rede.tipos';

/** The browser's information on the connection. Only some browsers have it. */
interface Conexao extends EventTarget {
  readonly type?: string;
}

const conexao = (): Conexao | undefined => (navigator as { readonly connection?: Conexao }).connection;

/** The browser's online flag decides. A connection of unknown kind counts as a cable. */
function tipoAtual(): TipoDeRede {
  if (!navigator.onLine) return 'nenhuma';
  const tipo = conexao()?.type;
  return tipo === 'cellular' ? 'movel' : tipo === 'wifi' ? 'wifi' : 'ethernet';
}

export const rede: Rede = {
  cabecalhos: {},

  async tipo() {
    return tipoAtual();
  },

  ouvir(ouvinte) {
    let atual = tipoAtual();
    const conferir = () => {
      const anterior = atual;
      atual = tipoAtual();
      if (anterior !== atual) ouvinte(atual);
    };
    const fim = new AbortController();
    const { signal } = fim;
    window.addEventListener('online', conferir, { signal });
    window.addEventListener('offline', conferir, { signal });
    conexao()?.addEventListener('change', conferir, { signal });
    return () => fim.abort();
  },
};
