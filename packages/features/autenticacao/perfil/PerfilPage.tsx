import { translate } from '#/core/i18n/traducoes';
import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const PerfilPage = () => (
  <PaginaEmPreparo titulo={translate('perfil')} paginaWeb="geral/perfil.aspx" />
);
