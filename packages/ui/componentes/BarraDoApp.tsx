import { StatusBar } from 'expo-status-bar';
import { Children, type ComponentProps } from 'react';
import { Appbar } from 'react-native-paper';
import { semDisco } from './semDisco';

/** Paper's `Appbar.Header` in the app's look; it takes the same children. */
export const BarraDoApp = ({ children, ...props }: ComponentProps<typeof Appbar.Header>) => (
  <>
    <StatusBar style="light" />
    <Appbar.Header {...props}>{Children.map(children, semDisco)}</Appbar.Header>
  </>
);
