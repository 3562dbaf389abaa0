import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const ClimaPage = () => (
  <PaginaEmPreparo titulo="Previsão do tempo" texto="Aqui você vai ver como fica o tempo no seu destino." />
);
