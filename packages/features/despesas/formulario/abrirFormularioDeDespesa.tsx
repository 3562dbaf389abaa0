import { translate } from '#/core/i18n/traducoes';
import { exibirEtapas } from '#/ui/dialogos/Etapas';
import { FormularioDespesaScreen, type FormularioDespesaScreenProps } from './FormularioDespesaScreen';

/**
 * Lets people write an expense down, or change one; ends when they have closed the form.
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
