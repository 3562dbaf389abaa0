import { type RefObject, useLayoutEffect } from 'react';
import { View, type ViewProps } from 'react-native';
import { comOrdemDeLeitura, lidoEm } from '#/ui/ordemDeLeitura';

interface CelulaDaListaProps extends ViewProps {
  readonly ref: RefObject<View | null>;
  readonly index: number;
}

/**
 * A row of a list. Lists reuse the elements of rows that have left the screen, so the elements are soon in a different
 * order than the rows. This tells the browser the order on the screen.
 */
export function CelulaDaLista({ ref, index, style, ...props }: CelulaDaListaProps) {
  useLayoutEffect(() => {
    const linha = ref.current as unknown as HTMLElement | null;
    Object.assign(linha?.parentElement?.style ?? {}, comOrdemDeLeitura);
  }, [ref]);
  return <View ref={ref} {...props} style={[style, lidoEm(index)]} />;
}
