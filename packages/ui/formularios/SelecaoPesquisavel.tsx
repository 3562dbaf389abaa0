/*
 * Lets people choose one of many options by typing. The text shown has two sources: the option
 * held by the form or, while there is none, a local draft. Typing updates both and filters the
 * options anew, and a tap, Enter or a whole typed name puts an option into the form. The focus
 * stays in the text field throughout, so the marked suggestion is only an index, which screen
 * readers learn through the option's id.
 */
import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useId, useRef, useState } from 'react';
import {
  Keyboard,
  Pressable,
  StyleSheet,
  Text,
  type TextInput,
  useWindowDimensions,
  View,
} from 'react-native';
import { contemTexto } from '#/base/contemTexto';
import { type Escrita, EscritaLivre } from '#/base/Escrita';
import { useTexto } from '#/base/react';
import type { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { PAPEL_DA_LISTA } from '#/platform/papelDaLista';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { semTirarOFoco } from '#/ui/semTirarOFoco';
import { sombra } from '#/ui/sombra';
import { CampoValidado } from './CampoValidado';
import { useFalha } from './useCampo';

/**
 * Also used to work out the list's height before it is drawn: 3 suggestions give 132, unless a
 * quarter of the window is less.
 */
const ALTURA_DA_OPCAO = 44;

/** The fields of a form whose value may be undefined. */
type NomeDeEscolha<V> = { [N in keyof V]-?: undefined extends V[N] ? N : never }[keyof V];

interface SelecaoPesquisavelProps<V extends object, N extends keyof V> {
  readonly formulario: Formulario<V>;
  /** The field for the choice. It is undefined as long as the typed text is no option. */
  readonly nome: N;
  readonly opcoes: readonly NonNullable<V[N]>[];
  /**
   * The texts should differ between options: when two are equal, typing that text chooses the
   * first.
   */
  readonly textoDe: (opcao: NonNullable<V[N]>) => string;
  readonly habilitado?: boolean;
}

/** A text field to choose one of many options. From two letters on it lists those that contain them. */
export function SelecaoPesquisavel<V extends object, N extends NomeDeEscolha<V>>({
  formulario,
  nome,
  opcoes,
  textoDe,
  habilitado = true,
}: SelecaoPesquisavelProps<V, N>) {
  type Opcao = NonNullable<V[N]>;
  const falha = useFalha(formulario, nome);
  /** The typed text, as long as it is no option. */
  const [rascunho] = useState(() => new EscritaLivre());
  // Whether the list may show. It also needs the focus and at least one suggestion, so this can be
  // true with no list in sight.
  const [aberta, definirAberta] = useState(false);
  const [emFoco, definirEmFoco] = useState(false);
  // Index of the marked option within the suggestions, not within all options.
  const [ativa, definirAtiva] = useState(0);
  const lista = useRef<FlashListRef<Opcao>>(null);
  const idDaLista = useId();
  // The field's aria-activedescendant and the drawn options must build their ids the same way, or
  // screen readers lose the marked option.
  const idDaOpcao = (indice: number) => `${idDaLista}-${indice}`;
  const { height } = useWindowDimensions();
  const rotulo = translate(formulario.campos[nome].rotulo);

  // Joins the form and the draft into one text for the field. If "Delta" is chosen and its last
  // letter is deleted, no option matches "Delt": the draft takes that text, the form's value
  // becomes undefined, and reading gives "Delt".
  const escrita: Escrita = {
    ler: () => {
      const escolhida = formulario.valores[nome];
      return escolhida ? textoDe(escolhida) : rascunho.ler();
    },
    escrever: (novo) => {
      // Typing an option's whole name also chooses it.
      const opcao = opcoes.find((cada) => textoDe(cada) === novo);
      // A choice hides the draft, so an old text left here would reappear once the choice is
      // removed.
      rascunho.escrever(opcao ? '' : novo);
      definirAberta(true);
      // The suggestions change with the text, so the old index could point to another option or
      // past the end.
      definirAtiva(0);
      // Without a match this removes the earlier choice. NomeDeEscolha admits only fields that
      // accept undefined, which is what makes the cast hold.
      formulario.alterar(nome, opcao as V[N]);
    },
    // Either source can change the text, so listeners need both, and one call ends both
    // subscriptions.
    ouvir: (aoMudar) => aosDois(formulario.ouvir(aoMudar), rascunho.ouvir(aoMudar)),
    ouvirNaTela: (desenhar) => aosDois(formulario.ouvirNaTela(desenhar), rascunho.ouvirNaTela(desenhar)),
  };
  const texto = useTexto(escrita);
  // Worked out at each drawing, so options that arrive later are searched without further typing.
  // Spaces count towards the two letters.
  const sugestoes = texto.length < 2 ? [] : opcoes.filter((opcao) => contemTexto(textoDe(opcao), texto));
  const visivel = aberta && emFoco && sugestoes.length > 0;

  const escolher = (opcao: Opcao | undefined) => {
    // Enter without a visible list comes here with undefined and must leave the form as it is.
    if (opcao === undefined) return;
    definirAberta(false);
    // The choice goes in before the draft is cleared, so that whoever reads the text in between
    // gets the option's name.
    formulario.alterar(nome, opcao);
    rascunho.escrever('');
    // This also takes the focus from the field, so its onBlur runs after a choice.
    Keyboard.dismiss();
  };
  const aoTeclar = (tecla: string) => {
    if (tecla === 'Escape') definirAberta(false);
    const passo = tecla === 'ArrowDown' ? 1 : tecla === 'ArrowUp' ? -1 : 0;
    if (passo === 0) return;
    // Stops at both ends instead of going round: with 3 suggestions, ArrowDown at index 2 stays at
    // 2.
    const index = Math.min(Math.max(ativa + passo, 0), sugestoes.length - 1);
    // After Escape, an arrow key opens the list again.
    definirAberta(true);
    definirAtiva(index);
    void lista.current?.scrollToIndex({ index, viewPosition: 0.5, animated: false });
  };

  return (
    <View>
      <CampoValidado
        ref={(campo: TextInput | null) => formulario.ligar(nome, campo)}
        label={rotulo}
        escrita={escrita}
        editable={habilitado}
        falha={falha && texto === '' ? translate('campo_nao_informado') : falha}
        {...{
          role: 'combobox',
          'aria-expanded': visivel,
          'aria-controls': idDaLista,
          'aria-activedescendant': visivel ? idDaOpcao(ativa) : undefined,
        }}
        autoCorrect={false}
        autoComplete="off"
        submitBehavior="submit"
        onFocus={() => {
          definirEmFoco(true);
          definirAberta(true);
        }}
        onBlur={() => {
          // This hides the list at once, so a tap on an option must not take the focus before its
          // press is done.
          definirEmFoco(false);
          formulario.deixar();
        }}
        onKeyPress={({ nativeEvent }) => aoTeclar(nativeEvent.key)}
        onSubmitEditing={() => escolher(visivel ? sugestoes[ativa] : undefined)}
      />
      {visivel && (
        <View
          id={idDaLista}
          aria-label={rotulo}
          style={[estilos.lista, { height: Math.min(sugestoes.length * ALTURA_DA_OPCAO, height / 4) }]}
          {...semTirarOFoco}
          {...{ role: PAPEL_DA_LISTA }}
        >
          <FlashList
            ref={lista}
            data={sugestoes}
            keyboardShouldPersistTaps="always"
            nestedScrollEnabled
            // The list can't be reached by the Tab key, which leads to the next field.
            overrideProps={{ tabIndex: -1 }}
            extraData={ativa}
            renderItem={({ item, index }) => (
              <Pressable
                id={idDaOpcao(index)}
                role="option"
                aria-selected={index === ativa}
                tabIndex={-1}
                onPress={() => escolher(item)}
                style={({ pressed }) => [estilos.opcao, (pressed || index === ativa) && estilos.ativa]}
              >
                <Text numberOfLines={1} style={estilos.texto}>
                  {textoDe(item)}
                </Text>
              </Pressable>
            )}
          />
        </View>
      )}
    </View>
  );
}

const aosDois = (um: () => void, outro: () => void) => () => {
  um();
  outro();
};

const estilos = StyleSheet.create({
  lista: {
    marginTop: 4,
    borderRadius: 12,
    backgroundColor: AppPalette.branco,
    boxShadow: sombra(4, 16, 0.2),
    overflow: 'hidden',
  },
  opcao: { minHeight: ALTURA_DA_OPCAO, justifyContent: 'center', paddingHorizontal: 16 },
  ativa: { backgroundColor: AppPalette.fundoClaro },
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: AppPalette.preto87 },
});
