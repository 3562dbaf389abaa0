import { translate } from '#/core/i18n/traducoes';
import { exibirEtapas } from '#/ui/dialogos/Etapas';
import { ConferenciaPlanoPage } from './ConferenciaPlanoPage';

/** Lets an auditor go through what waits in a plan; ends when they have closed it. */
export const abrirConferenciaDoPlano = (idPlano: number): Promise<void> =>
  exibirEtapas(<ConferenciaPlanoPage idPlano={idPlano} />, translate('conferencia'));
