import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const DisponibilidadePage = () => (
  <PaginaEmPreparo
    titulo="Reservar viagem"
    texto="Aqui você vai buscar voos e montar sua viagem."
    imagem="minhas_viagens_vazio_quelvar"
    paginaWeb="empresa/Selfbooking.aspx?TipoServico=1"
  />
);
