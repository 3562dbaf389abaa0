import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const AutorizacoesAjudaPage = () => (
  <PaginaEmPreparo
    titulo="Como autorizar"
    texto="Aqui você vai ver como autorizar planos e o que cada sinal quer dizer."
  />
);
