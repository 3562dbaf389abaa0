import { translate } from '#/core/i18n/traducoes';
import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const AutorizacoesTravelPage = () => (
  <PaginaEmPreparo titulo={translate('autorizacoes')} paginaWeb="empresa/Pedidos.aspx" />
);
