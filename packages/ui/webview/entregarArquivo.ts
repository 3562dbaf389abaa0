/*
 * Takes a download from its progress message to the sharing dialog, and turns a failure at any
 * step into a report and a message.
 */
import { faltouEspaco } from '#/base/falhas';
import { translate } from '#/core/i18n/traducoes';
import { temporarios } from '#/platform/arquivos';
import { compartilhamento } from '#/platform/compartilhamento';
import type { ArquivoParaCompartilhar } from '#/platform/compartilhamento.tipos';
import { relatarFalha } from '#/platform/relatarFalha';
import { exibirSnackBarFalha, exibirSnackBarProgresso, retirarSnackBar } from '#/ui/mensagens/mensagens';

/** Waits for a file from a web page, lets people choose what to do with it, and deletes it. */
export async function entregarArquivo(download: Promise<ArquivoParaCompartilhar | undefined>): Promise<void> {
  const baixando = translate('baixando_arquivo');
  exibirSnackBarProgresso(baixando);
  try {
    const arquivo = await download;
    if (!arquivo) return;
    retirarSnackBar(baixando);
    // Deletes the file even if sharing fails; that error still reaches the `catch` below.
    await compartilhamento.compartilhar(arquivo).finally(() => temporarios.apagar(arquivo.nome));
  } catch (erro) {
    relatarFalha(erro);
    // A full device gets its own message, since people can do something about it.
    exibirSnackBarFalha(translate(faltouEspaco(erro) ? 'aparelho_sem_espaco' : 'erro_baixar_arquivo'));
  }
}
