import { translate } from '#/core/i18n/traducoes';
import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const DisponibilidadePage = () => (
  <PaginaEmPreparo
    titulo={translate('opcao_adicionar_viagem_aerea')}
    imagem="minhas_viagens_vazio_quelvar"
    paginaWeb="empresa/Selfbooking.aspx?TipoServico=1"
  />
);
