import { Image } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { imagensDoTempo } from '#/ui/imagensDoTempo';
import { descricaoDoTempo } from './tempos';

interface IconeDoTempoProps {
  /** The weather service's number. */
  readonly codigo: number;
  readonly tamanho?: number;
}

/** Sun, clouds, rain … Screen readers hear its name. */
export function IconeDoTempo({ codigo, tamanho = 20 }: IconeDoTempoProps) {
  const { imagem, descricao } = descricaoDoTempo(codigo);
  return (
    <Image
      role="img"
      aria-label={translate(descricao)}
      source={imagensDoTempo[imagem]}
      resizeMode="contain"
      style={{ width: tamanho, height: tamanho }}
    />
  );
}
