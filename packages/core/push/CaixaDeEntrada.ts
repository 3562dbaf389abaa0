import { Emissor } from '#/base/Emissor';
import { doApp } from '#/base/Escopo';
import { type Armazem, armazemLocal } from '#/core/store/Armazem';
import { MensagemRemotaEmBackgroundStore, TokenDePushStore } from '#/core/store/caixas';
import { MensagemRemotaEmBackground } from '#/models/app';
import type { MensagemRemota, Push } from '#/platform/push.tipos';

/**
 * What the back-end has told people on this device, until they have seen it. A message needs nothing else of the app
 * to be kept: the system may start the app's code for it alone.
 */
export class CaixaDeEntrada {
  readonly #mensagens: MensagemRemotaEmBackgroundStore;
  readonly #registro: TokenDePushStore;
  #ultimaChegada = 0;
  /** Tells that there is something new. */
  readonly chegadas = new Emissor<void>();

  static readonly receita = doApp((ler) => new CaixaDeEntrada(ler(armazemLocal)));

  constructor(armazem: Armazem) {
    this.#mensagens = new MensagemRemotaEmBackgroundStore(armazem);
    this.#registro = new TokenDePushStore(armazem);
  }

  /** Takes all that comes from now on, whether people see the app or not. */
  abrir(push: Push): void {
    push.tratarEmSegundoPlano(this.guardar);
    push.ouvirMensagens(this.guardar);
    void push.mensagemInicial().then((mensagem) => mensagem && this.guardar(mensagem));
  }

  /** Under the time of their arrival: people hear of them in that order. What comes twice is told once. */
  readonly guardar = async ({ messageId, data }: MensagemRemota): Promise<void> => {
    const chegada = Math.max(Date.now(), this.#ultimaChegada + 1);
    this.#ultimaChegada = chegada;
    // Whom it was meant for has logged out, and nobody else may see it.
    if (!(await this.#registro.fetch())) return;
    const id = `${chegada} ${messageId ?? ''}`;
    await this.#mensagens.put(new MensagemRemotaEmBackground({ id, data }));
    this.chegadas.emitir();
  };

  consultar(): Promise<readonly MensagemRemotaEmBackground[]> {
    return this.#mensagens.fetchAll();
  }

  async retirar(mensagens: readonly MensagemRemotaEmBackground[]): Promise<void> {
    for (const mensagem of mensagens) await this.#mensagens.deleteItem(mensagem);
  }
}
