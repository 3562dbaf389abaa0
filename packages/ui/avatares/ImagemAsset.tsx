import { Image, type ImageSourcePropType } from 'react-native';
import { imagens } from '#/ui/imagens';

type SemVariante<N> = N extends `${infer Nome}_quelvar` ? Nome : N;

/** The name of a picture's file, such as "sem_conexao", without the ending that marks the product's own variant. */
export type NomeDaImagem = SemVariante<keyof typeof imagens>;

const porNome: Readonly<Record<string, ImageSourcePropType>> = imagens;

interface ImagemAssetProps {
  readonly nome: NomeDaImagem;
  readonly largura: number;
}

/** A picture that comes with the app. It only decorates, since its meaning is written beside it. */
export const ImagemAsset = ({ nome, largura }: ImagemAssetProps) => (
  <Image
    aria-hidden
    source={porNome[`${nome}_quelvar`] ?? porNome[nome]}
    resizeMode="contain"
    style={{ width: largura, height: largura, alignSelf: 'center' }}
  />
);
