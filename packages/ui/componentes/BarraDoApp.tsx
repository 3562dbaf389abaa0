import { StatusBar } from 'expo-status-bar';
import { Children, type ComponentProps, cloneElement, isValidElement, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Appbar } from 'react-native-paper';
import { semDisco } from './semDisco';

/** Paper's `Appbar.Header` in the app's look; it takes the same children. */
export const BarraDoApp = ({ children, ...props }: ComponentProps<typeof Appbar.Header>) => (
  <>
    <StatusBar style="light" />
    <Appbar.Header {...props}>{Children.toArray(children).map(ajustar)}</Appbar.Header>
  </>
);

const ajustar = (parte: ReactNode, lugar: number): ReactNode =>
  isValidElement<ComponentProps<typeof Appbar.Content>>(parte) && parte.type === Appbar.Content
    ? cloneElement(parte, { style: [lugar > 0 && estilos.titulo, parte.props.style] })
    : semDisco(parte);

// After the way back: room for all of it beside three signs on a narrow phone.
const estilos = StyleSheet.create({ titulo: { marginLeft: -12 } });
