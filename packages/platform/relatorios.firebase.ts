import {
  getCrashlytics,
  log,
  recordError,
  sendUnsentReports,
  setAttribute,
  setCrashlyticsCollectionEnabled,
  setUserId,
} from '@react-native-firebase/crashlytics';
import { mascararTexto } from '#/base/textoParaLog';
import { erroParaRelatorio } from './erroParaRelatorio';
import type { Relatorios } from './relatorios.tipos';

/** The service counts as a crash the error that comes last before this time, in seconds. */
const HORA_DO_ERRO_FATAL = 'com.firebase.crashlytics.reactnative.fatal';

const tratadorDoApp = ErrorUtils.getGlobalHandler();
const crashlytics = getCrashlytics();
// The library has put a handler of its own in front, which would send errors with their secrets.
ErrorUtils.setGlobalHandler(tratadorDoApp);

export const relatorios: Relatorios = {
  get coletaAtiva() {
    return crashlytics.isCrashlyticsCollectionEnabled;
  },
  ativarColeta: () => semFalhar(setCrashlyticsCollectionEnabled(crashlytics, true)),

  identificarUsuario: (identificador) => semFalhar(setUserId(crashlytics, mascararTexto(identificador))),
  definirChave: (chave, valor) => semFalhar(setAttribute(crashlytics, chave, mascararTexto(valor))),
  registrarLinha: (linha) => log(crashlytics, mascararTexto(linha)),

  registrarErro(erro, { motivo, fatal }) {
    const { texto, pilha } = erroParaRelatorio(erro);
    const relatado = new Error(texto);
    // The library drops errors without a stack.
    if (pilha) relatado.stack = pilha;
    if (fatal) {
      const hora = String(Math.ceil(Date.now() / 1000) + 1);
      semFalhar(setAttribute(crashlytics, HORA_DO_ERRO_FATAL, hora));
    }
    recordError(crashlytics, relatado, motivo);
  },

  enviarPendentes: () => sendUnsentReports(crashlytics),
};

/** A report that fails must not become the next report. */
function semFalhar(chamada: Promise<unknown>): void {
  chamada.catch(() => {});
}
