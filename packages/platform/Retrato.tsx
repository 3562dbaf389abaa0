import { Image, StyleSheet } from 'react-native';

interface RetratoProps {
  readonly uri: string;
}

/** A photo that fills the space around it. Screen readers pass it over. */
export const Retrato = ({ uri }: RetratoProps) => (
  <Image source={{ uri }} style={StyleSheet.absoluteFill} resizeMode="cover" />
);
