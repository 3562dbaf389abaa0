import { translate } from '#/core/i18n/traducoes';
import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const QuelvarGoPage = () => (
  <PaginaEmPreparo
    titulo={translate('opcao_quelvar_go')}
    imagem="mobilidade_urbana_vazio"
    paginaWeb="expense.1/#/go"
  />
);
