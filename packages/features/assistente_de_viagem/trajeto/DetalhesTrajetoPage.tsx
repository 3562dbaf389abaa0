import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const DetalhesTrajetoPage = () => (
  <PaginaEmPreparo
    titulo="Caminho até o embarque"
    texto="Aqui você vai ver a que horas sair e por onde ir."
    imagem="localizacao"
  />
);
