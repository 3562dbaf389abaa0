import { translate } from '#/core/i18n/traducoes';
import { exibirEtapas } from '#/ui/dialogos/Etapas';
import type { ParaQue } from './AdicionarPlanoBloc';
import { AdicionarPlanoWizard } from './AdicionarPlanoWizard';

/** Opens the form for a new plan. Resolves when people have closed it. */
export const abrirAdicionarPlano = (paraQue: ParaQue = {}): Promise<void> =>
  exibirEtapas(<AdicionarPlanoWizard {...paraQue} />, translate('criar_plano'));
