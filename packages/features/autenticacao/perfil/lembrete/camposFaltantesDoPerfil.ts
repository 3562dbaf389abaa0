import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { Usuario } from '#/models/usuarios';

interface Falta {
  readonly campo: ChaveDeTraducao;
  /** Why people should fill it in. */
  readonly motivo: ChaveDeTraducao;
}

/** What the profile lacks, of the things that help people most. */
export const camposFaltantesDoPerfil = ({ imagemPerfil, enderecoResidencia }: Usuario): readonly Falta[] => [
  ...(imagemPerfil
    ? []
    : [{ campo: 'imagem_perfil', motivo: 'explicacao_importancia_preencher_imagem_perfil' } as const]),
  ...(enderecoResidencia
    ? []
    : [{ campo: 'endereco_residencia', motivo: 'explicacao_importancia_preencher_endereco' } as const]),
];
