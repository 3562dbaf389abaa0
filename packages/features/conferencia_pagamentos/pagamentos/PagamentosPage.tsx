import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const PagamentosPage = () => (
  <PaginaEmPreparo
    titulo="Pagamentos"
    texto="Aqui você vai pagar reembolsos e adiantamentos."
    imagem="pagamentos_vazio"
    paginaWeb="expense.1/#/planos/pagamento"
  />
);
