import type { ComponentProps } from 'react';
import { FAB } from 'react-native-paper';
import { usePaleta } from '#/ui/paleta';

/** Paper's floating button in the app's look. */
export function BotaoFlutuante({ style, ...props }: ComponentProps<typeof FAB>) {
  const { primaria, sobrePrimaria } = usePaleta();
  return (
    <FAB
      color={sobrePrimaria}
      uppercase={false}
      {...props}
      style={[{ backgroundColor: primaria, borderRadius: 28 }, style]}
    />
  );
}
