import { Emissor } from '#/base/Emissor';
import { ajustes } from './ajustes';
import { naBorda } from './borda';
import type { MensagemRemota, Push } from './push.tipos';

const CHAVE_DO_TOKEN = 'push.token';
const PRIMEIRA_ESPERA = 2_000;
const MAIOR_ESPERA = 60_000;

const mensagens = new Emissor<MensagemRemota>();
let tratadorEmSegundoPlano: ((mensagem: MensagemRemota) => Promise<void>) | undefined;
/** Closes the stream of messages, or cancels the next attempt to open it. */
let desligar: (() => void) | undefined;

/** Replaces the phones' push service: the local back-end sends the messages over a stream. */
export const push: Push = {
  async iniciar() {
    const endereco = `${ajustes.enderecoDoBackend}/push/${await push.token()}`;
    if (!desligar) conectar(endereco, PRIMEIRA_ESPERA);
  },

  token: () =>
    naBorda(() => {
      const token =
        localStorage.getItem(CHAVE_DO_TOKEN) ?? crypto.getRandomValues(new Uint32Array(4)).join('-');
      localStorage.setItem(CHAVE_DO_TOKEN, token);
      return token;
    }),

  // The token changes only by `trocarToken`, so there is no news of it.
  ouvirToken: () => () => {},

  trocarToken: () =>
    naBorda(() => {
      desligar?.();
      desligar = undefined;
      localStorage.removeItem(CHAVE_DO_TOKEN);
    }),

  ouvirMensagens: mensagens.ouvir,

  tratarEmSegundoPlano(tratador) {
    tratadorEmSegundoPlano = tratador;
  },

  // No message arrives while the page is closed, so none can open it.
  async mensagemInicial() {
    return undefined;
  },
};

function conectar(endereco: string, espera: number): void {
  const fluxo = new EventSource(endereco);
  desligar = () => fluxo.close();
  let proximaEspera = espera;
  fluxo.onopen = () => {
    proximaEspera = PRIMEIRA_ESPERA;
  };
  fluxo.onmessage = ({ data }) => receber(JSON.parse(data));
  fluxo.onerror = () => {
    // The browser has closed the stream for good: this back-end sends no push messages. Don't try again.
    if (fluxo.readyState === EventSource.CLOSED) return;
    // Try again at growing intervals. The browser alone would do so every few seconds as long as the device is offline.
    fluxo.close();
    const relogio = setTimeout(
      () => conectar(endereco, Math.min(proximaEspera * 2, MAIOR_ESPERA)),
      proximaEspera,
    );
    desligar = () => clearTimeout(relogio);
  };
}

function receber({ messageId, data = {} }: Partial<MensagemRemota>): void {
  const mensagem: MensagemRemota = { messageId, data };
  if (document.hidden && tratadorEmSegundoPlano) {
    void tratadorEmSegundoPlano(mensagem);
    return;
  }
  mensagens.emitir(mensagem);
}
