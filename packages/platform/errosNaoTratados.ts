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
      // In a release it would end the app.
      if (__DEV__) telaDeErro(erro, fatal);
    });
    // While developing, React Native follows the promises itself and shows what they throw.
    if (__DEV__) return;
    (HermesInternal as Hermes).enablePromiseRejectionTracker?.({
      allRejections: true,
      onUnhandled: (_id, erro) => ouvinte(erro),
    });
  },
};
