import { AppState } from 'react-native';

/** Waits until the app is in front again. */
export const voltaAoApp = (): Promise<void> =>
  new Promise((voltou) => {
    const inscricao = AppState.addEventListener('change', (estado) => {
      if (estado !== 'active') return;
      inscricao.remove();
      voltou();
    });
  });

/** Waits for that unless the app is there. The system's dialogs answer before they have gone. */
export const appNaFrente = async (): Promise<void> => {
  if (AppState.currentState !== 'active') await voltaAoApp();
};
