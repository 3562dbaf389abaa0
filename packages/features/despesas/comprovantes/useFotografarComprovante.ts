import { escolherImagem } from '#/ui/fotos/escolherImagem';
import { abrirImportacaoDeComprovante } from './abrirImportacaoDeComprovante';
import { useTipoDosComprovantes } from './useTipoDosComprovantes';

/** Gives a function that photographs a receipt and makes an expense of it. */
export function useFotografarComprovante(): () => Promise<void> {
  const escolherTipo = useTipoDosComprovantes();
  return async () => {
    if (!(await escolherTipo())) return;
    const imagem = await escolherImagem({ usarCameraFrontal: false });
    if (imagem) await abrirImportacaoDeComprovante(imagem);
  };
}
