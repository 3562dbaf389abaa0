import { Image, StyleSheet } from 'react-native';

interface RetratoProps {
  readonly uri: string;
}

/** A photo that fills what it stands in. It says nothing to screen readers. */
export const Retrato = ({ uri }: RetratoProps) => (
  <Image source={{ uri }} style={StyleSheet.absoluteFill} resizeMode="cover" />
);
