import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { ESPACO_ENTRE_CARTOES } from '#/ui/componentes/Cartao';
import { CelulaDaLista } from './CelulaDaLista';

/** A row of a list with the space below its card: a separator would be one more view for each. */
export const CelulaDeCartao = ({ style, ...props }: ComponentProps<typeof CelulaDaLista>) => (
  <CelulaDaLista {...props} style={[style, estilos.celula]} />
);

const estilos = StyleSheet.create({ celula: { paddingBottom: ESPACO_ENTRE_CARTOES } });
