/*
 * Draws two options as a radio group bound to the form's `idaEVolta` field. The field is the only
 * place the choice is kept: a press writes to it, and the value read back decides which option
 * looks and is announced as chosen.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { useCampo } from '#/ui/formularios/useCampo';
import { AppPalette, usePaleta } from '#/ui/paleta';
import type { DadosDaBusca } from './dadosDaBusca';

/**
 * The order here is the order on screen. Each `rotulo` is both the translation key and the React
 * key, so it must stay unique.
 */
const TIPOS = [
  { rotulo: 'ida_e_volta', valor: true },
  { rotulo: 'somente_ida', valor: false },
] as const;

/** Lets people choose between a round trip and one way. */
export function TipoDeViagem({ formulario }: { readonly formulario: Formulario<DadosDaBusca> }) {
  const [idaEVolta, alterar] = useCampo(formulario, 'idaEVolta');
  const { primaria, sobrePrimaria } = usePaleta();
  return (
    <View role="radiogroup" aria-label={translate('opcao_adicionar_viagem_aerea')} style={estilos.grupo}>
      {TIPOS.map(({ rotulo, valor }) => {
        // Both sides are booleans, so exactly one option matches: with `idaEVolta` false, the
        // first compares true with false and the second false with false.
        const escolhido = valor === idaEVolta;
        return (
          <Pressable
            key={rotulo}
            role="radio"
            aria-checked={escolhido}
            onPress={() => alterar(valor)}
            style={[estilos.tipo, escolhido && { backgroundColor: primaria }]}
          >
            <Text style={[estilos.texto, escolhido && { color: sobrePrimaria }]}>{translate(rotulo)}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const estilos = StyleSheet.create({
  grupo: {
    flexDirection: 'row',
    padding: 4,
    borderRadius: 20,
    backgroundColor: AppPalette.neutras.quaseBranco,
  },
  tipo: { flex: 1, minHeight: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 16 },
  texto: { ...estilosDeTexto.titleMedium, ...fonte(500), color: AppPalette.preto87, textAlign: 'center' },
});
