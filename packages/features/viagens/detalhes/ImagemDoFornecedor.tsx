import { useState } from 'react';
import { ajustes } from '#/platform/ajustes';
import { Figura, type FiguraProps } from '#/ui/avatares/Figura';

interface ImagemDoFornecedorProps extends Omit<FiguraProps, 'uri'> {
  /** The name of the picture's file at the travel agency, such as "HOTEL9.gif". */
  readonly arquivo: string;
}

/** The picture of a hotel or a car rental. If there is none, a picture that says so. */
export function ImagemDoFornecedor({ arquivo, ...props }: ImagemDoFornecedorProps) {
  const [semImagem, definirSemImagem] = useState(false);
  const nome = semImagem ? 'no-images.jpg' : arquivo;
  return (
    <Figura
      {...props}
      uri={`${ajustes.enderecoDoBackend}/travel/img/${nome}`}
      aoFalhar={() => definirSemImagem(true)}
    />
  );
}
