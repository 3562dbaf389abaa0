/*
 * Shows the lists in their different situations: with items, loading, empty, failed and grouped.
 * Only the first list changes: when it asks for more, the count in the state grows and a longer
 * slice of the same numbers is drawn. The others have fixed props, and their buttons do nothing.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';
import { ListaAgrupadaController } from '#/ui/listas/ListaAgrupadaController';
import { ListaAgrupadaSelecionavel } from '#/ui/listas/ListaAgrupadaSelecionavel';
import { FalhaAoCarregar, ListaEmEspera, SemItens } from '#/ui/listas/situacoes';

/**
 * The numbers run from 1 to 5000 without repeats, so `String` can turn each one into its key.
 */
const PLANOS = Array.from({ length: 5000 }, (_, indice) => indice + 1);
/**
 * Made once for the module, so the grouped list gets the same controller on every draw and after a
 * remount.
 */
const controller = new ListaAgrupadaController();

export function AmostraDeListas() {
  // Starts with three items, so `temMais` is true (3 < 5000). The first request for more jumps
  // straight to all 5000, which makes it false and ends the loading.
  const [quantos, definirQuantos] = useState(3);
  const vazio = <ConteudoComImagem imagem="plano_planejamento_vazio" titulo="Nenhum plano" />;
  // Serves the plain lists and the grouped one alike, as they all hold plan numbers.
  const plano = (numero: number) => <Text style={estilos.linha}>Plano {numero}</Text>;
  // The grouped list divides by four and rounds down: 1 to 3 fall into group 0, 4 to 7 into group
  // 1, and 5000 alone into group 1250. The comparison sorts by number, which keeps the members of
  // a group together.
  return (
    <>
      <View style={estilos.lista}>
        <DynamicListViewWidget
          itens={PLANOS.slice(0, quantos)}
          chave={String}
          desenhar={plano}
          carregando={false}
          temMais={quantos < PLANOS.length}
          aoCarregarMais={() => definirQuantos(PLANOS.length)}
          vazio={vazio}
        />
      </View>
      <View style={estilos.lista}>
        <DynamicListViewWidget
          itens={[]}
          chave={String}
          desenhar={plano}
          carregando
          temMais
          aoCarregarMais={() => undefined}
          vazio={vazio}
        />
      </View>
      <View style={estilos.tela}>
        <AcoesDaTela
          principal={{ rotulo: 'Prestar contas', aoTocar: nada }}
          adicionar={{ rotulo: 'Adicionar', aoTocar: nada }}
        >
          <ListaEmEspera />
        </AcoesDaTela>
      </View>
      <View style={estilos.tela}>
        <AcoesDaTela adicionar={{ rotulo: 'Adicionar', aoTocar: nada }}>
          <SemItens imagem="plano_despesas_vazio" texto="Nenhuma despesa por aqui" />
        </AcoesDaTela>
      </View>
      <View style={estilos.tela}>
        <FalhaAoCarregar texto="Não conseguimos carregar as despesas." aoRepetir={nada} />
      </View>
      <View style={estilos.lista}>
        <ListaAgrupadaSelecionavel
          elementos={PLANOS}
          chave={String}
          comparar={(um, outro) => um - outro}
          grupoDe={(numero) => Math.floor(numero / 4)}
          desenhar={plano}
          desenharSeparador={(grupo) => <Text style={estilos.grupo}>Grupo {grupo}</Text>}
          controller={controller}
        />
      </View>
    </>
  );
}

/**
 * Can stand below the component because it is read only when that draws, after the module has
 * loaded.
 */
const nada = () => undefined;

/**
 * Fixed heights give each list or screen a bounded area, so that long content scrolls inside its
 * own box instead of stretching the page.
 */
const estilos = StyleSheet.create({
  tela: { height: 360 },
  lista: { height: 280, borderRadius: 12, backgroundColor: 'white', overflow: 'hidden' },
  linha: { ...estilosDeTexto.bodyLarge, padding: 16 },
  grupo: { ...estilosDeTexto.bodyMedium, ...fonte(700), paddingHorizontal: 16, paddingTop: 12 },
});
