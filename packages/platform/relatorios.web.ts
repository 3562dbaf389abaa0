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
/** False once the back-end has refused reports: only the local one takes them. */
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

/** Sends the waiting reports. Each stays in the queue until the back-end has it. */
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
    // No connection: the reports wait for the next attempt.
  } finally {
    enviando = false;
  }
}
