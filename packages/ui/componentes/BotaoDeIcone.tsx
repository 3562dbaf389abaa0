import type { ComponentProps } from 'react';
import { IconButton } from 'react-native-paper';

/** Paper's icon button without the white disc that it gets in the browser. */
export const BotaoDeIcone = (props: ComponentProps<typeof IconButton>) => (
  <IconButton containerColor="transparent" {...props} />
);
