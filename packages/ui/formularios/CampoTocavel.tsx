/*
 * Draws a pressable row that shows the present choice or, without one, a request to choose, and
 * leaves the choosing itself to its parent. The component keeps no choice of its own: a tap calls
 * aoTocar, the clear button calls aoLimpar, and the new text comes back through valor. A failure
 * colours the border, appears below the row and reaches screen readers as a description, a hint
 * and an announcement.
 */
import { useId } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useAnuncio } from '#/ui/useAnuncio';

interface CampoTocavelProps {
  readonly rotulo: string;
  /** The text of the present choice, if there is one. */
  readonly valor: string | undefined;
  /** The text of the empty field, which asks for a choice. */
  readonly pedido: string;
  readonly falha?: string | undefined;
  readonly aoTocar: () => void;
  /** Adds a button that removes the choice. */
  readonly aoLimpar?: (() => void) | undefined;
  readonly habilitado?: boolean;
}

/** Looks like a text field, but opens something when it is tapped. */
export function CampoTocavel({
  rotulo,
  valor,
  pedido,
  falha,
  aoTocar,
  aoLimpar,
  habilitado = true,
}: CampoTocavelProps) {
  const id = useId();
  const { primaria } = usePaleta();
  // Only a missing valor falls back to the request; an empty text would be shown as it is.
  const texto = valor ?? pedido;
  // The label goes first because the message alone wouldn't tell listeners which field is wrong.
  useAnuncio(falha && `${rotulo}: ${falha}`);
  // A disabled or empty field gets no clear button. When the button shows, it lies over the
  // chevron, which turns transparent but keeps its space, so the text's width stays the same.
  const limpavel = habilitado && aoLimpar !== undefined && valor !== undefined;
  return (
    <View>
      <Pressable
        role="button"
        aria-haspopup="dialog"
        aria-label={`${rotulo}: ${texto}`}
        {...(falha && { 'aria-describedby': id, accessibilityHint: falha })}
        disabled={!habilitado}
        onPress={aoTocar}
        style={({ pressed }) => [estilos.campo, falha && estilos.errado, pressed && estilos.tocado]}
      >
        <View style={estilos.textos}>
          <Text style={estilos.rotulo}>{rotulo}</Text>
          <Text style={[estilos.valor, (valor === undefined || !habilitado) && estilos.pedido]}>{texto}</Text>
        </View>
        <View style={(limpavel || !habilitado) && estilos.semSinal}>
          {icone('chevron-right')({ size: 24, color: primaria })}
        </View>
      </Pressable>
      {limpavel && (
        <BotaoDeIcone
          icon={icone('close')}
          iconColor={textoCinza}
          accessibilityLabel={`${translate('limpar')}: ${rotulo}`}
          onPress={aoLimpar}
          style={estilos.limpar}
        />
      )}
      {falha && (
        <Text id={id} role="alert" style={estilos.falha}>
          {falha}
        </Text>
      )}
    </View>
  );
}

const { neutras, preto12, preto87, textoCinza, erro, transparente } = AppPalette;
/**
 * The border is 1 wide even without a failure, only transparent, so that an error changes its
 * colour and moves nothing.
 */
const estilos = StyleSheet.create({
  campo: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 60,
    paddingLeft: 15,
    paddingRight: 12,
    paddingVertical: 10,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: transparente,
    backgroundColor: neutras.quaseBranco,
  },
  tocado: { backgroundColor: preto12 },
  errado: { borderColor: erro },
  textos: { flex: 1, gap: 2 },
  rotulo: { ...estilosDeTexto.rotuloDoCampo, lineHeight: 16, color: textoCinza },
  valor: { ...estilosDeTexto.campo, lineHeight: 20, color: preto87 },
  pedido: { color: textoCinza },
  semSinal: { opacity: 0 },
  limpar: { position: 'absolute', right: 2, top: 8, margin: 0 },
  falha: {
    ...estilosDeTexto.bodyMedium,
    lineHeight: 17,
    paddingHorizontal: 16,
    paddingTop: 4,
    color: erro,
  },
});
