import { Emissor } from '#/base/Emissor';
import { doApp } from '#/base/Escopo';
import { iguais } from '#/base/igualdade';
import { type Armazem, armazemLocal } from '#/core/store/Armazem';
import { MensagemRemotaEmBackgroundStore, TokenDePushStore } from '#/core/store/caixas';
import { MensagemRemotaEmBackground } from '#/models/app';
import type { MensagemRemota, Push } from '#/platform/push.tipos';

/** In milliseconds. What says the same later is news again: a plan may come back to its auditor. */
const LOGO_DEPOIS = 10_000;

/** Whether the back-end has sent this again. Both are as the box keeps them. */
export function ehRepeticao(mensagem: MensagemRemotaEmBackground, de: MensagemRemotaEmBackground): boolean {
  const [chegada, messageId] = lerId(mensagem);
  const [antes, anterior] = lerId(de);
  if (messageId && messageId === anterior) return true;
  return iguais(mensagem.data, de.data) && chegada - antes < LOGO_DEPOIS;
}

function lerId({ id = '' }: MensagemRemotaEmBackground): readonly [chegada: number, messageId: string] {
  const [chegada = ''] = id.split(' ', 1);
  return [Number(chegada), id.slice(chegada.length + 1)];
}

/**
 * Keeps push messages until people have seen them. It needs nothing else of the app: the system may start the app's
 * code only to store a message.
 */
export class CaixaDeEntrada {
  readonly #mensagens: MensagemRemotaEmBackgroundStore;
  readonly #registro: TokenDePushStore;
  #ultimaChegada = 0;
  /** Emits what a message says when it has come. */
  readonly chegadas = new Emissor<MensagemRemota['data']>();

  static readonly receita = doApp((ler) => new CaixaDeEntrada(ler(armazemLocal)));

  constructor(armazem: Armazem) {
    this.#mensagens = new MensagemRemotaEmBackgroundStore(armazem);
    this.#registro = new TokenDePushStore(armazem);
  }

  /** Stores every message from now on, also while the app is in the background. */
  abrir(push: Push): void {
    push.tratarEmSegundoPlano(this.guardar);
    push.ouvirMensagens(this.guardar);
    void push.mensagemInicial().then((mensagem) => mensagem && this.guardar(mensagem));
  }

  /** Stores a message under the time of its arrival, since people are shown messages in that order. */
  readonly guardar = async ({ messageId, data }: MensagemRemota): Promise<void> => {
    const chegada = Math.max(Date.now(), this.#ultimaChegada + 1);
    this.#ultimaChegada = chegada;
    // Nobody is logged in any more, and the next person must not see it.
    if (!(await this.#registro.fetch())) return;
    const id = `${chegada} ${messageId ?? ''}`;
    await this.#mensagens.put(new MensagemRemotaEmBackground({ id, data }));
    this.chegadas.emitir(data);
  };

  consultar(): Promise<readonly MensagemRemotaEmBackground[]> {
    return this.#mensagens.fetchAll();
  }

  async retirar(mensagens: readonly MensagemRemotaEmBackground[]): Promise<void> {
    for (const mensagem of mensagens) await this.#mensagens.deleteItem(mensagem);
  }
}
