/*
 * Chooses what stands below the last event of the agenda. The cases are tried in a fixed order:
 * the closing text, nothing during a search, an indicator while events load, and otherwise the
 * button. The state comes from two blocs that are just read here; loading more is left to the
 * parent through `aoCarregarMais`.
 */
import { StyleSheet, View } from 'react-native';
import { useHomeEventos } from '#/app/home/contexto';
import { DataHora } from '#/base/DataHora';
import { useDoEscopo, useEmCurso, useEstado } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { SINCRONIZACAO_DA_AGENDA, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { formatarDataLonga } from '#/ui/formatadores';
import { usePaleta } from '#/ui/paleta';
import { CabecalhoDoDia } from './CabecalhoDoDia';

/** How far back the agenda goes at most. */
const QUATRO_ANOS_ATRAS = { dias: -1460 };

/** The end of the agenda: a button for older events, or a text if there are none. */
export function FimDaLinhaDoTempo({ aoCarregarMais }: { readonly aoCarregarMais: () => void }) {
  const [{ carregamentoCompleto, pesquisando }] = useEstado(useHomeEventos());
  const tabela = useDoEscopo(TabelaDeEventosBloc);
  const [{ eventos, inicioDaJanela }] = useEstado(tabela);
  // After each synchronisation, the list asks for older events by itself as long as its end is in sight.
  const carregando = useEmCurso(tabela, ['CarregarMaisEventosEvent', ...SINCRONIZACAO_DA_AGENDA]);
  const { primaria } = usePaleta();
  if (carregamentoCompleto) {
    // 1460 days are 4 × 365, so with one leap day in between the text names the day after the same
    // date four years ago.
    const inicio = formatarDataLonga(DataHora.agora().mais(QUATRO_ANOS_ATRAS));
    const texto = preencherParametros(translate('mensagem_de_carregamento_completo_da_home'), [inicio]);
    return (
      <View style={estilos.fim}>
        <ConteudoComImagem imagem="home_carregamento_finalizado" titulo={texto} />
      </View>
    );
  }
  if (pesquisando) return null;
  if (carregando) {
    return (
      <View style={estilos.mais}>
        <IndicadorDeCarregamento cor={primaria} tamanho={32} />
      </View>
    );
  }
  // Shows how far back the agenda has been loaded when that day has no events. With events on the
  // 10th and 12th and a window from the 8th, the 8th gets a heading; an event on the 8th would
  // suppress it, as does a missing start.
  const diaVazio = inicioDaJanela && !eventos.some(({ data }) => data.local.mesmoDia(inicioDaJanela));
  return (
    <>
      {diaVazio && <CabecalhoDoDia dia={inicioDaJanela} />}
      <View style={estilos.mais}>
        <Botao onPress={aoCarregarMais}>{translate('carregar_mais')}</Botao>
      </View>
    </>
  );
}

/**
 * Indicator and button share `mais`, whose minimum height keeps the row from collapsing when one
 * replaces the other.
 */
const estilos = StyleSheet.create({
  fim: { paddingVertical: 16 },
  mais: { minHeight: 64, alignItems: 'center', justifyContent: 'center' },
});
