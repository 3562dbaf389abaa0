import { translate } from '#/core/i18n/traducoes';
import { exibirEtapas } from '#/ui/dialogos/Etapas';
import { ConferenciaPlanoPage } from './ConferenciaPlanoPage';

/** Opens the audit of a plan. Resolves when people have closed it. */
export const abrirConferenciaDoPlano = (idPlano: number): Promise<void> =>
  exibirEtapas(<ConferenciaPlanoPage idPlano={idPlano} />, translate('conferencia'));
