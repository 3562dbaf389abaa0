const BANCO = 'aba-unica';
/** A tab that sleeps doesn't even say that it is there. */
const PACIENCIA = 1000;

let resposta: Promise<boolean> | undefined;
/** What the browser closes when nothing holds it. */
let aberto: IDBDatabase | undefined;

/**
 * Whether this is the only tab that has the app open; from then on it stays the only one. For pages that the
 * browser gives no locks. What stands in for them is a database that stays open: nobody else can give it a new
 * version until the tab closes or crashes.
 */
export function serAbaUnica(): Promise<boolean> {
  resposta ??= abrirComNovaVersao();
  return resposta;
}

async function abrirComNovaVersao(): Promise<boolean> {
  const bancos = await indexedDB.databases();
  const versao = bancos.find(({ name }) => name === BANCO)?.version ?? 0;
  return new Promise((resolver, rejeitar) => {
    const pedido = indexedDB.open(BANCO, versao + 1);
    let nova = false;
    let desistiu = false;
    const desistir = () => {
      desistiu = true;
      resolver(false);
    };
    const espera = setTimeout(desistir, PACIENCIA);
    pedido.onblocked = desistir;
    pedido.onupgradeneeded = () => {
      nova = true;
    };
    pedido.onsuccess = () => {
      clearTimeout(espera);
      // Without a new version, another tab was faster.
      if (nova && !desistiu) aberto = pedido.result;
      else pedido.result.close();
      // The other tab may be gone: whoever asks next gets a new answer.
      if (!aberto) resposta = undefined;
      resolver(aberto !== undefined);
    };
    pedido.onerror = () => {
      resposta = undefined;
      rejeitar(pedido.error);
    };
  });
}
