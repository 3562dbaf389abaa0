import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const DespesasSemFormaDePagamentoPage = () => (
  <PaginaEmPreparo
    titulo="Formas de pagamento"
    texto="Aqui você vai dizer como pagou cada despesa do plano."
    imagem="plano_despesas_vazio"
  />
);
