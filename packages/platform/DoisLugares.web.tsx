/*
 * Leaves the movement to a CSS transition: `noOutro` adds or removes the transform, and the
 * browser animates the difference.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { DoisLugaresProps } from './DoisLugares.tipos';

export const DoisLugares = ({ noOutro, outro, style, ...props }: DoisLugaresProps) => (
  <View {...props} style={[style, estilos.movimento, noOutro && { transform: outro }]} />
);

const estilos = StyleSheet.create({
  movimento: { transitionProperty: 'transform', transitionDuration: '150ms' } as ViewStyle,
});
