import { useNavigation, usePreventRemove } from '@react-navigation/native';
import { translate } from '#/core/i18n/traducoes';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { useAoDispensar } from '#/ui/sobreposicoes/contexto';

const desistir = async (): Promise<boolean> =>
  (await mostrarDialogoDescricao({
    descricao: translate('alteracoes_nao_salvas'),
    sim: translate('sair_sem_salvar'),
    nao: translate('continuar_editando'),
    perigosa: true,
  })) === true;

interface FormularioAberto {
  /** Nobody leaves meanwhile: they would not hear how it went. */
  readonly enviando: boolean;
  /** Whether something would be lost. */
  readonly mudou?: boolean;
}

/** For screens with a form: whichever way people leave, what they typed doesn't go without a question. */
export function usePerguntarAoSair({ enviando, mudou = false }: FormularioAberto): void {
  const navegacao = useNavigation();
  usePreventRemove(enviando || mudou, async ({ data: { action } }) => {
    if (!enviando && (await desistir())) navegacao.dispatch(action);
  });
}

/** The same for sheets and dialogs. A form that has been saved takes its values as the original ones. */
export const usePerguntarAoFechar = (formulario: { readonly mudou: boolean }): void =>
  useAoDispensar(async () => !formulario.mudou || desistir());
