import { StyleSheet, Text, View } from 'react-native';
import { JANELA_DO_QTOKEN_EM_MS } from '#/base/qtoken';
import { useAoAbrir, useBlocDaTela, useEstado } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { useSegundoAtual } from '#/ui/useAgora';
import { QTokenBloc } from './QTokenBloc';

/**
 * Opens a sheet with the code that people type into web pages to prove who they are. A new device is registered first.
 */
export const abrirQToken = (): void =>
  void exibirBottomSheetGlobal(
    <View style={estilos.folha}>
      <QTokenPage />
    </View>,
    { titulo: 'QToken' },
  );

function QTokenPage() {
  const bloc = useBlocDaTela(QTokenBloc);
  const [{ caso }, enviar] = useEstado(bloc);
  const fechar = useFechar();
  const { primaria } = usePaleta();
  useAoAbrir(() => enviar({ caso: 'CarregarQTokenEvent' }));
  const registrar = () => enviar({ caso: 'RegistrarQTokenEvent' });

  switch (caso) {
    case 'QTokenInicial':
    case 'RegistrandoQToken':
      return <IndicadorDeCarregamento cor={primaria} tamanho={60} />;
    case 'QTokenRegistrado':
      return <QTokenPainel bloc={bloc} />;
    case 'QTokenNaoRegistrado':
      return (
        <ConteudoComImagem
          imagem="checklist"
          titulo={translate('descricao_confirmar_utilizacao_qtoken')}
          rodape={
            <Botao
              mode="contained"
              onPress={async () => {
                if (await confirmarSolicitacaoQToken()) registrar();
              }}
            >
              {translate('solicitar_qtoken')}
            </Botao>
          }
        />
      );
    case 'QTokenSemConexao':
      return (
        <ConteudoComImagem
          imagem="sem_conexao"
          titulo={translate('usuario_sem_internet')}
          rodape={
            <Botao mode="outlined" onPress={registrar}>
              {translate('tentar_novamente')}
            </Botao>
          }
        />
      );
    case 'FalhaQToken':
      return (
        <ConteudoComImagem
          imagem="falha_carregar_pagina"
          titulo={translate('falha_inicializar_qtoken')}
          rodape={
            <Botao mode="outlined" onPress={() => fechar()}>
              {translate('fechar')}
            </Botao>
          }
        />
      );
  }
}

const confirmarSolicitacaoQToken = () =>
  mostrarDialogoDescricao({
    titulo: translate('confirmacao_utilizacao_qtoken'),
    descricao: translate('descricao_confirmar_utilizacao_qtoken'),
    sim: translate('confirmar'),
    nao: translate('cancelar'),
  });

const JANELA = JANELA_DO_QTOKEN_EM_MS / 1000;

/** The code, and how many seconds it is still valid. */
function QTokenPainel({ bloc }: { readonly bloc: QTokenBloc }) {
  const segundo = useSegundoAtual();
  const { primaria } = usePaleta();
  const codigo = bloc.codigoEm(segundo * 1000);
  const restam = JANELA - (segundo % JANELA);
  return (
    <View style={estilos.painel}>
      {/* The digits are large already. Enlarged any further, they would need two lines. */}
      <Text
        aria-label={[...codigo].join(' ')}
        maxFontSizeMultiplier={1.2}
        style={[estilos.codigo, { color: primaria }]}
      >
        {codigo}
      </Text>
      <View aria-hidden style={estilos.trilho}>
        <View style={[estilos.tempo, { width: `${(restam / JANELA) * 100}%`, backgroundColor: primaria }]} />
      </View>
      <Text style={estilos.restam}>{preencherParametros(translate('qtoken_muda_em'), [String(restam)])}</Text>
    </View>
  );
}

const estilos = StyleSheet.create({
  folha: { justifyContent: 'center', minHeight: 240, paddingHorizontal: 16, paddingBottom: 24 },
  painel: { alignItems: 'center', gap: 16 },
  codigo: {
    ...estilosDeTexto.displaySmall,
    ...fonte(700),
    fontSize: 48,
    lineHeight: 60,
    letterSpacing: 8,
    fontVariant: ['tabular-nums'],
  },
  trilho: {
    width: '80%',
    height: 6,
    borderRadius: 3,
    overflow: 'hidden',
    backgroundColor: AppPalette.preto12,
  },
  tempo: { height: '100%', borderRadius: 3 },
  restam: { ...estilosDeTexto.bodyMedium, fontVariant: ['tabular-nums'], color: AppPalette.textoCinza },
});
