/*
 * Shows a picture over the whole screen, from its bytes or from its address. With bytes, the bar
 * also offers to share them: they are written to a temporary file, and that file's address goes to
 * the platform's sharing. With an address, `ImagemDeBytes` gets the picture and there is no share
 * button, since the page itself never holds the bytes.
 */
import { type ReactNode, useState } from 'react';
import { DataHora } from '#/base/DataHora';
import { translate } from '#/core/i18n/traducoes';
import { temporarios } from '#/platform/arquivos';
import { compartilhamento } from '#/platform/compartilhamento';
import { relatarFalha } from '#/platform/relatarFalha';
import { ImagemDeBytes } from '#/ui/avatares/ImagemDeBytes';
import { VisualizadorDeImagem } from '#/ui/avatares/VisualizadorDeImagem';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import type { OpcaoDeMenu } from '#/ui/dialogos/exibirOpcoes';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { AppPalette } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { PaginaDeImagem } from './PaginaDeImagem';

interface VisualizadorDeImagemPageProps {
  /** The picture's bytes, or its address. */
  readonly imagem: Uint8Array | string;
  readonly opcoes?: readonly OpcaoDeMenu[];
  /** More buttons for the bar, white on black. */
  readonly acoes?: ReactNode;
}

/**
 * Opens a picture over the whole screen. The result has a method to close it:
 *
 *   const visualizador = abrirVisualizadorDeImagem({ imagem, opcoes: [{ rotulo, acao: () => visualizador.fechar() }] });
 */
export const abrirVisualizadorDeImagem = (props: VisualizadorDeImagemPageProps) =>
  mostrar(<VisualizadorDeImagemPage {...props} />, { tipo: 'tela', rotulo: translate('comprovante') });

function VisualizadorDeImagemPage({ imagem, opcoes = [], acoes }: VisualizadorDeImagemPageProps) {
  const fechar = useFechar();
  // Disables the share button while sharing runs, so that a second tap can't start it twice.
  const [compartilhando, definirCompartilhando] = useState(false);
  const compartilhar = async (bytes: Uint8Array) => {
    definirCompartilhando(true);
    // `compartilharImagem` catches a failed write or share itself, so the next line still runs and
    // people can try again.
    await compartilharImagem(bytes);
    definirCompartilhando(false);
  };
  return (
    <PaginaDeImagem
      aoVoltar={fechar}
      opcoes={opcoes}
      acoes={
        <>
          {typeof imagem !== 'string' && (
            <BotaoDeIcone
              icon={icone('share')}
              iconColor={AppPalette.branco}
              disabled={compartilhando}
              accessibilityLabel={translate('compartilhar')}
              onPress={() => compartilhar(imagem)}
            />
          )}
          {acoes}
        </>
      }
    >
      {(espaco) =>
        typeof imagem === 'string' ? (
          <ImagemDeBytes url={imagem} {...espaco} />
        ) : (
          <VisualizadorDeImagem imagem={imagem} {...espaco} />
        )
      }
    </PaginaDeImagem>
  );
}

/**
 * Must write the file before it asks for the address and shares it. A failure in any of these
 * steps is both reported and shown to people.
 */
async function compartilharImagem(bytes: Uint8Array): Promise<void> {
  // Colons become hyphens, so 10:20:30 turns into 10-20-30, because some file systems don't allow
  // colons in names. The time also keeps pictures shared at different moments apart.
  const nome = `${DataHora.agora().toJSON().replaceAll(':', '-')}.jpeg`;
  try {
    await temporarios.gravar(nome, bytes);
    await compartilhamento.compartilhar({ uri: await temporarios.uri(nome), nome, tipo: 'image/jpeg' });
  } catch (erro) {
    relatarFalha(erro);
    exibirSnackBarFalha(translate('falha_inesperada'));
  }
}
