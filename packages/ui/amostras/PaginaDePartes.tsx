/*
 * Builds a page for trying out shared parts, from a table that pairs each section's title with the
 * component that draws its samples. The address is read once, when the module loads, and decides
 * which sections are drawn. Buttons at the top change the palette and the language. The palette is
 * kept outside the component and read back through a hook, while a language change also goes
 * through local state in order to mount the sections anew.
 */
import { type ComponentType, Fragment, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type CodigoDoIdioma, usarIdioma } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { estilosDeTexto } from '#/ui/fontes';
import { paletaDoLicenciado, paletaTeal, paletaVerde, substituirPaleta, usePaleta } from '#/ui/paleta';
import { AmostraDeCartoes } from './AmostraDeCartoes';
import { AmostraDeDialogos } from './AmostraDeDialogos';
import { AmostraDeFormularioLongo } from './AmostraDeFormularioLongo';
import { AmostraDeFormularios } from './AmostraDeFormularios';
import { AmostraDeFotos } from './AmostraDeFotos';
import { AmostraDeIcones } from './AmostraDeIcones';
import { AmostraDeListas } from './AmostraDeListas';
import { AmostraDeMensagens } from './AmostraDeMensagens';
import { AmostraDeResultados } from './AmostraDeResultados';

/** A section for each kind of part, which shows it in its states. */
const SECOES: readonly (readonly [titulo: string, Amostra: ComponentType])[] = [
  ['Mensagens', AmostraDeMensagens],
  ['Diálogos e folhas', AmostraDeDialogos],
  ['Formulários', AmostraDeFormularios],
  ['Formulário longo', AmostraDeFormularioLongo],
  ['Listas', AmostraDeListas],
  ['Resultados', AmostraDeResultados],
  ['Ícones e status', AmostraDeIcones],
  ['Cartões', AmostraDeCartoes],
  ['Pessoas, imagens e mapa', AmostraDeFotos],
];

/**
 * The keys double as the labels of the palette buttons. The last palette is derived from a single
 * colour.
 */
const PALETAS = { teal: paletaTeal, verde: paletaVerde, cliente: paletaDoLicenciado('#FFC107') };
const IDIOMAS: readonly CodigoDoIdioma[] = ['pt-br', 'en-gb', 'es-es'];

/** The address may name a single section behind a "#". */
const escolhida = decodeURIComponent(globalThis.location?.hash ?? '').slice(1);
/**
 * The title must match exactly, accents and capitals included: "#Listas" shows one section, while
 * "#listas" shows none. Without a location or a hash, all sections appear.
 */
const SECOES_A_MOSTRAR = escolhida ? SECOES.filter(([titulo]) => titulo === escolhida) : SECOES;

/** Shows every shared part on one page, for those who design or check them. Only development builds have it. */
export function PaginaDePartes() {
  // Serves only as the key of the sections below. Texts don't read it; they follow usarIdioma.
  const [idioma, definirIdioma] = useState(IDIOMAS[0]);
  const { fundo } = usePaleta();
  // The insets are added to the page's own spacing: a top inset of 40 gives a padding of 56.
  const { top, bottom } = useSafeAreaInsets();
  return (
    <ScrollView
      style={{ backgroundColor: fundo }}
      contentContainerStyle={[estilos.pagina, { paddingTop: top + 16, paddingBottom: bottom + 80 }]}
      keyboardShouldPersistTaps="handled"
    >
      <View style={estilos.escolhas}>
        {Object.entries(PALETAS).map(([nome, paleta]) => (
          <Botao key={nome} onPress={() => substituirPaleta(paleta)}>
            {nome}
          </Botao>
        ))}
        {IDIOMAS.map((codigo) => (
          <Botao
            key={codigo}
            onPress={() => {
              // Both calls are needed: this one changes where texts are looked up, and the next
              // changes the key. The new key also discards whatever state the samples held.
              usarIdioma(codigo);
              definirIdioma(codigo);
            }}
          >
            {codigo}
          </Botao>
        ))}
      </View>
      {/* Texts are looked up while drawing, so another language has to draw everything anew. */}
      <Fragment key={idioma}>
        {SECOES_A_MOSTRAR.map(([titulo, Amostra]) => (
          <View key={titulo} style={estilos.secao}>
            <Text role="heading" style={estilos.titulo}>
              {titulo}
            </Text>
            <Amostra />
          </View>
        ))}
      </Fragment>
    </ScrollView>
  );
}

const estilos = StyleSheet.create({
  pagina: { paddingHorizontal: 16, gap: 32 },
  escolhas: { flexDirection: 'row', flexWrap: 'wrap' },
  secao: { gap: 12 },
  titulo: estilosDeTexto.headlineSmall,
});
