import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const SolicitarAutorizacaoOuPrestarContasPage = () => (
  <PaginaEmPreparo
    titulo="Enviar plano"
    texto="Aqui você vai pedir autorização para um plano ou prestar contas dele."
  />
);
