/*
 * Draws the search over a screen that stays mounted underneath. The outer component covers the
 * content as soon as the bloc leaves its initial state, and the inner one turns the same state
 * into a list, a waiting list, a failure or an empty message. Taps on a result go to the caller
 * through aoEscolher, and a retry goes back to the bloc as a search for the same text.
 */
import { FlashList } from '@shopify/flash-list';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { contemTexto } from '#/base/contemTexto';
import { useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { ResultadoDaBuscaUniversal } from '#/models/busca';
import { Divisor } from '#/ui/cartoes/Divisor';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { TipoDeServicoTag } from '#/ui/icones/TipoDeServicoTag';
import { FalhaAoCarregar, FalhaNoFim, ListaEmEspera, SemItens } from '#/ui/listas/situacoes';
import { useDesenhoDaLista } from '#/ui/listas/useDesenhoDaLista';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { escondidoSe } from '#/ui/sobreposicoes/escondidoSe';
import type { BuscaUniversalBloc } from './BuscaUniversalBloc';

interface BuscaUniversalResultadosListProps {
  readonly bloc: BuscaUniversalBloc;
  readonly aoEscolher: (resultado: ResultadoDaBuscaUniversal) => void;
  /** The content of the screen while nobody searches. */
  readonly children: ReactNode;
}

/** Shows the results over the screen's content, which is unchanged when people close the search. */
export function BuscaUniversalResultadosList({ children, ...resultados }: BuscaUniversalResultadosListProps) {
  const [{ caso }] = useEstado(resultados.bloc);
  const { fundo } = usePaleta();
  // The content is hidden and covered rather than removed, so its components keep their state
  // until the search is closed.
  const buscando = caso !== 'BuscaUniversalInicial';
  return (
    <>
      <View
        {...escondidoSe(buscando)}
        importantForAccessibility={buscando ? 'no-hide-descendants' : 'auto'}
        style={estilos.tudo}
      >
        {children}
      </View>
      {buscando && (
        <View style={[StyleSheet.absoluteFill, { backgroundColor: fundo }]}>
          <Resultados {...resultados} />
        </View>
      )}
    </>
  );
}

function Resultados({ bloc, aoEscolher }: Omit<BuscaUniversalResultadosListProps, 'children'>) {
  const [{ caso, resultados, texto }, enviar] = useEstado(bloc);
  const desenho = useDesenhoDaLista();
  const falha = caso === 'BuscaUniversalFalha' && {
    texto: translate('busca_universal_pesquisar_falha'),
    // Sends the state's own text again, so the bloc keeps the results it already has and adds to
    // them.
    aoRepetir: () => enviar({ caso: 'PesquisarBuscaUniversalEvent', texto }),
  };
  // Results matter more than the stage: a failure after 3 local results shows those 3 with the
  // failure below them, not a failure in their place.
  if (resultados.length > 0) {
    return (
      <FlashList
        {...desenho}
        data={resultados}
        keyExtractor={({ tipo: qual, idRegistro }) => `${qual} ${idRegistro}`}
        renderItem={({ item }) => (
          <ResultadoDaBuscaTile resultado={item} texto={texto} aoEscolher={aoEscolher} />
        )}
        ItemSeparatorComponent={Divisor}
        ListFooterComponent={falha ? <FalhaNoFim {...falha} /> : null}
        keyboardShouldPersistTaps="handled"
      />
    );
  }
  // Nothing found on the device isn't the end yet: the back-end may still answer, or the bloc goes
  // on to say that there are no results.
  if (caso === 'BuscaUniversalPesquisando' || caso === 'BuscaUniversalResultadosLocais') {
    return <ListaEmEspera />;
  }
  if (falha) return <FalhaAoCarregar {...falha} />;
  // Reached offline with nothing found, and also when the back-end has answered with an empty
  // list.
  return <SemItens imagem="busca_empty" texto={translate('busca_universal_empty_state_titulo')} />;
}

interface ResultadoDaBuscaTileProps {
  readonly resultado: ResultadoDaBuscaUniversal;
  readonly texto: string;
  readonly aoEscolher: (resultado: ResultadoDaBuscaUniversal) => void;
}

/** A result, with the text that was searched for in bold. */
function ResultadoDaBuscaTile({ resultado, texto, aoEscolher }: ResultadoDaBuscaTileProps) {
  const { idRegistro, descricao, tipoServico } = resultado;
  // Number and description are checked apart, so one, both or neither can be bold. A match makes
  // the whole text bold, not just the matching part.
  const noNumero = contemTexto(String(idRegistro), texto);
  const naDescricao = contemTexto(descricao, texto);
  return (
    <Pressable
      role="button"
      onPress={() => aoEscolher(resultado)}
      style={({ pressed }) => [estilos.linha, pressed && estilos.tocada]}
    >
      <View>
        <TipoDeServicoTag tipoDeServico={tipoServico} corDoFundo={AppPalette.fundoClaro} tamanho={22} />
      </View>
      <Text style={[estilos.texto, noNumero && fonte(700)]}>{`#${idRegistro}`}</Text>
      <Text numberOfLines={2} style={[estilos.texto, estilos.descricao, naDescricao && fonte(700)]}>
        {descricao}
      </Text>
    </Pressable>
  );
}

/**
 * At the normal font size, two lines of description take 2 × 19 = 38, and 54 with the padding of 8
 * above and below. That is within minHeight, so rows with one or two lines are equally high.
 */
const estilos = StyleSheet.create({
  tudo: { flex: 1 },
  linha: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 60,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: AppPalette.branco,
  },
  tocada: { backgroundColor: AppPalette.fundoClaro },
  texto: { ...estilosDeTexto.titleMedium, lineHeight: 19, color: AppPalette.preto87 },
  descricao: { flex: 1 },
});
