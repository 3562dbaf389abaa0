import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { type AcaoDaTela, PaginaQueRola } from '#/ui/componentes/AcoesDaTela';
import { Botao } from '#/ui/componentes/Botao';
import { ESPACO_ENTRE_CARTOES, MARGEM_DOS_CARTOES } from '#/ui/componentes/Cartao';
import { Esqueleto } from '#/ui/componentes/Esqueleto';
import { SeDemorar, type SeDemorarProps } from '#/ui/componentes/SeDemorar';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useAnuncio } from '#/ui/useAnuncio';

/** What lists and whole screens show if they have no content. Screen readers say so as soon as it turns out. */

interface SemItensProps {
  readonly imagem: NomeDaImagem;
  /** One sentence on what is missing. */
  readonly texto: string;
  /** The next step, if there is one. */
  readonly acao?: AcaoDaTela | undefined;
  /** Content above the picture. */
  readonly topo?: ReactNode;
  /** Whether the content is missing because it couldn't be loaded. */
  readonly falhou?: boolean;
}

export function SemItens({ imagem, texto, acao, topo, falhou = false }: SemItensProps) {
  useAnuncio(texto);
  return (
    <PaginaQueRola contentContainerStyle={estilos.pagina}>
      {topo}
      <View role={falhou ? 'alert' : 'status'} style={estilos.meio}>
        <ConteudoComImagem
          imagem={imagem}
          titulo={texto}
          rodape={
            acao && (
              <Botao mode="outlined" onPress={acao.aoTocar}>
                {acao.rotulo}
              </Botao>
            )
          }
        />
      </View>
    </PaginaQueRola>
  );
}

interface FalhaAoCarregarProps {
  readonly texto: string;
  readonly aoRepetir: () => void;
}

/** Says in the place of the content that loading it has failed. Don't show a message as well. */
export const FalhaAoCarregar = ({ texto, aoRepetir }: FalhaAoCarregarProps) => (
  <SemItens
    falhou
    imagem="falha_carregar_pagina"
    texto={texto}
    acao={{ rotulo: translate('tentar_novamente'), aoTocar: aoRepetir }}
  />
);

/** Says so below content that is there, such as the pages before. */
export const FalhaNoFim = ({ texto, aoRepetir }: FalhaAoCarregarProps) => (
  <View role="status" style={estilos.fim}>
    <Text style={estilos.aviso}>{texto}</Text>
    <Botao onPress={aoRepetir}>{translate('tentar_novamente')}</Botao>
  </View>
);

export const SemInternet = ({ aoRepetir }: Pick<FalhaAoCarregarProps, 'aoRepetir'>) => (
  <SemItens
    falhou
    imagem="sem_conexao"
    texto={translate('usuario_sem_internet')}
    acao={{ rotulo: translate('tentar_novamente'), aoTocar: aoRepetir }}
  />
);

const LINHAS = ['a', 'b', 'c', 'd', 'e', 'f', 'g'];

/** Grey cards that stand in for a list until its first rows are there. They come only after a moment, as `SeDemorar` does. */
export const ListaEmEspera = (demora: Pick<SeDemorarProps, 'espera' | 'antes'>) => (
  <SeDemorar {...demora}>
    <View role="progressbar" aria-label={translate('carregando')} style={estilos.lista}>
      {LINHAS.map((linha) => (
        <View key={linha} style={estilos.linha}>
          <Esqueleto largura={40} altura={40} raio={20} />
          <View style={estilos.textos}>
            <Esqueleto largura="70%" altura={14} />
            <Esqueleto largura="40%" altura={12} />
          </View>
          <Esqueleto largura={64} altura={16} />
        </View>
      ))}
    </View>
  </SeDemorar>
);

const estilos = StyleSheet.create({
  pagina: { flexGrow: 1 },
  fim: { alignItems: 'center', gap: 8, padding: 16 },
  aviso: { ...estilosDeTexto.bodyMedium, lineHeight: 20, color: AppPalette.textoCinza, textAlign: 'center' },
  meio: { flex: 1, justifyContent: 'center', padding: 16 },
  lista: { flex: 1, gap: ESPACO_ENTRE_CARTOES, padding: MARGEM_DOS_CARTOES, overflow: 'hidden' },
  linha: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 72,
    padding: 14,
    borderRadius: 12,
    backgroundColor: AppPalette.branco,
  },
  textos: { flex: 1, gap: 8 },
});
