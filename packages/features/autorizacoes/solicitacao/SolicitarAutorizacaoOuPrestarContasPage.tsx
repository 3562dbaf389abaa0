import { translate } from '#/core/i18n/traducoes';
import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const SolicitarAutorizacaoOuPrestarContasPage = () => (
  <PaginaEmPreparo titulo={translate('solicitar_autorizacao')} />
);
