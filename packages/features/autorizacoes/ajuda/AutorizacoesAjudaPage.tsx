import { translate } from '#/core/i18n/traducoes';
import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const AutorizacoesAjudaPage = () => <PaginaEmPreparo titulo={translate('autorizacoes')} />;
