import { faltouEspaco } from '#/base/falhas';
import { translate } from '#/core/i18n/traducoes';
import type { ArquivoDeImagem } from '#/models/despesas';
import type { PermissaoTipo } from '#/platform/permissoes.tipos';
import { exibirOpcoes } from '#/ui/dialogos/exibirOpcoes';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';
import { capturarDaCamera, capturarDaGaleria } from './ImagemService';

interface OpcoesDaEscolha {
  readonly usarCameraFrontal: boolean;
  /** Adds the option to see the present picture. */
  readonly aoVer?: (() => void) | undefined;
  /** Adds the option to remove the present picture. */
  readonly aoRemover?: (() => void) | undefined;
}

/**
 * Lets people take a photo or pick a picture. The sheet with the options closes before the camera opens, so the picture
 * comes back even if something else is closed meanwhile.
 */
export const escolherImagem = ({
  usarCameraFrontal,
  aoVer,
  aoRemover,
}: OpcoesDaEscolha): Promise<ArquivoDeImagem | undefined> =>
  exibirOpcoes<ArquivoDeImagem>(
    [
      ...(aoVer
        ? [{ rotulo: translate('comprovante_inserido'), icone: 'visibility', acao: aoVer } as const]
        : []),
      {
        rotulo: translate('galeria'),
        icone: 'collections',
        acao: () => ouExplicar(capturarDaGaleria),
      },
      {
        rotulo: translate('camera'),
        icone: 'camera-alt',
        // `capturarDaCamera` asks for the permission itself, where it needs one.
        acao: () => ouExplicar(() => capturarDaCamera(usarCameraFrontal), 'camera'),
      },
      ...(aoRemover
        ? [{ rotulo: translate('remover_foto'), icone: 'delete-outline', acao: aoRemover } as const]
        : []),
    ],
    translate('escolher_foto'),
  );

async function ouExplicar(
  capturar: () => Promise<ArquivoDeImagem | undefined>,
  /** What the app must be allowed to use for it. The gallery needs no permission. */
  permissao?: PermissaoTipo,
): Promise<ArquivoDeImagem | undefined> {
  try {
    const imagem = await capturar();
    // Full phones and galleries in the cloud may give a file with nothing in it.
    if (imagem?.imagem.length !== 0) return imagem;
    exibirSnackBarFalha(translate('erro_carregar_imagem'));
  } catch (erro) {
    if (permissao && !faltouEspaco(erro)) void exibirDialogoPermissao([permissao]);
    else exibirSnackBarFalha(translate(faltouEspaco(erro) ? 'aparelho_sem_espaco' : 'erro_carregar_imagem'));
  }
  return undefined;
}
