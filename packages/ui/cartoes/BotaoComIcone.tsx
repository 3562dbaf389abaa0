import { Pressable, StyleSheet, Text } from 'react-native';
import { icone, type NomeDoIcone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';

interface BotaoComIconeProps {
  readonly icone: NomeDoIcone;
  readonly rotulo: string;
  /** What the button belongs to, for screen readers: the same button stands under many cards. */
  readonly descricao?: string | undefined;
  readonly aoTocar: () => void;
  /** The colour of the letters; the app's own when not given. */
  readonly cor?: string;
  /** For a button that opens a part of the card: whether that part is open. */
  readonly expandido?: boolean;
  /** Emphasises the button that people should most likely press. */
  readonly emDestaque?: boolean;
}

/** A button under a card. Several of them share the width. */
export function BotaoComIcone({
  icone: nome,
  rotulo,
  descricao,
  aoTocar,
  cor,
  expandido,
  emDestaque = false,
}: BotaoComIconeProps) {
  const { primaria, sobrePrimaria } = usePaleta();
  const letras = emDestaque ? sobrePrimaria : (cor ?? primaria);
  return (
    <Pressable
      role="button"
      aria-label={descricao}
      {...(expandido !== undefined && { 'aria-expanded': expandido })}
      onPress={aoTocar}
      style={({ pressed }) => [
        estilos.botao,
        emDestaque && { backgroundColor: primaria },
        pressed && estilos.tocado,
      ]}
    >
      {icone(nome)({ size: 20, color: letras })}
      <Text style={[estilos.texto, { color: letras }]}>{rotulo}</Text>
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  botao: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 44,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderTopWidth: 1,
    borderColor: AppPalette.preto12,
  },
  tocado: { opacity: 0.7 },
  texto: { ...estilosDeTexto.titleMedium, ...fonte(500), flexShrink: 1, lineHeight: 18 },
});
