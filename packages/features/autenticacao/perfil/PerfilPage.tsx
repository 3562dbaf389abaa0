import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const PerfilPage = () => (
  <PaginaEmPreparo
    titulo="Perfil"
    texto="Aqui você vai ver e mudar seus dados."
    paginaWeb="geral/perfil.aspx"
  />
);
