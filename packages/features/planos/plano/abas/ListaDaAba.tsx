import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';

interface ListaDaAbaProps<T> {
  readonly itens: readonly T[];
  readonly chave: (item: T) => string;
  readonly desenhar: (item: T) => ReactElement;
  /** What people see where there is nothing yet. */
  readonly imagem: NomeDaImagem;
  readonly ausencia: ChaveDeTraducao;
}

/** What a tab lists, whole: the plan is on the device with all that belongs to it. */
export const ListaDaAba = <T,>({ imagem, ausencia, ...lista }: ListaDaAbaProps<T>) => (
  <DynamicListViewWidget
    {...lista}
    emCartoes
    temMais={false}
    carregando={false}
    aoCarregarMais={() => undefined}
    vazio={<SemItens imagem={imagem} ausencia={ausencia} />}
  />
);

export const SemItens = ({ imagem, ausencia }: Pick<ListaDaAbaProps<never>, 'imagem' | 'ausencia'>) => (
  <View style={estilos.vazio}>
    <ConteudoComImagem imagem={imagem} titulo={translate(ausencia)} />
  </View>
);

const estilos = StyleSheet.create({ vazio: { paddingTop: 96 } });
