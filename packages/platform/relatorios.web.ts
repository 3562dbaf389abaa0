import { mascararTexto } from '#/base/textoParaLog';
import { ajustes } from './ajustes';
import { erroParaRelatorio } from './erroParaRelatorio';
import type { Relatorios } from './relatorios.tipos';

const MAXIMO_DE_LINHAS = 50;
const MAXIMO_DE_PENDENTES = 50;

let usuario: string | undefined;
const chaves: Record<string, string> = {};
const linhas: string[] = [];

const pendentes: string[] = [];
let enviando = false;
/** Only the local back-end takes reports. */
let recebidos = true;

export const relatorios: Relatorios = {
  coletaAtiva: true,
  ativarColeta() {},

  identificarUsuario(identificador) {
    usuario = mascararTexto(identificador);
  },
  definirChave(chave, valor) {
    chaves[chave] = mascararTexto(valor);
  },
  registrarLinha(linha) {
    linhas.push(mascararTexto(linha));
    if (linhas.length > MAXIMO_DE_LINHAS) linhas.shift();
  },

  registrarErro(erro, { motivo, fatal }) {
    const { texto, pilha } = erroParaRelatorio(erro);
    // biome-ignore lint/suspicious/noConsole: this is where developers read reports.
    if (__DEV__) console.error(motivo ?? 'erro', pilha || texto);
    if (!recebidos || pendentes.length === MAXIMO_DE_PENDENTES) return;
    const data = new Date().toJSON();
    pendentes.push(JSON.stringify({ data, texto, pilha, motivo, fatal, usuario, chaves, linhas }));
    void enviar();
  },

  enviarPendentes: () => void enviar(),
};

/** A report leaves the queue once the back-end has it; without a connection all wait for the next try. */
async function enviar(): Promise<void> {
  if (enviando) return;
  enviando = true;
  try {
    for (let relatorio = pendentes[0]; relatorio !== undefined; relatorio = pendentes[0]) {
      const { status } = await fetch(`${ajustes.enderecoDoBackend}/relatorios`, {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        credentials: 'omit',
        signal: AbortSignal.timeout(60_000),
        body: relatorio,
      });
      if (status >= 500) return;
      if (status === 404) {
        recebidos = false;
        pendentes.length = 0;
        return;
      }
      pendentes.shift();
    }
  } catch {
    // No connection.
  } finally {
    enviando = false;
  }
}
