/*
 * Lets people move and zoom a picture behind a square frame and turns the final position into a
 * cut, given as shares of the picture's size. The page first reads the picture's proportions,
 * because the frame needs them to start out fully covered. Confirming closes the page with the
 * cut, and `recortarImagem` wraps that in a function, so no pixels are cut until the caller runs
 * it.
 */
import { useEffect, useState } from 'react';
import { Animated, Image, Pressable, StyleSheet, View } from 'react-native';
import { GeneralException } from '#/base/falhas';
import { translate } from '#/core/i18n/traducoes';
import { imagens } from '#/platform/imagens';
import type { Tratamento } from '#/platform/imagens.tipos';
import { lerUriDaFoto } from '#/ui/avatares/uriDaImagem';
import { useAmpliacao } from '#/ui/avatares/useAmpliacao';
import { Botao } from '#/ui/componentes/Botao';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { AppPalette } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { type Fechar, mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { PaginaDeImagem } from './PaginaDeImagem';

type Recorte = NonNullable<Tratamento['recorte']>;

/**
 * Lets people choose a square part of a picture, by moving and zooming it. Gives a function that cuts it out, which may
 * take a moment, or nothing if they cancel.
 */
export async function recortarImagem(
  imagem: Uint8Array,
  ladoMaximo: number,
): Promise<(() => Promise<Uint8Array>) | undefined> {
  const uri = await lerUriDaFoto(imagem);
  const recorte = await mostrar<Recorte>(
    (escolher) => <RecorteDeImagemPage uri={uri} aoEscolher={escolher} />,
    { tipo: 'tela', rotulo: translate('editar_imagem') },
  );
  return (
    recorte &&
    (async () => {
      const recortada = await imagens.tratar(imagem, { recorte, ladoMaximo });
      // Turns a missing result into a rejection, so the caller gets either bytes or an error.
      if (!recortada) throw new GeneralException('O aparelho não lê esta imagem');
      return recortada;
    })
  );
}

interface RecorteProps {
  readonly uri: string;
  readonly aoEscolher: Fechar<Recorte>;
}

function RecorteDeImagemPage({ uri, aoEscolher }: RecorteProps) {
  const fechar = useFechar();
  // Nothing is drawn in the page until the size is known, since `Quadro` can't place the picture
  // without it.
  const [proporcao, definirProporcao] = useState<number>();
  useEffect(() => {
    Image.getSize(
      uri,
      (largura, altura) => definirProporcao(largura / altura),
      () => {
        // Closing without a cut gives the caller undefined, the same as when people cancel.
        fechar();
        exibirSnackBarFalha(translate('erro_carregar_imagem'));
      },
    );
  }, [uri, fechar]);
  return (
    <PaginaDeImagem aoVoltar={fechar} acoes={null} opcoes={[]}>
      {({ largura, altura }) =>
        proporcao && (
          <Quadro
            uri={uri}
            proporcao={proporcao}
            lado={Math.min(largura, altura - ALTURA_DO_BOTAO) - 2 * MARGEM}
            aoEscolher={aoEscolher}
          />
        )
      }
    </PaginaDeImagem>
  );
}

interface QuadroProps extends RecorteProps {
  /** The picture's width divided by its height. */
  readonly proporcao: number;
  readonly lado: number;
}

function Quadro({ uri, proporcao, lado, aoEscolher }: QuadroProps) {
  // The shorter side fills the frame exactly and the longer one sticks out. With `lado` 300, a
  // proportion of 1.5 gives 450 by 300, and 0.5 gives 300 by 600. The start position centres this:
  // (300 - 450) / 2 = -75 hides 75 on the left and on the right.
  const width = lado * Math.max(1, proporcao);
  const height = lado * Math.max(1, 1 / proporcao);
  const { quadro, gestos, aoTocar, transform, lerPosicao } = useAmpliacao({
    imagem: { width, height },
    inicial: { x: (lado - width) / 2, y: (lado - height) / 2, escala: 1 },
  });
  const confirmar = () => {
    // `x` and `y` place the picture's top left corner within the frame, so they are negative where
    // it sticks out. This relies on the transform's origin being that corner.
    const { x, y, escala } = lerPosicao();
    const [largura, altura] = [width * escala, height * escala];
    // Dividing by the drawn size makes the cut independent of the screen. With `lado` 300 and a
    // picture of 450 by 300 at scale 2, drawn as 900 by 600, an `x` of -300 and a `y` of -150 give
    // a left of 1/3, a top of 1/4, a width of 1/3 and a height of 1/2.
    aoEscolher({ esquerda: -x / largura, topo: -y / altura, largura: lado / largura, altura: lado / altura });
  };
  return (
    <View style={estilos.tudo}>
      <View ref={quadro} style={[estilos.quadro, { width: lado, height: lado }]} {...gestos}>
        <Animated.View style={{ width, height, transform, transformOrigin: 'top left' }}>
          <Pressable accessible={false} focusable={false} onPress={aoTocar}>
            <Image source={{ uri }} style={{ width, height }} aria-hidden />
          </Pressable>
        </Animated.View>
        {/* Shows the circle to which most places cut the picture. */}
        <View style={[StyleSheet.absoluteFill, estilos.circulo]} />
      </View>
      <Botao mode="contained" onPress={confirmar}>
        {translate('confirmar')}
      </Botao>
    </View>
  );
}

const MARGEM = 16;
/**
 * Taken off the height before the frame's side is chosen, so that the button still fits below. An
 * area of 400 by 500 gives min(400, 432) - 2 * 16 = 368.
 */
const ALTURA_DO_BOTAO = 68;

const estilos = StyleSheet.create({
  tudo: { alignSelf: 'center', gap: 24 },
  quadro: { overflow: 'hidden' },
  circulo: { borderWidth: 2, borderColor: AppPalette.branco70, borderRadius: 1000, pointerEvents: 'none' },
});
