import { translate } from '#/core/i18n/traducoes';
import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const ConversaPage = () => <PaginaEmPreparo titulo={translate('chat')} />;
