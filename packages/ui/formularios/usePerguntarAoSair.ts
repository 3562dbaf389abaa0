import { useNavigation, usePreventRemove } from '@react-navigation/native';
import { translate } from '#/core/i18n/traducoes';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';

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
    if (enviando) return;
    const sair = await mostrarDialogoDescricao({
      descricao: translate('alteracoes_nao_salvas'),
      sim: translate('sair_sem_salvar'),
      nao: translate('continuar_editando'),
      perigosa: true,
    });
    if (sair) navegacao.dispatch(action);
  });
}
