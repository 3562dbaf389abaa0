import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Appbar } from 'react-native-paper';
import { LeitorDeQr } from '#/platform/LeitorDeQr';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { acaoVoltar } from './acaoVoltar';
import { BarraDoApp } from './BarraDoApp';
import { icone } from './icone';

/** Opens the camera and gives the text of the first QR code that it sees; nothing when people leave. */
export const lerQrCode = (ajuda?: string): Promise<string | undefined> =>
  mostrar<string>((fechar) => <QrCodeScannerPage ajuda={ajuda} aoLer={fechar} />, {
    tipo: 'tela',
    rotulo: 'QR code',
  });

interface QrCodeScannerPageProps {
  readonly ajuda: string | undefined;
  readonly aoLer: (texto: string) => void;
}

/** The camera fills the page; the frame only shows where to aim, since a code is read anywhere. */
function QrCodeScannerPage({ ajuda, aoLer }: QrCodeScannerPageProps) {
  const fechar = useFechar();
  const [lado, definirLado] = useState(0);
  const [comAjuda, definirComAjuda] = useState(false);
  return (
    <>
      <BarraDoApp>
        {acaoVoltar(() => fechar())}
        <Appbar.Content title="" />
        {ajuda !== undefined && (
          <Appbar.Action
            icon={icone('help-outline')}
            accessibilityLabel={ajuda}
            aria-expanded={comAjuda}
            onPress={() => definirComAjuda(!comAjuda)}
          />
        )}
      </BarraDoApp>
      <View
        style={estilos.camera}
        onLayout={({ nativeEvent: { layout } }) => definirLado(Math.min(layout.width, layout.height) / 2)}
      >
        <LeitorDeQr
          aoLer={aoLer}
          aoFalhar={() => {
            fechar();
            void exibirDialogoPermissao(['camera']);
          }}
        />
        <View style={[estilos.mira, { width: lado, height: lado }]} />
        {comAjuda && (
          <View style={estilos.ajuda}>
            <Text style={estilos.textoDaAjuda}>{ajuda}</Text>
          </View>
        )}
      </View>
    </>
  );
}

const estilos = StyleSheet.create({
  camera: { flex: 1, justifyContent: 'center', alignItems: 'center', backgroundColor: AppPalette.cinza },
  mira: { borderWidth: 2, borderColor: AppPalette.material.vermelho, pointerEvents: 'none' },
  ajuda: {
    position: 'absolute',
    top: 12,
    left: 16,
    right: 16,
    padding: 16,
    borderRadius: 12,
    backgroundColor: AppPalette.preto87,
  },
  textoDaAjuda: { ...estilosDeTexto.bodyLarge, lineHeight: 21, color: AppPalette.branco },
});
