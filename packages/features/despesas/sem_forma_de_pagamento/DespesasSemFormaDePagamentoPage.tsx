import { translate } from '#/core/i18n/traducoes';
import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const DespesasSemFormaDePagamentoPage = () => (
  <PaginaEmPreparo titulo={translate('forma_de_pagamento')} imagem="plano_despesas_vazio" />
);
