/*
 * Draws the page on which an auditor checks one item: receipt on top, amounts and fields below,
 * and two buttons for the decision. The item and the progress of a decision come from the bloc's
 * state, while the typed text lives in the form that the bloc gives out for this item. The amounts
 * listen to that form, so they follow the typing. Buttons only send an event; the outcome comes
 * back through the state.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useEstado } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { quantiaDoItem } from '#/features/planos/cartoes/valorDoItem';
import { Despesa, type ItemDePlano, type ValorConvertido } from '#/models/despesas';
import { Foto } from '#/ui/avatares/Foto';
import { ImagemDeBytes } from '#/ui/avatares/ImagemDeBytes';
import { AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { useAnuncioDoPasso, VoltarUmaEtapa } from '#/ui/dialogos/Etapas';
import { HeaderModalBottomSheetAndDialog } from '#/ui/dialogos/HeaderModalBottomSheetAndDialog';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarData, formatarValorComMoeda } from '#/ui/formatadores';
import { CampoDoFormulario } from '#/ui/formularios/CampoDoFormulario';
import { useCampo } from '#/ui/formularios/useCampo';
import { abrirVisualizadorDeImagem } from '#/ui/fotos/abrirVisualizadorDeImagem';
import { urlImagemComprovante } from '#/ui/fotos/ImagemService';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette } from '#/ui/paleta';
import type { ConferenciaItensBloc, DadosDaConferencia } from './ConferenciaItensBloc';
import { RecusaDaConferencia } from './RecusaDaConferencia';
import { comoConferido, precoUnitario } from './valorConferido';

interface ItemDaConferenciaPageProps {
  readonly bloc: ConferenciaItensBloc;
  /**
   * The item of this page, which stays the same. The bloc's own `idItem` is the present one, and
   * differs while this page is only drawn in advance.
   */
  readonly idItem: number;
  /** The position of the item among those that wait. The first is 1. */
  readonly posicao: number;
}

/** An item with its receipt, the auditor's fields and buttons. */
export function ItemDaConferenciaPage({ bloc, idItem, posicao }: ItemDaConferenciaPageProps) {
  // `decididos` shifts the counter in the heading, so that it doesn't start again when items leave
  // the list. With 2 decided and 3 waiting, the first page shows 3 and 5, not 1 and 3.
  const [{ plano, itens, idItem: atual, decididos, decisao }, enviar] = useEstado(bloc);
  const item = plano?.itemDoPlanoPorId(idItem);
  // The buttons of all items lie in the same place. Nobody accepts an amount that they haven't heard.
  useAnuncioDoPasso(item && `${item.nome}, ${quantiaDoItem(item)}`);
  // This return must stay below the hooks, because React needs the same hooks in the same order on
  // each render. That is why the announcement above copes with a missing item.
  if (!item) return null;
  const formulario = bloc.formularioDe(idItem);
  // Builds the props of one button from the decision in progress. During 'conferir' that button
  // shows progress and the other is disabled. During 'conferirTodos' both are disabled and neither
  // shows progress.
  const decidir = (nova: 'conferir' | 'devolver') => ({
    rotulo: translate(nova),
    emCurso: decisao === nova,
    desabilitada: decisao !== undefined && decisao !== nova,
    // The event carries the decision, but not the item's id or the typed values.
    aoTocar: () => enviar({ caso: 'DecidirEvent', decisao: nova }),
  });
  return (
    <>
      <HeaderModalBottomSheetAndDialog
        inicio={<VoltarUmaEtapa />}
        meio={
          <View style={estilos.titulo}>
            <Text role="heading" numberOfLines={1} style={estilos.nome}>
              {item.nome}
            </Text>
            <Text style={estilos.posicao}>
              {preencherParametros(translate('item_da_conferencia'), [
                String(decididos + posicao),
                String(decididos + itens.length),
              ])}
            </Text>
          </View>
        }
      />
      <AcoesDaTela principal={decidir('conferir')} recusa={decidir('devolver')}>
        {item instanceof Despesa && <Comprovante despesa={item} />}
        <ScrollView
          style={estilos.dados}
          contentContainerStyle={estilos.conteudo}
          keyboardShouldPersistTaps="handled"
          automaticallyAdjustKeyboardInsets
        >
          <View style={estilos.linha}>
            <IconeTipoItem tipo={item.tipo?.categoria ?? ''} tamanho={24} />
            <Text style={estilos.tipo}>
              {[item.tipo?.nome, formatarData(item.data)].filter(Boolean).join(' · ')}
            </Text>
          </View>
          <Valores item={item} formulario={formulario} />
          <CampoDoFormulario formulario={formulario} nome="valor" editable={!decisao} />
          <CampoDoFormulario
            formulario={formulario}
            nome="observacoes"
            dica={translate('pedido_digite_observacoes')}
            editable={!decisao}
          />
          {/* Only on the present page: the next one is drawn already, and must not show it. */}
          {atual === idItem && <RecusaDaConferencia bloc={bloc} />}
        </ScrollView>
      </AcoesDaTela>
    </>
  );
}

