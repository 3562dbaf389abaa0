import { type RefObject, useLayoutEffect } from 'react';
import { View, type ViewProps } from 'react-native';
import { comOrdemDeLeitura, lidoEm } from '#/ui/ordemDeLeitura';

interface CelulaDaListaProps extends ViewProps {
  readonly ref: RefObject<View | null>;
  readonly index: number;
}

/**
 * A row of a list. Lists use the elements of rows that have left the screen again, so their order in the page soon has
 * nothing to do with that on the screen. This tells the browser the right one.
 */
export function CelulaDaLista({ ref, index, style, ...props }: CelulaDaListaProps) {
  useLayoutEffect(() => {
    const linha = ref.current as unknown as HTMLElement | null;
    Object.assign(linha?.parentElement?.style ?? {}, comOrdemDeLeitura);
  }, [ref]);
  return <View ref={ref} {...props} style={[style, lidoEm(index)]} />;
}
