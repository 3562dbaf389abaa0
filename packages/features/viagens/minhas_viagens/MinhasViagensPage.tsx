import { translate } from '#/core/i18n/traducoes';
import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const MinhasViagensPage = () => (
  <PaginaEmPreparo
    titulo={translate('servicos')}
    imagem="minhas_viagens_vazio"
    paginaWeb="empresa/Pedidos.aspx"
  />
);
