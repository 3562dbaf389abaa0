import { Image, type ImageSourcePropType } from 'react-native';
import { logosDasCias } from '#/ui/logosDasCias';

const logos = new Map<string, ImageSourcePropType>(Object.entries(logosDasCias));

interface LogoCiaAereaProps {
  /** The airline's code, in upper or lower case. */
  readonly cia: string;
  readonly altura: number;
  /** Shows the square logo without the airline's name. */
  readonly puro?: boolean | undefined;
}

/** An airline's logo; nothing if the app has none. */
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
