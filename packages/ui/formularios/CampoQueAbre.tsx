import { useId } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useCampo, useFalha } from './useCampo';

interface CampoQueAbreProps<V extends object, N extends keyof V> {
  readonly formulario: Formulario<V>;
  readonly nome: N;
  readonly textoDe: (valor: NonNullable<V[N]>) => string;
  /** Asks for a choice as long as there is none. */
  readonly pedido: string;
  /** Shows a sheet or a dialog, and gives what people choose there, if anything. */
  readonly escolher: (atual: V[N]) => Promise<V[N] | undefined>;
}

/** A field whose value is chosen elsewhere: a day, a currency, a plan … */
export function CampoQueAbre<V extends object, N extends keyof V>({
  formulario,
  nome,
  textoDe,
  pedido,
  escolher,
}: CampoQueAbreProps<V, N>) {
  const [valor, alterar] = useCampo(formulario, nome);
  const falha = useFalha(formulario, nome);
  const id = useId();
  const { primaria } = usePaleta();
  const rotulo = translate(formulario.campos[nome].rotulo);
  const texto = valor ? textoDe(valor) : pedido;
  const abrir = async () => {
    const escolhido = await escolher(valor);
    if (escolhido !== undefined) alterar(escolhido);
  };
  return (
    <View>
      <Pressable
        role="button"
        aria-haspopup="dialog"
        aria-label={`${rotulo}: ${texto}`}
        {...(falha && { 'aria-describedby': id, accessibilityHint: falha })}
        onPress={abrir}
        style={({ pressed }) => [estilos.campo, falha && estilos.errado, pressed && estilos.tocado]}
      >
        <View style={estilos.textos}>
          <Text style={estilos.rotulo}>{rotulo}</Text>
          <Text style={[estilos.valor, !valor && estilos.pedido]}>{texto}</Text>
        </View>
        {icone('chevron-right')({ size: 24, color: primaria })}
      </Pressable>
      {falha && (
        <Text id={id} role="alert" style={estilos.falha}>
          {falha}
        </Text>
      )}
    </View>
  );
}

const { neutras, preto12, preto87, textoCinza, erro, transparente } = AppPalette;
const estilos = StyleSheet.create({
  campo: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 60,
    paddingLeft: 16,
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
  rotulo: { ...estilosDeTexto.bodySmall, lineHeight: 16, color: textoCinza },
  valor: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: preto87 },
  pedido: { color: textoCinza },
  falha: {
    ...estilosDeTexto.bodyMedium,
    lineHeight: 17,
    paddingHorizontal: 16,
    paddingTop: 4,
    color: erro,
  },
});
