import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { BotaoFechar } from '#/ui/cartoes/BotaoFechar';
import { Botao } from '#/ui/componentes/Botao';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { abrirLojaDoApp } from './lojaDoApp';
import { ModalInformativo } from './ModalInformativo';

interface Convite {
  readonly titulo: string;
  readonly imagem: NomeDaImagem;
  readonly texto: ReactNode;
  readonly sim: string;
  /** The label of "no". When not given, the dialog has a close button instead. */
  readonly nao?: string;
}

/** Asks people to open the app's page in the store, and says what for. Gives true if the page was opened. */
export async function convidarParaALoja({ titulo, imagem, texto, sim, nao }: Convite): Promise<boolean> {
  const aceito = await mostrar<true>(
    (fechar) => (
      <ModalInformativo
        titulo={titulo}
        imagem={imagem}
        cabecalho={
          !nao && (
            <View style={estilos.fechar}>
              <BotaoFechar tamanho={24} aoTocar={() => fechar()} />
            </View>
          )
        }
        acoes={
          <View style={estilos.acoes}>
            {nao && <Botao onPress={() => fechar()}>{nao}</Botao>}
            <Botao mode="contained" onPress={() => fechar(true)}>
              {sim}
            </Botao>
          </View>
        }
      >
        {texto}
      </ModalInformativo>
    ),
    { tipo: 'dialogo', rotulo: titulo },
  );
  return aceito === true && abrirLojaDoApp();
}

const estilos = StyleSheet.create({
  // Close to the title below it.
  fechar: { alignItems: 'flex-end', marginBottom: -16 },
  acoes: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 16 },
});
