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

/** The key of the time, in seconds, of a fatal error. The service counts the last error before it as a crash. */
const HORA_DO_ERRO_FATAL = 'com.firebase.crashlytics.reactnative.fatal';

const tratadorDoApp = ErrorUtils.getGlobalHandler();
const crashlytics = getCrashlytics();
// The library has installed its own handler, which would send errors with their secrets. Put the app's handler back.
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
    // Keep our masked stack; the library ignores errors without any.
    if (pilha) relatado.stack = pilha;
    if (fatal) {
      const hora = String(Math.ceil(Date.now() / 1000) + 1);
      semFalhar(setAttribute(crashlytics, HORA_DO_ERRO_FATAL, hora));
    }
    recordError(crashlytics, relatado, motivo);
  },

  enviarPendentes: () => sendUnsentReports(crashlytics),
};

/** Ignores the failure of a report: otherwise it would be reported, too. */
function semFalhar(chamada: Promise<unknown>): void {
  chamada.catch(() => {});
}
