import { useNavigation, usePreventRemove } from '@react-navigation/native';
import { useEffect, useRef, useSyncExternalStore } from 'react';
import type { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { useAoDispensar } from '#/ui/sobreposicoes/contexto';

/** What people hear, what lets them go and what keeps them. */
const PERGUNTAS = {
  semSalvar: ['alteracoes_nao_salvas', 'sair_sem_salvar', 'continuar_editando'],
  semResposta: ['envio_sem_resposta', 'sair_sem_esperar', 'continuar_esperando'],
} as const;

function perguntar(qual: keyof typeof PERGUNTAS) {
  const [descricao, sim, nao] = PERGUNTAS[qual];
  const textos = { descricao: translate(descricao), sim: translate(sim), nao: translate(nao) };
  return mostrarDialogoDescricao({ ...textos, perigosa: true });
}

/** Most answers come sooner: until then a question would only flash by. In milliseconds. */
const PACIENCIA = 3000;

/** A form on its way. Nobody has to wait for it longer than they like. */
class Envio {
  readonly #demora: Promise<void>;
  #terminou = false;
  #pergunta: ReturnType<typeof perguntar> | undefined;
  #querSair = false;

  constructor() {
    this.#demora = new Promise((passou) => setTimeout(passou, PACIENCIA));
  }

  /** Whether people leave though they don't know how it went. Whoever asks early is answered as soon as it takes long. */
  async deixar(): Promise<boolean> {
    if (this.#querSair) return false;
    this.#querSair = true;
    await this.#demora;
    this.#pergunta = this.#terminou ? undefined : perguntar('semResposta');
    const sai = await this.#pergunta;
    this.#querSair = false;
    return sai === true;
  }

  /** The result is more than the question could say. */
  terminar(): void {
    this.#terminou = true;
    this.#pergunta?.fechar();
  }
}

/** Asks those whose changes would be lost, or are on their way, whether they want to go. */
function usePodeSair(formulario: ComMudancas, enviando: boolean): () => Promise<boolean> {
  const envio = useRef<Envio>(undefined);
  useEffect(() => {
    if (!enviando) return;
    const este = new Envio();
    envio.current = este;
    return () => {
      envio.current = undefined;
      este.terminar();
    };
  }, [enviando]);
  return async () => {
    if (envio.current) return envio.current.deixar();
    return !formulario.mudou || (await perguntar('semSalvar')) === true;
  };
}

type ComMudancas = Pick<Formulario<object>, 'mudou' | 'ouvirNaTela'>;

/** For screens with a form: whichever way people leave, what they typed doesn't go without a question. */
export function usePerguntarAoSair(formulario: ComMudancas, enviando: boolean): void {
  const navegacao = useNavigation();
  const podeSair = usePodeSair(formulario, enviando);
  const mudou = useSyncExternalStore(formulario.ouvirNaTela, () => formulario.mudou);
  usePreventRemove(enviando || mudou, async ({ data: { action } }) => {
    if (await podeSair()) navegacao.dispatch(action);
  });
}

/** The same for sheets and dialogs. A form that has been saved takes its values as the original ones. */
export const usePerguntarAoFechar = (formulario: ComMudancas, enviando: boolean): void =>
  useAoDispensar(usePodeSair(formulario, enviando));
