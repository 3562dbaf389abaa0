import type { CSSProperties } from 'react';

interface RetratoProps {
  readonly uri: string;
}

/**
 * Not React Native's `Image`: it measures each picture and draws it three times while it loads, and lists have many.
 */
export const Retrato = ({ uri }: RetratoProps) => <img src={uri} alt="" draggable={false} style={estilo} />;

const estilo: CSSProperties = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  objectFit: 'cover',
};
