import { useNavigation, usePreventRemove } from '@react-navigation/native';
import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import type { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { useAoDispensar } from '#/ui/sobreposicoes/contexto';

/** Each question with its labels for leaving and staying. */
const PERGUNTAS = {
  semSalvar: ['alteracoes_nao_salvas', 'sair_sem_salvar', 'continuar_editando'],
  semResposta: ['envio_sem_resposta', 'sair_sem_esperar', 'continuar_esperando'],
} as const;

function perguntar(qual: keyof typeof PERGUNTAS) {
  const [descricao, sim, nao] = PERGUNTAS[qual];
  const textos = { descricao: translate(descricao), sim: translate(sim), nao: translate(nao) };
  return mostrarDialogoDescricao({ ...textos, perigosa: true });
}

/** Milliseconds after which people may leave a form that is being sent. Most answers come sooner. */
const PACIENCIA = 3000;

/** A form that is being sent. People may leave it once that takes long. */
class Envio {
  readonly #demora: Promise<void>;
  #terminou = false;
  #pergunta: ReturnType<typeof perguntar> | undefined;
  #querSair = false;

  constructor() {
    this.#demora = new Promise((passou) => setTimeout(passou, PACIENCIA));
  }

  /**
   * Asks people whether they leave without knowing the result. It waits until sending has taken
   * long, and asks only then.
   */
  async deixar(): Promise<boolean> {
    if (this.#querSair) return false;
    this.#querSair = true;
    await this.#demora;
    this.#pergunta = this.#terminou ? undefined : perguntar('semResposta');
    const sai = await this.#pergunta;
    this.#querSair = false;
    return sai === true;
  }

  /** The result is here: close the question, which has no sense any more. */
  terminar(): void {
    this.#terminou = true;
    this.#pergunta?.fechar();
  }
}

/** Gives a function that tells whether people may leave. If that would lose something, it asks them. */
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

/**
 * Asks people who leave a screen whether they want to lose the changes in its form. It works for every way to leave.
 */
export function usePerguntarAoSair(formulario: ComMudancas, enviando: boolean): void {
  const navegacao = useNavigation();
  const podeSair = usePodeSair(formulario, enviando);
  const mudou = useSyncExternalStore(formulario.ouvirNaTela, () => formulario.mudou);
  usePreventRemove(enviando || mudou, async ({ data: { action } }) => {
    if (await podeSair()) navegacao.dispatch(action);
  });
}

interface ComEstado<S> {
  readonly state: S;
  readonly ouvir: ComMudancas['ouvirNaTela'];
}

const escolhasDe = <S>(bloc: ComEstado<S>, temEscolhas: (state: S) => boolean): ComMudancas => ({
  ouvirNaTela: bloc.ouvir,
  get mudou() {
    return temEscolhas(bloc.state);
  },
});

/** The same for choices that a bloc keeps in its state. */
export function usePerguntarPelasEscolhas<S>(bloc: ComEstado<S>, temEscolhas: (state: S) => boolean): void {
  const [escolhas] = useState(() => escolhasDe(bloc, temEscolhas));
  usePerguntarAoSair(escolhas, false);
}

/** Does the same in a sheet or a dialog. Once the form is saved, call `guardado`, so that nobody is asked for nothing. */
export const usePerguntarAoFechar = (formulario: ComMudancas, enviando: boolean): void =>
  useAoDispensar(usePodeSair(formulario, enviando));
