/*
 * Draws one foldable section of the profile form. `Secao` takes the field names from
 * `camposDaSecao`, and `Lugar` decides for each whether it is shown, how wide it is and whether it
 * can be edited. Both subscribe to the form, so failures and dependent fields appear without the
 * page drawing anew.
 */
import { type ComponentProps, useState, useSyncExternalStore } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { DepoisDoVisivel } from '#/ui/componentes/DepoisDoVisivel';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { CampoDoPerfil } from './CampoDoPerfil';
import {
  camposDaSecao,
  type DadosDoPerfil,
  desenhoDoCampo,
  type NomeDoCampo,
  type SecaoDoPerfil,
} from './dadosDoPerfil';

interface SecaoProps {
  readonly secao: SecaoDoPerfil;
  readonly formulario: Formulario<DadosDoPerfil>;
  readonly habilitada?: boolean;
}

/** How many fields a large phone shows at most. The others are drawn later. */
const CABEM = 10;

/** A section of the profile. People can fold it, unless one of its fields has a wrong value. */
export function Secao({ secao, formulario, habilitada = true }: SecaoProps) {
  const nomes = camposDaSecao(secao);
  const [aberta, abrir] = useState(true);
  // The snapshot is a plain boolean, so typing redraws the section only when its first failure
  // appears or its last one goes.
  const temFalha = useSyncExternalStore(formulario.ouvirNaTela, () =>
    nomes.some((nome) => formulario.falha(nome) !== undefined),
  );
  // A failure overrides folding. Pressing the title meanwhile still sets `aberta` to false, so the
  // section folds once the last failure is corrected.
  const visivel = aberta || temFalha;
  const { primaria } = usePaleta();
  // Used for both halves of the list: of 12 fields, 10 are drawn at once and 2 afterwards.
  const desenhar = (nome: NomeDoCampo) => (
    <Lugar key={nome} nome={nome} formulario={formulario} habilitado={habilitada} />
  );
  return (
    <View style={estilos.secao}>
      <Pressable
        role="button"
        aria-expanded={visivel}
        onPress={() => abrir(!visivel)}
        style={({ pressed }) => [estilos.titulo, pressed && estilos.tocado]}
      >
        <Text style={[estilos.nome, { color: primaria }]}>{translate(secao)}</Text>
        {icone(visivel ? 'expand-less' : 'expand-more')({ size: 24, color: primaria })}
      </Pressable>
      {visivel && (
        <View style={estilos.campos}>
          {nomes.slice(0, CABEM).map(desenhar)}
          <DepoisDoVisivel>{nomes.slice(CABEM).map(desenhar)}</DepoisDoVisivel>
        </View>
      )}
    </View>
  );
}

/** Places a field in its section, with the width that `CAMPOS` gives it. */
function Lugar(campo: ComponentProps<typeof CampoDoPerfil>) {
  const { nome, formulario, habilitado } = campo;
  // Without other instructions a field takes the full width, is always shown, and is locked along
  // with its section.
  const { largura = 1, menorLargura = 0, quando, semBloqueio = false } = desenhoDoCampo(nome);
  const visivel = useSyncExternalStore(formulario.ouvirNaTela, () => quando?.(formulario.valores) ?? true);
  // Has to stay above the early return, since hooks must run in the same order at each drawing.
  const { width, fontScale } = useWindowDimensions();
  if (!visivel) return null;
  // Larger fonts need more room. With a width of 360, a `largura` of 0.5 and a `menorLargura` of
  // 160, the field gets 180 and keeps its half; at a font scale of 1.3 it would need 208, so it
  // takes a full row.
  const cabe = width * largura >= menorLargura * fontScale;
  return (
    <View style={[estilos.campo, { flexBasis: `${100 * (cabe ? largura : 1)}%` }]}>
      <CampoDoPerfil {...campo} habilitado={habilitado || semBloqueio} />
    </View>
  );
}

const estilos = StyleSheet.create({
  secao: { gap: 8 },
  titulo: { flexDirection: 'row', alignItems: 'center', minHeight: 48, borderRadius: 8 },
  tocado: { backgroundColor: AppPalette.preto12 },
  nome: { ...estilosDeTexto.titleMedium, ...fonte(700), flex: 1 },
  campos: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8, rowGap: 12 },
  campo: { flexGrow: 1, flexShrink: 1 },
});
