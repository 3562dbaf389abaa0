import type { MD2Theme } from 'react-native-paper';
import { fonte } from './fontes';
import type { AppPalette } from './paleta';

/** The theme of Paper's own parts. What it has no place for is in `componentes/`, which wraps them. */
export function criarTema(cores: AppPalette): MD2Theme {
  return {
    dark: false,
    version: 2,
    isV3: false,
    animation: { scale: 1 },
    roundness: 10,
    colors: {
      primary: cores.primaria,
      accent: cores.secundaria,
      background: cores.fundo,
      surface: cores.branco,
      error: cores.erro,
      text: cores.preto87,
      onSurface: cores.textoCinza,
      disabled: cores.cinza,
      placeholder: cores.textoCinza,
      backdrop: cores.preto45,
      notification: cores.erro,
      tooltip: cores.preto87,
    },
    fonts: { regular: fonte(400), medium: fonte(500), light: fonte(300), thin: fonte(300) },
  };
}
