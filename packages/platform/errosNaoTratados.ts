import type { ErrosNaoTratados } from './errosNaoTratados.tipos';

interface Hermes {
  enablePromiseRejectionTracker?(opcoes: {
    allRejections: boolean;
    onUnhandled(id: number, erro: unknown): void;
  }): void;
}

export const errosNaoTratados: ErrosNaoTratados = {
  ouvir(ouvinte) {
    const telaDeErro = ErrorUtils.getGlobalHandler();
    ErrorUtils.setGlobalHandler((erro, fatal) => {
      ouvinte(erro);
      // React Native's own handler shows the error while developing, but would end a release.
      if (__DEV__) telaDeErro(erro, fatal);
    });
    // While developing, React Native already shows the errors of promises.
    if (__DEV__) return;
    (HermesInternal as Hermes).enablePromiseRejectionTracker?.({
      allRejections: true,
      onUnhandled: (_id, erro) => ouvinte(erro),
    });
  },
};
