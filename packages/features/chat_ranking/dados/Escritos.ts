import { Emissor } from '#/base/Emissor';
import { EscritaLivre } from '#/base/Escrita';
import { Fila } from '#/base/Fila';
import type { Rascunhos } from '#/core/formularios/Rascunhos';
import { type Conversa, MensagemDaConversa } from '#/models/conversas';
import { ehMinhaMensagem } from './autoria';
import { textoDoHtml } from './textoDoHtml';

/** A message that the back-end has not confirmed. */
export interface MensagemEnviada {
  readonly mensagem: MensagemDaConversa;
  /** The last message that was there before, or -1: what has arrived stands behind it. */
  readonly depoisDe: number;
  /** Without an answer it may have arrived all the same, until somebody has looked. */
  readonly falha?: 'certa' | 'talvez' | undefined;
}

/**
 * What somebody writes in one conversation, until the back-end has it: the text in the field, and the messages on their
 * way. It stays when people leave the page, and when the phone ends the app.
 */
export class Escritos {
  readonly rascunho = new EscritaLivre();
  readonly mudancas = new Emissor();
  /** Messages leave one after the other, in the order in which they were written. */
  readonly envio = new Fila();
  /** What an earlier run of the app has left is here. */
  readonly prontos: Promise<void>;
  /** Those that were found in the conversation, whatever their own answer says. */
  readonly chegaram = new WeakSet<MensagemDaConversa>();
  #enviadas: readonly MensagemEnviada[] = [];

  constructor(
    private readonly idConversa: string,
    private readonly rascunhos: Rascunhos,
  ) {
    this.prontos = this.#recuperar();
    this.rascunho.ouvir(() => this.#guardar());
  }

  get enviadas(): readonly MensagemEnviada[] {
    return this.#enviadas;
  }

  juntar(enviada: MensagemEnviada): void {
    this.#mudar([...this.#enviadas, enviada]);
  }

  retirar(mensagem: MensagemDaConversa): void {
    this.#mudar(this.#enviadas.filter((enviada) => enviada.mensagem !== mensagem));
  }

  /** With `talvez`, whoever looks next finds out. */
  marcarFalha(mensagens: readonly MensagemDaConversa[], falha: 'certa' | 'talvez'): void {
    this.#mudar(
      this.#enviadas.map((enviada) =>
        mensagens.includes(enviada.mensagem) ? { ...enviada, falha } : enviada,
      ),
    );
    if (!this.mudancas.temOuvintes) this.devolver();
  }

  /** Puts what surely wasn't sent back into the field, once nobody sees it among the messages any more. */
  devolver(): void {
    const devolvidas = this.#enviadas.filter(({ falha }) => falha === 'certa');
    if (devolvidas.length === 0) return;
    const textos = devolvidas.map(({ mensagem }) => textoDoHtml(mensagem.mensagem));
    this.rascunho.escrever([...textos, this.rascunho.ler()].filter(Boolean).join('\n'));
    this.#mudar(this.#enviadas.filter(({ falha }) => falha !== 'certa'));
  }

  /** Takes away what stands in the conversation by now. */
  conferir({ mensagens }: Conversa): void {
    if (this.#enviadas.length === 0) return;
    const achadas = new Set<MensagemDaConversa>();
    const chegou = ({ mensagem, depoisDe }: MensagemEnviada) => {
      const quem = { id: mensagem.idUsuario, nome: mensagem.remetente, usuarioAgencia: true };
      const achada = mensagens
        .slice(mensagens.findIndex(({ id }) => id === depoisDe) + 1)
        .find(
          (cada) => !achadas.has(cada) && cada.mensagem === mensagem.mensagem && ehMinhaMensagem(cada, quem),
        );
      if (!achada) return false;
      achadas.add(achada);
      this.chegaram.add(mensagem);
      return true;
    };
    this.#mudar(this.#enviadas.filter((enviada) => !chegou(enviada)));
  }

  #mudar(enviadas: readonly MensagemEnviada[]): void {
    this.#enviadas = enviadas;
    this.mudancas.emitir();
    this.#guardar(true);
  }

  #guardar(jaJa = false): void {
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
    this.rascunhos.guardar(this.#nome, textosDe, jaJa);
  }

  async #recuperar(): Promise<void> {
    const { rascunho, enviadas } = (await this.rascunhos.ler(this.#nome)) as Partial<Guardados>;
    // What people have typed meanwhile is newer.
    if (rascunho && !this.rascunho.ler()) this.rascunho.escrever(rascunho);
    if (!enviadas?.length) return;
    const { idConversa } = this;
    const deAntes = enviadas.map(({ depoisDe, ...mensagem }) => ({
      mensagem: new MensagemDaConversa({ ...mensagem, idConversa }),
      depoisDe,
      falha: 'talvez' as const,
    }));
    this.#mudar([...deAntes, ...this.#enviadas]);
  }

  get #nome(): string {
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