/** The receipt, as wide as the screen, so that people can read it. A tap opens it alone, with zoom. */
function Comprovante({ despesa: { comprovante } }: { readonly despesa: Despesa }) {
  // An expense without a receipt keeps the area and says so. Items that aren't a `Despesa` don't
  // get the area at all.
  if (!comprovante) {
    return (
      <View style={estilos.semComprovante}>
        <Text style={estilos.aviso}>{translate('ausencia_comprovante_inserido')}</Text>
      </View>
    );
  }
  const url = urlImagemComprovante(comprovante.id);
  return (
    <ScrollView style={estilos.comprovante}>
      <ImagemDeBytes
        url={url}
        desenhar={(imagem) => (
          <Pressable
            role="button"
            aria-label={translate('comprovante')}
            onPress={() => void abrirVisualizadorDeImagem({ imagem: url })}
          >
            <Foto imagem={imagem} />
          </Pressable>
        )}
      />
    </ScrollView>
  );
}

/**
 * The form's type is taken from the bloc's method, so a change there is checked here too.
 */
interface ValoresProps {
  readonly item: ItemDePlano;
  readonly formulario: ReturnType<ConferenciaItensBloc['formularioDe']>;
}

/** The amount on the receipt, the one that was asked for, and the auditor's. */
function Valores({ item, formulario }: ValoresProps) {
  // Reading the field through the hook draws this component again as the auditor types, without
  // the whole page having to watch the text.
  const [conferido] = useCampo<DadosDaConferencia, 'valor'>(formulario, 'valor');
  // An item without its own original or requested amount falls back to `valor`, so both labels
  // have something to show. The defaults apply to undefined only, not to null.
  const { moeda = '', valor, valorOriginal = valor, valorSolicitado = valor } = item;
  // Undefined also for a price of 0. The row then has two amounts, since the field itself holds
  // money and a calculated one would only repeat it.
  const preco = precoUnitario(item);
  const unidade = item instanceof Despesa ? item.unidade : undefined;
  // Prefers `total`, because `valorBase` may count units. For 120 kilometres at 1.5 this shows
  // 180, not 120.
  const quantia = ({ valorBase, total = valorBase }: ValorConvertido) => formatarValorComMoeda(total, moeda);
  return (
    <View style={estilos.valores}>
      <Valor rotulo={translate('valor_original')} texto={quantia(valorOriginal)} />
      <Valor rotulo={translate('valor_solicitado')} texto={quantia(valorSolicitado)} />
      {preco !== undefined && (
        <Valor
          rotulo={[formatarValorComMoeda(preco, moeda), unidade].filter(Boolean).join(' × ')}
          texto={quantiaDoItem(comoConferido(item, conferido))}
        />
      )}
    </View>
  );
}

const Valor = ({ rotulo, texto }: { readonly rotulo: string; readonly texto: string }) => (
  <View>
    <Text style={estilos.rotulo}>{rotulo}</Text>
    <Text style={estilos.valor}>{texto}</Text>
  </View>
);

const { fundoClaro, preto87, textoCinza } = AppPalette;
/**
 * The data take no more height than their content and shrink, with scrolling, if there is too
 * little room. The receipt has `flex: 1` and gets whatever is left.
 */
const estilos = StyleSheet.create({
  titulo: { alignItems: 'center' },
  nome: { ...estilosDeTexto.titleMedium, ...fonte(700), color: preto87 },
  posicao: { ...estilosDeTexto.bodyMedium, color: textoCinza },
  comprovante: { flex: 1, backgroundColor: fundoClaro },
  semComprovante: { flex: 1, justifyContent: 'center', backgroundColor: fundoClaro },
  aviso: { ...estilosDeTexto.bodyLarge, padding: 16, textAlign: 'center', color: textoCinza },
  dados: { flexGrow: 0, flexShrink: 1 },
  conteudo: { gap: 12, paddingHorizontal: 16, paddingVertical: 10 },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  tipo: { ...estilosDeTexto.bodyMedium, flex: 1, color: textoCinza },
  valores: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    gap: 8,
    marginBottom: 4,
  },
  rotulo: { ...estilosDeTexto.bodyMedium, color: textoCinza },
  valor: { ...estilosDeTexto.titleMedium, ...fonte(700), letterSpacing: 0, color: preto87 },
});
