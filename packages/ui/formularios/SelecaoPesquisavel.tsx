import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useId, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, type TextInput, useWindowDimensions, View } from 'react-native';
import { contemTexto } from '#/base/contemTexto';
import { translate } from '#/core/i18n/traducoes';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { CampoValidado } from './CampoValidado';

const ALTURA_DA_OPCAO = 44;

interface SelecaoPesquisavelProps<T> {
  readonly opcoes: readonly T[];
  readonly textoDe: (opcao: T) => string;
  readonly rotulo: string;
  /** Told what is chosen, and nothing as soon as the text names no option. */
  readonly aoMudar: (opcao: T | undefined) => void;
  /** Shown when people leave a text that names no option. */
  readonly mensagemDeFalha: string;
  readonly habilitado?: boolean;
  readonly textoInicial?: string;
}

/** A field to choose one of many by typing a part of its name. */
export function SelecaoPesquisavel<T>({
  opcoes,
  textoDe,
  rotulo,
  aoMudar,
  mensagemDeFalha,
  habilitado = true,
  textoInicial = '',
}: SelecaoPesquisavelProps<T>) {
  const [texto, definirTexto] = useState(textoInicial);
  const [aberta, definirAberta] = useState(false);
  const [emFoco, definirEmFoco] = useState(false);
  const [tocado, definirTocado] = useState(false);
  const [ativa, definirAtiva] = useState(0);
  const campo = useRef<TextInput>(null);
  const lista = useRef<FlashListRef<T>>(null);
  const idDaLista = useId();
  const idDaOpcao = (indice: number) => `${idDaLista}-${indice}`;
  const { height } = useWindowDimensions();

  const sugestoes = texto.length < 2 ? opcoes : opcoes.filter((opcao) => contemTexto(textoDe(opcao), texto));
  const visivel = aberta && emFoco && sugestoes.length > 0;
  const valido = emFoco || opcoes.some((opcao) => textoDe(opcao) === texto);
  const falha = texto === '' ? translate('campo_nao_informado') : valido ? undefined : mensagemDeFalha;

  const escrever = (novo: string) => {
    definirTexto(novo);
    definirTocado(true);
    definirAberta(true);
    definirAtiva(0);
    // Who types the whole name has chosen too.
    aoMudar(opcoes.find((opcao) => textoDe(opcao) === novo));
  };
  const escolher = (opcao: T | undefined) => {
    if (opcao === undefined) return;
    definirTexto(textoDe(opcao));
    definirTocado(true);
    definirAberta(false);
    aoMudar(opcao);
    campo.current?.blur();
  };
  const aoTeclar = (tecla: string) => {
    if (tecla === 'Escape') definirAberta(false);
    const passo = tecla === 'ArrowDown' ? 1 : tecla === 'ArrowUp' ? -1 : 0;
    if (passo === 0) return;
    const index = Math.min(Math.max(ativa + passo, 0), sugestoes.length - 1);
    definirAberta(true);
    definirAtiva(index);
    void lista.current?.scrollToIndex({ index, viewPosition: 0.5, animated: false });
  };

  return (
    <View>
      <CampoValidado
        ref={campo}
        label={rotulo}
        value={texto}
        disabled={!habilitado}
        falha={falha}
        enviado={tocado}
        {...{
          role: 'combobox',
          'aria-expanded': visivel,
          'aria-controls': idDaLista,
          'aria-activedescendant': visivel ? idDaOpcao(ativa) : undefined,
        }}
        autoCorrect={false}
        autoComplete="off"
        submitBehavior="submit"
        onChangeText={escrever}
        onFocus={() => {
          definirEmFoco(true);
          definirAberta(true);
        }}
        onBlur={() => {
          definirEmFoco(false);
          definirTocado(true);
        }}
        onKeyPress={({ nativeEvent }) => aoTeclar(nativeEvent.key)}
        onSubmitEditing={() => escolher(visivel ? sugestoes[ativa] : undefined)}
      />
      {visivel && (
        <View
          id={idDaLista}
          aria-label={rotulo}
          style={[estilos.lista, { height: Math.min(sugestoes.length * ALTURA_DA_OPCAO, height / 4) }]}
          {...LISTA}
        >
          <FlashList
            ref={lista}
            data={sugestoes}
            keyboardShouldPersistTaps="always"
            nestedScrollEnabled
            // The Tab key goes on to what follows the field.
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

const LISTA: object = {
  role: 'listbox',
  // In the browser a press would take the focus from the field, and the list would be gone before the tap.
  onMouseDown: (evento: { preventDefault(): void }) => evento.preventDefault(),
};

const estilos = StyleSheet.create({
  lista: {
    marginTop: 4,
    borderRadius: 12,
    backgroundColor: AppPalette.branco,
    boxShadow: '0 4px 16px rgba(0, 0, 0, 0.2)',
    overflow: 'hidden',
  },
  opcao: { minHeight: ALTURA_DA_OPCAO, justifyContent: 'center', paddingHorizontal: 16 },
  ativa: { backgroundColor: AppPalette.fundoClaro },
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: AppPalette.preto87 },
});
