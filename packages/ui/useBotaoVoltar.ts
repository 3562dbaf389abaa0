import { useEffect, useEffectEvent } from 'react';
import { botaoVoltar } from '#/platform/botaoVoltar';

/** Calls `aoVoltar` when people press the back button while `aberto` is true, unless something newer is open. */
export function useBotaoVoltar(aberto: boolean, aoVoltar: () => void): void {
  const voltar = useEffectEvent(aoVoltar);
  useEffect(() => (aberto ? botaoVoltar.ouvir(() => voltar()) : undefined), [aberto]);
}
