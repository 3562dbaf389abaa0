/*
 * Handles the one button for the receipt, which does different things depending on whether there
 * is a receipt yet. Without one, a tap goes straight to choosing a picture; with one, it opens the
 * picture, where people can turn, replace or remove it. Each way ends in an event for `enviar`, so
 * the upload and its progress are left to the receiver, and the new receipt only shows once it
 * arrives in `acerto`.
 */
import { translate } from '#/core/i18n/traducoes';
import type { Acerto } from '#/models/pagamentos';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { abrirRotacaoDeImagem } from '#/ui/fotos/abrirRotacaoDeImagem';
import { escolherImagem } from '#/ui/fotos/escolherImagem';
import { urlImagemComprovante } from '#/ui/fotos/ImagemService';
import { AppPalette, usePaleta } from '#/ui/paleta';
import type { PagamentosBloc } from './PagamentosBloc';

interface ComprovanteDoAcertoProps {
  readonly idPlano: number;
  /** What the receipt belongs to, for screen readers. */
  readonly de: string;
  readonly acerto: Acerto;
  readonly enviar: PagamentosBloc['enviar'];
}

/** The receipt of a payment or a repayment. People can add, see, turn, replace and remove it. */
export function ComprovanteDoAcerto({ idPlano, de, acerto, enviar }: ComprovanteDoAcertoProps) {
  const { primaria } = usePaleta();
  const { comprovante } = acerto;
  // Adding, replacing and turning all end here, so a turned picture is sent as a new receipt.
  const inserir = (imagem: Uint8Array) =>
    enviar({ caso: 'InserirComprovanteEvent', idPlano, acerto, imagem });
  // If people leave without a picture, nothing is sent and the old receipt stays.
  const escolher = async () => {
    const foto = await escolherImagem({ usarCameraFrontal: false });
    if (foto) inserir(foto.imagem);
  };
  // Only removing asks first, since it leaves the payment without a receipt.
  const remover = async () => {
    const descricao = translate('confirmacao_remover_comprovante');
    if (await mostrarDialogoDescricao({ descricao, perigosa: true })) {
      enviar({ caso: 'RemoverComprovanteEvent', idPlano, acerto });
    }
  };
  const ver = (id: number) =>
    abrirRotacaoDeImagem({
      url: urlImagemComprovante(id),
      aoConfirmar: inserir,
      opcoes: [
        { rotulo: translate('trocar_comprovante'), icone: 'photo-camera', acao: escolher },
        { rotulo: translate('remover_comprovante'), icone: 'delete-outline', perigosa: true, acao: remover },
      ],
    });
  return (
    <BotaoDeIcone
      icon={icone(comprovante ? 'receipt-long' : 'attach-file')}
      iconColor={comprovante ? primaria : AppPalette.textoCinza}
      accessibilityLabel={`${translate(comprovante ? 'comprovante_inserido' : 'inserir_comprovante')}: ${de}`}
      onPress={() => (comprovante ? ver(comprovante.id) : escolher())}
    />
  );
}
