import { useTecladoAberto } from './useTecladoAberto';

/** Whether people are typing: on phones, the keyboard is open. */
export const useDigitando = (): boolean => useTecladoAberto();
