import type { ReactElement } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useAoAbrir, useAoMudar, useBlocDaTela, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { estilosDeTexto } from '#/ui/fontes';
import { usePaleta } from '#/ui/paleta';
import { ImagemEmCacheRepository } from './ImagemEmCacheRepository';
import { QuelvarImagemCubit } from './QuelvarImagemCubit';
import { VisualizadorDeImagem } from './VisualizadorDeImagem';

interface ImagemDeBytesProps {
  readonly url: string;
  /** What the picture shows, for screen readers. */
  readonly rotulo?: string | undefined;
  readonly largura?: number | undefined;
  readonly altura?: number | undefined;
  /** Shows nothing if the picture can't be loaded. */
  readonly esconderErro?: boolean | undefined;
  /** Called with the picture, and again whenever another one takes its place. */
  readonly aoMostrar?: ((imagem: Uint8Array) => void) | undefined;
  /** Draws the picture. When not given, a viewer with zoom does. */
  readonly desenhar?: ((imagem: Uint8Array) => ReactElement) | undefined;
}

/** A picture from the network. If it is stored on the device, that one shows until the new one has come. */
export const ImagemDeBytes = (props: ImagemDeBytesProps) => <Imagem key={props.url} {...props} />;

function Imagem({ url, esconderErro, aoMostrar, desenhar, ...quadro }: ImagemDeBytesProps) {
  const bloc = useBlocDaTela((ler) => new QuelvarImagemCubit(url, ler(ImagemEmCacheRepository)));
  const [{ caso, imagem }, enviar] = useEstado(bloc);
  const { primaria, erro } = usePaleta();
  useAoMudar(bloc, (state, anterior) => {
    if (state.imagem && state.imagem !== anterior.imagem) aoMostrar?.(state.imagem);
  });
  const carregar = () => enviar({ caso: 'CarregarImagemEvent' });
  useAoAbrir(carregar);
  if (imagem) return desenhar ? desenhar(imagem) : <VisualizadorDeImagem imagem={imagem} {...quadro} />;
  if (caso !== 'ImagemErro' && caso !== 'ImagemAtualizada') return <IndicadorDeCarregamento cor={primaria} />;
  if (esconderErro) return null;
  return (
    <View style={estilos.falha}>
      <Text style={[estilos.erro, { color: erro }]}>{translate('erro_carregar_imagem')}</Text>
      <Botao mode="contained" onPress={carregar}>
        {translate('tentar_novamente')}
      </Botao>
    </View>
  );
}

const estilos = StyleSheet.create({
  falha: { alignItems: 'center', gap: 12, padding: 16 },
  erro: { ...estilosDeTexto.bodyMedium, textAlign: 'center' },
});
