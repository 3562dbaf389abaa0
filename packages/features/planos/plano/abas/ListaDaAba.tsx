import type { ReactElement } from 'react';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';
import { SemItens } from '#/ui/listas/situacoes';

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
    vazio={<SemItens imagem={imagem} texto={translate(ausencia)} />}
  />
);
