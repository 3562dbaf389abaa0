import { translate } from '#/core/i18n/traducoes';
import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const PagamentosPage = () => (
  <PaginaEmPreparo
    titulo={translate('pagamentos')}
    imagem="pagamentos_vazio"
    paginaWeb="expense.1/#/planos/pagamento"
  />
);
