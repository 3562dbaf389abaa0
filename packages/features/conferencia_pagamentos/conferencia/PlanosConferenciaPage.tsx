import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const PlanosConferenciaPage = () => (
  <PaginaEmPreparo
    titulo="Conferências"
    texto="Aqui você vai conferir as despesas dos planos antes do pagamento."
  />
);
