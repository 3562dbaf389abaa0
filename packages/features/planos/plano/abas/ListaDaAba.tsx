import type { ReactElement } from 'react';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';
import { SemItens } from '#/ui/listas/situacoes';

interface ListaDaAbaProps<T> {
  readonly itens: readonly T[];
  readonly chave: (item: T) => string;
  readonly desenhar: (item: T) => ReactElement;
  /** The picture for an empty list. */
  readonly imagem: NomeDaImagem;
  readonly ausencia: ChaveDeTraducao;
}

/** The list of a tab. It has no pages, since the whole plan is stored. */
export const ListaDaAba = <T,>({ imagem, ausencia, ...lista }: ListaDaAbaProps<T>) => (
  <DynamicListViewWidget
    {...lista}
    emCartoes
    vazio={<SemItens imagem={imagem} texto={translate(ausencia)} />}
  />
);
