import type { AreaDeTransferencia } from './areaDeTransferencia.tipos';
import { naBorda } from './borda';

export const areaDeTransferencia: AreaDeTransferencia = {
  copiar: (texto) =>
    naBorda(() => (navigator.clipboard ? navigator.clipboard.writeText(texto) : copiarSelecao(texto))),
};

/** For pages without TLS, which the browser gives no clipboard (unless they come from this machine). */
function copiarSelecao(texto: string): void {
  const campo = document.createElement('textarea');
  campo.value = texto;
  document.body.append(campo);
  campo.select();
  const copiado = document.execCommand('copy');
  campo.remove();
  if (!copiado) throw new Error('O navegador não copiou o texto');
}
