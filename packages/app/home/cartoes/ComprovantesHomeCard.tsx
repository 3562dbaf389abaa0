/*
 * Shows a receipt with its time, or in red with the reason why its last synchronisation failed. A
 * tap opens the photo with a menu, from which people delete the receipt, try again, or register
 * the expense themselves. Deletion goes through the home's events, while registering works on the
 * repository directly. Swiping or other ways of deleting in ItemExcluivel and the menu share one
 * confirmation.
 */
import { useHomeEventos } from '#/app/home/contexto';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { abrirImportacaoDeComprovante } from '#/features/despesas/comprovantes/abrirImportacaoDeComprovante';
import { useTipoDosComprovantes } from '#/features/despesas/comprovantes/useTipoDosComprovantes';
import {
  DespesaComprovanteRepository,
  numeroDe,
} from '#/features/despesas/dados/DespesaComprovanteRepository';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import type { Comprovante } from '#/models/despesas';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import type { OpcaoDeMenu } from '#/ui/dialogos/exibirOpcoes';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { capitalizar, formatarHora } from '#/ui/formatadores';
import { abrirVisualizadorDeImagem } from '#/ui/fotos/abrirVisualizadorDeImagem';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette } from '#/ui/paleta';
import { ItemExcluivel } from './ItemExcluivel';

const { laranja, vermelhoPalido } = AppPalette.material;

/** The card of a photographed receipt that isn't an expense yet. */
export function ComprovantesHomeCard({ evento, objeto: comprovante }: CartaoProps<Comprovante>) {
  const eventos = useHomeEventos();
  const comprovantes = useDoEscopo(DespesaComprovanteRepository);
  const escolherTipo = useTipoDosComprovantes();
  const { nome, dataCriacao, file, motivoFalhaUltimaSincronizacao: motivo } = comprovante;

  // Tells whether people agreed, so that callers know if the receipt is going away. The removal
  // itself is left to the home's bloc.
  const excluir = async () => {
    const sim = await mostrarDialogoDescricao({
      titulo: translate('confirmacao_exclusao_comprovante'),
      descricao: translate('aviso_confirmacao_exclusao_comprovante'),
      sim: translate('excluir_comprovante'),
      nao: translate('cancelar'),
      perigosa: true,
    });
    if (sim) eventos.enviar({ caso: 'ExcluirDaLinhaDoTempoEvent', evento });
    return sim;
  };
  /** Opens the form for an expense that replaces the receipt. The receipt isn't sent meanwhile. */
  const registrar = async () => {
    const numero = numeroDe(comprovante);
    // Must come before the form opens, or the receipt could be sent while people fill it in. Only
    // a completed form removes the receipt; if people leave the form, soltar lets it be sent
    // again.
    const soltar = comprovantes.segurar(numero);
    await abrirFormularioDeDespesa({ comprovante, aoConcluir: () => void comprovantes.remover(numero) });
    soltar();
  };
  const abrir = () => {
    // Without a file there is no photo to show, so a tap does nothing.
    if (!file) return;
    // Uses visualizador before its declaration, which works because the inner function runs only
    // when people choose an option, after the viewer has opened.
    const fecharE = (acao: () => Promise<void>) => () => {
      visualizador.fechar();
      void acao();
    };
    const aposFalha: readonly OpcaoDeMenu[] = [
      {
        rotulo: translate('tentar_novamente'),
        icone: 'refresh',
        acao: fecharE(async () => {
          // If no type is chosen, nothing is imported and the receipt stays as it is.
          if (await escolherTipo()) await abrirImportacaoDeComprovante(comprovante);
        }),
      },
      { rotulo: translate('registrar_despesa'), icone: 'edit', acao: fecharE(registrar) },
    ];
    // With a failure the menu has three options, otherwise only the deletion.
    const visualizador = abrirVisualizadorDeImagem({
      imagem: file.imagem,
      opcoes: [
        ...(motivo ? aposFalha : []),
        {
          rotulo: translate('excluir_comprovante'),
          icone: 'delete-outline',
          perigosa: true,
          // The viewer stays open if people decline, as the receipt is still there.
          acao: async () => {
            if (await excluir()) visualizador.fechar();
          },
        },
      ],
    });
  };
  return (
    <ItemExcluivel evento={evento} nome={capitalizar(nome)} rotulo="excluir_comprovante" aoExcluir={excluir}>
      <CardArredondado
        inicio={
          <IconeTipoItem
            tipo="Despesa_Comprovante_Foto"
            cor={laranja}
            tamanho={24}
            corDoFundo={AppPalette.fundoClaro}
          />
        }
        titulo={capitalizar(nome)}
        subtitulo={motivo ?? formatarHora(dataCriacao)}
        cor={motivo && vermelhoPalido}
        aoTocar={abrir}
      />
    </ItemExcluivel>
  );
}
