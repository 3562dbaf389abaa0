/*
 * Draws the photo of a person in the ranking by turning the image id into a URL; without an id,
 * `foto` is undefined and FotoUsuario has just the name to go by.
 */
import type { ComponentProps } from 'react';
import type { UsuarioDoRanking } from '#/models/ranking';
import { FotoUsuario } from '#/ui/avatares/FotoUsuario';
import { urlImagemComprovante } from '#/ui/fotos/ImagemService';

interface FotoDoRankingProps
  extends Pick<ComponentProps<typeof FotoUsuario>, 'raio' | 'corDaBorda' | 'larguraDaBorda'> {
  readonly usuario: UsuarioDoRanking;
}

export const FotoDoRanking = ({ usuario: { nome, idImagemPerfil }, ...props }: FotoDoRankingProps) => (
  <FotoUsuario
    nome={nome}
    foto={idImagemPerfil ? urlImagemComprovante(idImagemPerfil) : undefined}
    {...props}
  />
);
