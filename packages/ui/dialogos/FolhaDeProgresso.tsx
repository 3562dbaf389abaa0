import { type ReactNode, useEffect } from 'react';
import type { Observable } from 'rxjs';
import { useFechar } from '#/ui/sobreposicoes/contexto';

interface FolhaDeProgressoProps {
  readonly terminou: Observable<unknown>;
  readonly children: ReactNode;
}

/** Stays open until the work that it tells of is done. */
export function FolhaDeProgresso({ terminou, children }: FolhaDeProgressoProps) {
  const fechar = useFechar();
  useEffect(() => {
    const assinatura = terminou.subscribe(() => fechar());
    return () => assinatura.unsubscribe();
  }, [terminou, fechar]);
  return children;
}
