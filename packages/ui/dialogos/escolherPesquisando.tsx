import { FlashList } from '@shopify/flash-list';
import { type ReactNode, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, type TextInput, View } from 'react-native';
import { EscritaLivre } from '#/base/Escrita';
import { useAoAbrir, useAoEscrever, useBlocDaTela, useEstado, useTexto } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { type Lugar, PesquisaBloc } from '#/core/pesquisa/PesquisaBloc';
import { Botao } from '#/ui/componentes/Botao';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { CampoDeTexto } from '#/ui/componentes/CampoDeTexto';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { icone } from '#/ui/componentes/icone';
import { SeDemorar } from '#/ui/componentes/SeDemorar';
import { escolhidoSe } from '#/ui/escolhidoSe';
import { estilosDeTexto } from '#/ui/fontes';
import { useDesenhoDaLista } from '#/ui/listas/useDesenhoDaLista';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useAoReconectar } from '#/ui/useAoReconectar';
import { exibirBottomSheetGlobal } from './exibirBottomSheetGlobal';

interface OpcoesDaEscolha<T> {
  readonly titulo: string;
  /** Says in the empty field what to type. */
  readonly dica?: string;
  /** Where to search. They are first asked with an empty text, for what people choose most. */
  readonly lugares: readonly Lugar<T>[];
  /** Milliseconds without a new letter before the back-end is asked. */
  readonly pausa?: number | undefined;
  /** How many letters a search needs, if there are too many items to offer any before. */
  readonly menorTexto?: number;
  readonly chave: (item: T) => string | number;
  readonly textoDe: (item: T) => string;
  /** A second line in small letters. */
  readonly detalheDe?: (item: T) => string | undefined;
  /** A picture before the name, such as a flag or a photo. */
  readonly figura?: (item: T) => ReactNode;
  /** The key of the present choice. */
  readonly atual?: string | number | undefined;
}

/**
 * Opens a sheet in which people choose one of many items by typing a part of its name: a currency, a bank, a company …
 */
export const escolherPesquisando = <T,>(opcoes: OpcoesDaEscolha<T>): Promise<T | undefined> =>
  exibirBottomSheetGlobal<T>((fechar) => <ListaComPesquisa {...opcoes} aoEscolher={fechar} />, {
    titulo: opcoes.titulo,
    altura: 0.9,
  });

interface ListaComPesquisaProps<T> extends Omit<OpcoesDaEscolha<T>, 'titulo'> {
  /** Shown when nothing is found, instead of a sentence. */
  readonly vazio?: ReactNode;
  readonly aoEscolher: (item: T) => void;
}

/** The field and the list of `escolherPesquisando`, to use within other content. It fills the space around it. */
export function ListaComPesquisa<T>({
  dica = translate('digite_o_nome'),
  lugares,
  pausa,
  vazio,
  menorTexto = 0,
  aoEscolher,
  ...linha
}: ListaComPesquisaProps<T>) {
  const bloc = useBlocDaTela(() => new PesquisaBloc(lugares, pausa));
  const [{ caso, achados, semRede }, enviar] = useEstado(bloc);
  const [escrita] = useState(() => new EscritaLivre());
  const campo = useRef<TextInput>(null);
  const texto = useTexto(escrita);
  const { primaria } = usePaleta();
  const desenho = useDesenhoDaLista();
  const pesquisar = () => enviar({ caso: 'PesquisarEvent', texto: escrita.ler().trim() });
  useAoAbrir(pesquisar);
  useAoEscrever(escrita, pesquisar);
  useAoReconectar(pesquisar);

  return (
    <View style={estilos.tudo}>
      <CampoDeTexto
        ref={campo}
        escrita={escrita}
        placeholder={dica}
        aria-label={dica}
        // Open the keyboard at once if nothing can be done without typing.
        autoFocus={menorTexto > 0}
        autoCorrect={false}
        returnKeyType="search"
        left={icone('search')({ size: 24, color: AppPalette.preto87 })}
        right={
          texto !== '' && (
            <BotaoDeIcone
              icon={icone('close')}
              accessibilityLabel={translate('limpar')}
              onPress={() => {
                escrita.escrever('');
                campo.current?.focus();
              }}
            />
          )
        }
        style={estilos.campo}
      />
      <FlashList
        {...desenho}
        data={achados}
        keyExtractor={(item) => String(linha.chave(item))}
        keyboardShouldPersistTaps="handled"
        maintainVisibleContentPosition={{ disabled: true }}
        extraData={linha.atual}
        renderItem={({ item }) => <Linha {...linha} item={item} aoTocar={aoEscolher} />}
        ListFooterComponent={
          <View role="status" style={estilos.rodape}>
            {caso === 'PesquisaInicial' || caso === 'Pesquisando' ? (
              <SeDemorar>
                <IndicadorDeCarregamento cor={primaria} />
              </SeDemorar>
            ) : caso === 'FalhaAoPesquisar' ? (
              <>
                <Text style={estilos.aviso}>
                  {translate(texto ? 'busca_universal_pesquisar_falha' : 'falha_carregar_opcoes')}
                </Text>
                <Botao onPress={pesquisar}>{translate('tentar_novamente')}</Botao>
              </>
            ) : achados.length > 0 ? null : texto.trim().length >= menorTexto ? (
              (vazio ?? (
                <Text style={estilos.aviso}>
                  {translate(
                    semRede ? 'mensagem_sem_conexao_com_internet' : 'busca_universal_empty_state_titulo',
                  )}
                </Text>
              ))
            ) : (
              menorTexto > 1 && (
                <Text style={estilos.aviso}>
                  {preencherParametros(translate('digite_letras_comecar_busca'), [String(menorTexto)])}
                </Text>
              )
            )}
          </View>
        }
      />
    </View>
  );
}

interface LinhaProps<T> extends Omit<OpcoesDaEscolha<T>, 'titulo' | 'dica' | 'lugares' | 'menorTexto'> {
  readonly item: T;
  readonly aoTocar: (item: T) => void;
}

function Linha<T>({ item, chave, textoDe, detalheDe, figura, atual, aoTocar }: LinhaProps<T>) {
  const { primaria } = usePaleta();
  const escolhido = chave(item) === atual;
  const detalhe = detalheDe?.(item);
  return (
    <Pressable
      role="button"
      {...escolhidoSe(escolhido)}
      onPress={() => aoTocar(item)}
      style={({ pressed }) => [estilos.linha, pressed && estilos.tocada]}
    >
      {figura?.(item)}
      <View style={estilos.textos}>
        <Text style={estilos.texto}>{textoDe(item)}</Text>
        {detalhe !== undefined && <Text style={estilos.detalhe}>{detalhe}</Text>}
      </View>
      {escolhido && icone('check')({ size: 24, color: primaria })}
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  tudo: { flex: 1 },
  campo: { marginHorizontal: 16, marginBottom: 8 },
  linha: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    minHeight: 56,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  tocada: { backgroundColor: AppPalette.preto12 },
  textos: { flex: 1, gap: 2 },
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: AppPalette.preto87 },
  detalhe: { ...estilosDeTexto.bodyMedium, lineHeight: 16, color: AppPalette.textoCinza },
  rodape: { alignItems: 'center', padding: 16, gap: 8 },
  aviso: { ...estilosDeTexto.bodyMedium, lineHeight: 20, color: AppPalette.textoCinza, textAlign: 'center' },
});
