import { Text, type TextStyle } from 'react-native';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';

interface TextoEsmaecidoProps {
  readonly texto: string;
  readonly opacidade: number;
  readonly cor?: string | undefined;
  /** The room there is, when not given. */
  readonly largura?: TextStyle['width'] | undefined;
  readonly tamanho?: number | undefined;
  readonly alinhamento?: TextStyle['textAlign'] | undefined;
}

/** A note that stays in the background, such as the app's version. */
export const TextoEsmaecido = ({
  texto,
  opacidade,
  cor = AppPalette.branco,
  largura = '100%',
  tamanho = estilosDeTexto.bodySmall.fontSize,
  alinhamento = 'left',
}: TextoEsmaecidoProps) => (
  <Text
    style={[
      estilosDeTexto.bodySmall,
      { color: cor, opacity: opacidade, width: largura, fontSize: tamanho, textAlign: alinhamento },
    ]}
  >
    {texto}
  </Text>
);
