/*
 * Shows a picture by its address, lets people turn it by quarters and hands the turned bytes to
 * the caller if they agree to save. The page keeps the untouched bytes, the turned bytes on
 * display and, in a ref, the newest turn with its promise. Turning updates the ref at once and the
 * display when the bytes are ready. Leaving reads the ref, so a turn still in progress counts too.
 */
import { useRef, useState } from 'react';
import { iguais } from '#/base/igualdade';
import { translate } from '#/core/i18n/traducoes';
import { ImagemDeBytes } from '#/ui/avatares/ImagemDeBytes';
import { VisualizadorDeImagem } from '#/ui/avatares/VisualizadorDeImagem';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import type { OpcaoDeMenu } from '#/ui/dialogos/exibirOpcoes';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { AppPalette } from '#/ui/paleta';
import { useAoVoltar, useFechar } from '#/ui/sobreposicoes/contexto';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { rotacionarImagem } from './ImagemService';
import { PaginaDeImagem } from './PaginaDeImagem';

interface RotacionarImagemPageProps {
  readonly url: string;
  /** Called with the turned picture when people save it. */
  readonly aoConfirmar: (imagem: Uint8Array) => void;
  readonly opcoes?: readonly OpcaoDeMenu[];
}

/** Opens a stored picture over the whole screen, so that people can turn it upright. */
export const abrirRotacaoDeImagem = (props: RotacionarImagemPageProps): Promise<undefined> =>
  mostrar(<RotacionarImagemPage {...props} />, { tipo: 'tela', rotulo: translate('comprovante') });

function RotacionarImagemPage({ url, aoConfirmar, opcoes = [] }: RotacionarImagemPageProps) {
  const fechar = useFechar();
  // The bytes as `ImagemDeBytes` last gave them. Until they come, the turn buttons are disabled
  // and `girar` does nothing.
  const [original, definirOriginal] = useState<Uint8Array>();
  const [girada, definirGirada] = useState<Uint8Array>();
  // A ref, not state, because quick taps and `sair` must read the newest turn without waiting for
  // a render. `quartos` stays from 0 to 3 and counts turns to the right.
  const giro = useRef<{ readonly quartos: number; readonly imagem?: Promise<Uint8Array> }>({ quartos: 0 });

  const girar = async (passo: 1 | -1) => {
    if (!original) return;
    // Adding 4 keeps the remainder from going negative: a left turn from 0 gives (0 - 1 + 4) % 4 =
    // 3.
    const quartos = (giro.current.quartos + passo + 4) % 4;
    // Always turn the original: each turn of a turned picture would lose some quality.
    const imagem = quartos === 0 ? Promise.resolve(original) : rotacionarImagem(quartos, original);
    const antes = giro.current;
    const este = { quartos, imagem };
    // Set before the wait, so that a second quick tap builds on this one and asks for 2 quarters,
    // not for 1 again.
    giro.current = este;
    try {
      const pronta = await imagem;
      // Turns may finish out of order, and only the newest may change the display.
      if (giro.current === este) definirGirada(pronta);
    } catch {
      if (giro.current === este) giro.current = antes;
      exibirSnackBarFalha(translate('aparelho_sem_espaco'));
    }
  };
  const sair = async () => {
    const { quartos, imagem } = giro.current;
    // Four turns the same way also end at 0, so there is nothing to save or to ask.
    if (quartos === 0) return fechar();
    const salva = await mostrarDialogoDescricao({ descricao: translate('confirmacao_salvar_imagem') });
    // An undefined answer keeps the page open, while a no goes on to close it without saving.
    if (salva === undefined) return;
    fechar();
    // `girar` tells people about failures.
    if (salva) await imagem?.then(aoConfirmar, () => undefined);
  };
  useAoVoltar(() => {
    void sair();
    return true;
  });

  const botao = (nome: 'rotate-left' | 'rotate-right', passo: 1 | -1, rotulo: string) => (
    <BotaoDeIcone
      icon={icone(nome)}
      iconColor={AppPalette.branco}
      disabled={!original}
      accessibilityLabel={rotulo}
      onPress={() => girar(passo)}
    />
  );
  return (
    <PaginaDeImagem
      aoVoltar={sair}
      opcoes={opcoes.map((opcao) => ({
        ...opcao,
        // Closes the page directly instead of through `sair`, so the option runs without the
        // question about saving.
        acao: () => {
          fechar();
          return opcao.acao();
        },
      }))}
      acoes={
        <>
          {botao('rotate-left', -1, translate('girar_para_a_esquerda'))}
          {botao('rotate-right', 1, translate('girar_para_a_direita'))}
        </>
      }
    >
      {(espaco) => (
        <ImagemDeBytes
          url={url}
          esconderErro
          aoMostrar={(imagem) => {
            // The same picture comes first from the device and then from the network. The
            // second must not undo the turn.
            if (iguais(imagem, original)) return;
            // Replacing the ref also makes a turn in progress fail its check against `este`, so it
            // can't cover the new picture.
            giro.current = { quartos: 0 };
            definirOriginal(imagem);
            definirGirada(undefined);
          }}
          desenhar={(imagem) => <VisualizadorDeImagem imagem={girada ?? imagem} {...espaco} />}
        />
      )}
    </PaginaDeImagem>
  );
}
