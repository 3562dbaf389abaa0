import { NavigationContainerRefContext } from '@react-navigation/native';
import { useContext, useLayoutEffect, useSyncExternalStore } from 'react';
import { definirLeitorDeRota } from './sobreposicoes';

/** The keys of the open screens, the front one last. Outside a navigation container there are none. */
export function useRotas(): readonly string[] {
  const navegacao = useContext(NavigationContainerRefContext);
  const lerRotas = () =>
    navegacao
      ?.getRootState()
      ?.routes.map(({ key }) => key)
      .join('\n') ?? '';
  const rotas = useSyncExternalStore(
    (ouvinte) => navegacao?.addListener('state', ouvinte) ?? (() => undefined),
    lerRotas,
  );
  useLayoutEffect(() => {
    definirLeitorDeRota(() => navegacao?.getRootState()?.routes.at(-1)?.key ?? '');
    return () => definirLeitorDeRota(() => '');
  }, [navegacao]);
  return rotas.split('\n');
}
