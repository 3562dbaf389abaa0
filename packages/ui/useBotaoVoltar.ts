import { useEffect, useEffectEvent } from 'react';
import { botaoVoltar } from '#/platform/botaoVoltar';

/** While `aberto`, the phone's or the browser's back button closes this, unless something newer is open. */
export function useBotaoVoltar(aberto: boolean, aoVoltar: () => void): void {
  const voltar = useEffectEvent(aoVoltar);
  useEffect(() => (aberto ? botaoVoltar.ouvir(() => voltar()) : undefined), [aberto]);
}
