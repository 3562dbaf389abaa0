import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const QuelvarGoPage = () => (
  <PaginaEmPreparo
    titulo="Quelvar Go"
    texto="Aqui você vai comparar preços de corridas e chamar a melhor."
    imagem="mobilidade_urbana_vazio"
    paginaWeb="expense.1/#/go"
  />
);
