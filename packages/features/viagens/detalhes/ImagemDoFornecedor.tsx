import { useState } from 'react';
import { ajustes } from '#/platform/ajustes';
import { Figura, type FiguraProps } from '#/ui/avatares/Figura';

interface ImagemDoFornecedorProps extends Omit<FiguraProps, 'uri'> {
  /** Among the pictures of the travel agency, such as "HOTEL9.gif". */
  readonly arquivo: string;
}

/** A hotel or a rental company; those without a picture get the one that says so. */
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
