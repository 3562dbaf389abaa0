const BANCO = 'aba-unica';
/** Milliseconds to wait for another tab's answer: a sleeping tab gives none. */
const PACIENCIA = 1000;

let resposta: Promise<boolean> | undefined;
/** The open database. It must stay referenced, or the browser closes it. */
let aberto: IDBDatabase | undefined;

/**
 * Whether no other tab has the app open. The first tab to ask stays the only one until it closes or crashes.
 *
 * It replaces the browser's locks on pages that get none. The tab keeps a database open; as long as it does, no other
 * tab can give the database a new version.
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
      // If the version isn't new, another tab was faster.
      if (nova && !desistiu) aberto = pedido.result;
      else pedido.result.close();
      // The other tab may be closed later, so the next caller tries again.
      if (!aberto) resposta = undefined;
      resolver(aberto !== undefined);
    };
    pedido.onerror = () => {
      resposta = undefined;
      rejeitar(pedido.error);
    };
  });
}
