import { Image } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { imagensDoTempo } from '#/ui/imagensDoTempo';
import { descricaoDoTempo } from './tempos';

interface IconeDoTempoProps {
  /** The weather service's code. */
  readonly codigo: number;
  readonly tamanho?: number;
}

/** The picture for a kind of weather, with a name for screen readers. */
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
