import { useEffect, useState } from 'react';
import { Figura, type FiguraProps } from './Figura';
import { lerUriDaFoto } from './uriDaImagem';

export interface FotoProps extends Omit<FiguraProps, 'uri'> {
  readonly imagem: Uint8Array;
}

/** A photo of any size. While a new one is loading, the former one stays. */
export function Foto({ imagem, ...figura }: FotoProps) {
  const [uri, definirUri] = useState<string>();
  useEffect(() => {
    let atual = true;
    void lerUriDaFoto(imagem).then((nova) => {
      if (atual) definirUri(nova);
    });
    return () => {
      atual = false;
    };
  }, [imagem]);
  return uri && <Figura {...figura} uri={uri} />;
}
