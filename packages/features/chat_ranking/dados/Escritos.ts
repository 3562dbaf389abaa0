import { Emissor } from '#/base/Emissor';
import { EscritaLivre } from '#/base/Escrita';
import { Fila } from '#/base/Fila';
import type { Rascunhos } from '#/core/formularios/Rascunhos';
import { type Conversa, MensagemDaConversa } from '#/models/conversas';
import { ehMinhaMensagem } from './autoria';
import { textoDoHtml } from './textoDoHtml';

/** A message that the back-end hasn't confirmed yet. */
export interface MensagemEnviada {
  readonly mensagem: MensagemDaConversa;
  /**
   * The number of the latest message when this one was written, or -1. If this one has arrived, it comes after that.
   */
  readonly depoisDe: number;
  /** Whether sending has surely failed, or got no answer. In that case the message may have arrived. */
  readonly falha?: 'certa' | 'talvez' | undefined;
}

/**
 * What the user writes in one conversation: the text in the field, and messages that the back-end hasn't confirmed. It
 * is stored, so it outlives the screen and the app.
 */
export class Escritos {
  readonly rascunho = new EscritaLivre();
  readonly mudancas = new Emissor();
  /** Sends messages one after the other, in the order in which they were written. */
  readonly envio = new Fila();
  /** Resolves once the texts of earlier runs of the app are loaded. */
  readonly prontos: Promise<void>;
  /** Messages that were found in the conversation, even if sending them seemed to fail. */
  readonly chegaram = new WeakSet<MensagemDaConversa>();
  #enviadas: readonly MensagemEnviada[] = [];

  constructor(
    private readonly idConversa: string,
    private readonly rascunhos: Rascunhos,
    /** Called when a message has failed that nobody sees in the conversation any more. */
    private readonly aoFalharSemNinguem: () => void,
  ) {
    this.prontos = this.recuperar();
    this.rascunho.ouvir(() => this.guardar());
  }

  get enviadas(): readonly MensagemEnviada[] {
    return this.#enviadas;
  }

  juntar(enviada: MensagemEnviada): void {
    this.mudar([...this.#enviadas, enviada]);
  }

  retirar(mensagem: MensagemDaConversa): void {
    this.mudar(this.#enviadas.filter((enviada) => enviada.mensagem !== mensagem));
  }

  /**
   * Marks messages as failed. `talvez` means that they may have arrived; the next answer with
   * the conversation will tell.
   */
  marcarFalha(mensagens: readonly MensagemDaConversa[], falha: 'certa' | 'talvez'): void {
    this.mudar(
      this.#enviadas.map((enviada) =>
        mensagens.includes(enviada.mensagem) ? { ...enviada, falha } : enviada,
      ),
    );
    if (!this.mudancas.temOuvintes && this.devolver()) this.aoFalharSemNinguem();
  }

  /**
   * Puts failed messages back into the field, and gives whether there were any. Call it when nobody sees them in the
   * conversation any more.
   */
  devolver(): boolean {
    const devolvidas = this.#enviadas.filter(({ falha }) => falha === 'certa');
    if (devolvidas.length === 0) return false;
    const textos = devolvidas.map(({ mensagem }) => textoDoHtml(mensagem.mensagem));
    this.rascunho.escrever([...textos, this.rascunho.ler()].filter(Boolean).join('\n'));
    this.mudar(this.#enviadas.filter(({ falha }) => falha !== 'certa'));
    return true;
  }

  /** Removes messages that are in the conversation now, so have arrived. */
  conferir({ mensagens }: Conversa): void {
    if (this.#enviadas.length === 0) return;
    let ultima = -1;
    const esperam = this.#enviadas.flatMap(({ mensagem, depoisDe, falha }) => {
      const quem = { id: mensagem.idUsuario, nome: mensagem.remetente, usuarioAgencia: true };
      // They are sent in their order: the same text, written twice, has arrived only once so far.
      const anterior = Math.max(
        ultima,
        mensagens.findIndex(({ id }) => id === depoisDe),
      );
      const achada = mensagens.findIndex(
        (cada, lugar) =>
          lugar > anterior && cada.mensagem === mensagem.mensagem && ehMinhaMensagem(cada, quem),
      );
      if (achada < 0) return { mensagem, depoisDe: mensagens[anterior]?.id ?? depoisDe, falha };
      ultima = achada;
      this.chegaram.add(mensagem);
      return [];
    });
    this.mudar(esperam);
  }

  private mudar(enviadas: readonly MensagemEnviada[]): void {
    this.#enviadas = enviadas;
    this.mudancas.emitir();
    this.guardar(true);
  }

  private guardar(jaJa = false): void {
    const textosDe = () => {
      const rascunho = this.rascunho.ler();
      const enviadas = this.#enviadas.map(({ mensagem: { mensagem, remetente, idUsuario }, depoisDe }) => ({
        mensagem,
        remetente,
        idUsuario,
        depoisDe,
      }));
      return rascunho || enviadas.length ? { rascunho, enviadas } : {};
    };
    this.rascunhos.guardar(this.nome, textosDe, jaJa);
  }

  private async recuperar(): Promise<void> {
    const { rascunho, enviadas } = (await this.rascunhos.ler(this.nome)) as Partial<Guardados>;
    // If people have typed meanwhile, keep that.
    if (rascunho && !this.rascunho.ler()) this.rascunho.escrever(rascunho);
    if (!enviadas?.length) return;
    const { idConversa } = this;
    const deAntes = enviadas.map(({ depoisDe, ...mensagem }) => ({
      mensagem: new MensagemDaConversa({ ...mensagem, idConversa }),
      depoisDe,
      falha: 'talvez' as const,
    }));
    this.mudar([...deAntes, ...this.#enviadas]);
  }

  private get nome(): string {
    return `conversa ${this.idConversa}`;
  }
}

interface Guardados {
  readonly rascunho: string;
  readonly enviadas: readonly {
    readonly mensagem: string;
    readonly remetente: string;
    readonly idUsuario: number;
    readonly depoisDe: number;
  }[];
}
