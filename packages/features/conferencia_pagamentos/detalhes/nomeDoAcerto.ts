import { traducaoSeHouver, translate } from '#/core/i18n/traducoes';
import { type Acerto, Pagamento } from '#/models/pagamentos';

/** The name of the kind of payment: "Reembolso", "Adiantamento" or "Devolução". */
export const nomeDoAcerto = (acerto: Acerto): string =>
  acerto instanceof Pagamento
    ? (traducaoSeHouver(acerto.tipo.toLowerCase()) ?? acerto.tipo)
    : translate('devolucao');
