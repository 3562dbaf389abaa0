/*
 * Opens the app's dialogs, sheets, pickers and picture pages from a set of sample buttons, and
 * shows below them two parts that need no opening. A table pairs each label with a function, and
 * the component hands that table to the buttons. Most questions pass through one helper that waits
 * for the answer and shows it in a snack bar, so what a dialog resolves to can be read on the
 * screen. Nothing here stores an answer.
 */
import { StyleSheet, Text } from 'react-native';
import { contemTexto } from '#/base/contemTexto';
import { DataHora } from '#/base/DataHora';
import { textoParaLog } from '#/base/textoParaLog';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { Cartao } from '#/ui/componentes/Cartao';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { escolherPesquisando } from '#/ui/dialogos/escolherPesquisando';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { exibirEscolha } from '#/ui/dialogos/exibirEscolha';
import { exibirModal } from '#/ui/dialogos/exibirModal';
import { exibirOpcoes } from '#/ui/dialogos/exibirOpcoes';
import { HeaderModalBottomSheetAndDialog } from '#/ui/dialogos/HeaderModalBottomSheetAndDialog';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { exibirAvisoDeAppDesatualizado } from '#/ui/dialogos/VerificarAtualizacaoModal';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { abrirVisualizadorDeImagem } from '#/ui/fotos/abrirVisualizadorDeImagem';
import { escolherImagem } from '#/ui/fotos/escolherImagem';
import { capturarDaGaleria } from '#/ui/fotos/ImagemService';
import { exibirSnackBar } from '#/ui/mensagens/mensagens';
import { usePaleta } from '#/ui/paleta';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { BotoesDeAmostra } from './BotoesDeAmostra';

/**
 * Takes the promise of a dialog that is already open. The answer may be of any type, so it becomes
 * text before it is shown. If the promise rejects, no snack bar appears and the rejection goes on
 * to the caller.
 */
const responder = async (pergunta: Promise<unknown>) =>
  exibirSnackBar(`Resposta: ${textoParaLog(await pergunta)}`);

/**
 * The ids have one to three digits and the last name is very long, which covers both the padding
 * of the number and the wrapping of a row.
 */
const BANCOS = [
  { id: 1, nome: 'Banco do Brasil' },
  { id: 341, nome: 'Itaú Unibanco' },
  { id: 748, nome: 'Banco Cooperativo Sicredi de Crédito, Financiamento e Investimento do Sul' },
];

/**
 * The keys are the labels and the values are functions, so no dialog opens while this module
 * loads. The functions may use `Texto`, which is declared further down, because they run only
 * after the whole module has been evaluated.
 */
const DIALOGOS = {
  Pergunta: () =>
    responder(
      mostrarDialogoDescricao({
        titulo: 'Excluir despesa?',
        descricao: 'O comprovante do jantar de 12 de março também será excluído.',
      }),
    ),
  'Pergunta perigosa': () =>
    responder(
      mostrarDialogoDescricao({
        titulo: 'Cancelar este plano?',
        descricao: 'Ele sai da sua lista, e isso não pode ser desfeito.',
        sim: 'Cancelar plano',
        nao: 'Voltar',
        perigosa: true,
      }),
    ),
  // Without options, in contrast to the next entry, which switches the interval off.
  Período: () => responder(exibirModal()),
  // The current time is read at each call, so the last day allowed doesn't grow old while the page
  // stays open.
  Dia: () => responder(exibirModal({ intervalo: false, ultimaData: DataHora.agora() })),
  'App desatualizado': exibirAvisoDeAppDesatualizado,
  Permissão: () => responder(exibirDialogoPermissao(['localizacao'], { podeContinuar: true })),
  // Goes without `responder`, so closing this sheet shows no answer.
  Folha: () =>
    exibirBottomSheetGlobal(<Texto texto="Almoço com o cliente" />, {
      titulo: 'Em qual plano entra esta despesa?',
    }),
  // Each option carries its own action, so the message comes from the chosen option and not from a
  // returned answer.
  Opções: () =>
    exibirOpcoes([
      { rotulo: 'Compartilhar', icone: 'share', acao: () => exibirSnackBar('Compartilhado') },
      {
        rotulo: 'Excluir comprovante',
        icone: 'delete-outline',
        perigosa: true,
        acao: () => exibirSnackBar('Excluído'),
      },
    ]),
  // `escolhida` refers to `valor`, not to a position: 2 marks "Reembolso".
  Escolha: () =>
    responder(
      exibirEscolha({
        titulo: 'Forma de pagamento',
        opcoes: [
          { valor: 1, rotulo: 'Cartão corporativo', detalhe: 'Final 4021' },
          { valor: 2, rotulo: 'Reembolso' },
        ],
        escolhida: 2,
      }),
    ),
  Pesquisa: () =>
    responder(
      escolherPesquisando({
        titulo: 'Banco',
        lugares: [async (texto) => BANCOS.filter(({ nome }) => contemTexto(nome, texto))],
        // `atual` is compared by this key, so 341 stands for "Itaú Unibanco".
        chave: ({ id }) => id,
        textoDe: ({ nome }) => nome,
        // Fills the id up to three digits: 1 becomes "001", while 341 stays as it is.
        detalheDe: ({ id }) => String(id).padStart(3, '0'),
        atual: 341,
      }),
    ),
  Foto: async () => {
    // May yield nothing, in which case the message is "Nenhuma foto".
    const foto = await escolherImagem({ usarCameraFrontal: true, aoRemover: () => undefined });
    exibirSnackBar(foto?.name ?? 'Nenhuma foto');
  },
  'Foto inteira': async () => {
    const imagem = await capturarDaGaleria();
    // Without a picture there is nothing to open, so this ends without a message.
    if (!imagem) return;
    // The option's action uses `pagina` although the constant is still being assigned here. That
    // works because the action runs on a later tap; calling it during the opening itself would
    // throw.
    const pagina = abrirVisualizadorDeImagem({
      imagem: imagem.imagem,
      opcoes: [{ rotulo: 'Excluir comprovante', icone: 'delete-outline', acao: () => pagina.fechar() }],
    });
  },
  'Com escala': () =>
    mostrar(
      <Cartao>
        <Texto texto="Resumo do plano 4821" />
      </Cartao>,
      { tipo: 'dialogo', comEscala: true },
    ),
};

export function AmostraDeDialogos() {
  const { primaria } = usePaleta();
  return (
    <>
      <BotoesDeAmostra acoes={DIALOGOS} />
      <Cartao>
        <HeaderModalBottomSheetAndDialog
          cor={primaria}
          meio={<Text style={estilos.barra}>REEMBOLSO</Text>}
          titulo="Barra de folhas e diálogos"
        />
      </Cartao>
      <ConteudoComImagem
        imagem="plano_despesas_vazio"
        titulo="Nenhuma despesa neste plano"
        subtitulo="Fotografe um comprovante para começar."
        rodape={<Botao mode="contained">{translate('tentar_novamente')}</Botao>}
      />
    </>
  );
}

/**
 * Adds the padding that the bare text needs inside a sheet or a card.
 */
const Texto = ({ texto }: { readonly texto: string }) => <Text style={estilos.texto}>{texto}</Text>;

/**
 * In `barra` the spread of `fonte(700)` comes after the text style, so its properties win where
 * both set the same one.
 */
const estilos = StyleSheet.create({
  texto: { ...estilosDeTexto.bodyLarge, padding: 16 },
  barra: { ...estilosDeTexto.titleLarge, ...fonte(700), color: 'white', textAlign: 'center' },
});
