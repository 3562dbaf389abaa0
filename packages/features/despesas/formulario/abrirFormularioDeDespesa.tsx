import { translate } from '#/core/i18n/traducoes';
import { exibirEtapas } from '#/ui/dialogos/Etapas';
import { FormularioDespesaScreen, type FormularioDespesaScreenProps } from './FormularioDespesaScreen';

/**
 * Opens the form for a new or existing expense. Resolves when people have closed it.
 *
 *   abrirFormularioDeDespesa();
 *   abrirFormularioDeDespesa({ comprovante, aoConcluir: () => comprovantes.remover(numero) });
 *   abrirFormularioDeDespesa({ despesa, somenteTrocarPlano: true });
 */
export const abrirFormularioDeDespesa = (para: FormularioDespesaScreenProps = {}): Promise<void> =>
  exibirEtapas(
    <FormularioDespesaScreen {...para} />,
    translate(para.despesa ? 'editar_despesa' : 'nova_despesa'),
  );
