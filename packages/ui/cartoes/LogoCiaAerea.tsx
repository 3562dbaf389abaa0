import { Image, type ImageSourcePropType } from 'react-native';
import { logosDasCias } from '#/ui/logosDasCias';

const logos = new Map<string, ImageSourcePropType>(Object.entries(logosDasCias));

interface LogoCiaAereaProps {
  /** As the back-end writes it, in any letter case. */
  readonly cia: string;
  readonly altura: number;
  /** The square mark without lettering. */
  readonly puro?: boolean | undefined;
}

/** An airline's mark; nothing for one that has none here. */
export function LogoCiaAerea({ cia, altura, puro }: LogoCiaAereaProps) {
  const nome = cia.toUpperCase();
  const logo = logos.get(puro ? `${nome}_PURO` : nome);
  if (!logo) return null;
  return (
    <Image
      source={logo}
      role="img"
      aria-label={nome}
      resizeMode="contain"
      style={{ height: altura, width: puro ? altura : 2 * altura }}
    />
  );
}
