import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { DialogoSimNao, type RespostasDoDialogo } from './DialogoSimNao';

interface Descricao<R> extends RespostasDoDialogo<R> {
  readonly titulo?: string | undefined;
  /** The amount in question, if the answer moves money. It stands out. */
  readonly quantia?: string | undefined;
  readonly descricao: ReactNode;
}

/**
 * Asks a yes-or-no question. Gives true for "yes", false for "no", and nothing if people close the dialog without an
 * answer.
 *
 *   if (await mostrarDialogoDescricao({ descricao: translate('sair_do_app') })) sair();
 */
export const mostrarDialogoDescricao = <R = true>(
  pergunta: Descricao<R>,
): ReturnType<typeof mostrar<R | false>> =>
  mostrar<R | false>(<DialogoDescricao {...pergunta} />, {
    tipo: 'dialogo',
    rotulo: pergunta.titulo ?? (typeof pergunta.descricao === 'string' ? pergunta.descricao : undefined),
  });

const DialogoDescricao = <R,>({ titulo, quantia, descricao, ...respostas }: Descricao<R>) => (
  <View style={estilos.dialogo}>
    {titulo !== undefined && (
      <Text role="heading" style={estilos.titulo}>
        {titulo}
      </Text>
    )}
    {quantia !== undefined && (
      <Text maxFontSizeMultiplier={1.2} style={estilos.quantia}>
        {quantia}
      </Text>
    )}
    {typeof descricao === 'string' ? <Text style={estilos.descricao}>{descricao}</Text> : descricao}
    <DialogoSimNao {...respostas} />
  </View>
);

const estilos = StyleSheet.create({
  dialogo: { gap: 12 },
  titulo: {
    ...estilosDeTexto.headlineSmall,
    lineHeight: 28,
    color: AppPalette.preto87,
    textAlign: 'center',
  },
  quantia: {
    // On a phone of 360 points, "R$ 1.234.567,89" just fits with large letters.
    ...fonte(700),
    fontSize: 26,
    color: AppPalette.preto87,
    textAlign: 'center',
  },
  descricao: {
    ...estilosDeTexto.bodyLarge,
    lineHeight: 21,
    color: AppPalette.textoCinza,
    textAlign: 'center',
  },
});
