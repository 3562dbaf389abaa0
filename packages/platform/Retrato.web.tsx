import type { CSSProperties } from 'react';

interface RetratoProps {
  readonly uri: string;
}

/** Lists have many, and React Native's own measures each and draws it three times while it loads. */
export const Retrato = ({ uri }: RetratoProps) => <img src={uri} alt="" draggable={false} style={estilo} />;

const estilo: CSSProperties = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  objectFit: 'cover',
};
