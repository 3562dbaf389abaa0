/*
 * Scanning a QR code is wrapped up as one awaited call: a route is opened with an optional help
 * text, and the answer comes back as that route's result. The page fills the space below its bar
 * with the camera and draws a square over it. Reading a code leaves the page through `voltar`,
 * which gets the text directly from the reader. The help text is both the label of the help button
 * and the content of the panel that it opens and closes.
 */
import { type RouteProp, useRoute } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { LeitorDeQr } from '#/platform/LeitorDeQr';
import { estilosDeTexto } from '#/ui/fontes';
import { abrirRota, type Rotas, voltar } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';
import { AcaoVoltar } from './AcaoDaBarra';
import { BarraDoApp } from './BarraDoApp';
import { BotaoDeIcone } from './BotaoDeIcone';
import { icone } from './icone';

/** Opens the camera and gives the text of the first QR code that it sees, or nothing if people close it. */
export const lerQrCode = async (ajuda?: string): Promise<string | undefined> =>
  (await abrirRota('/qr_code_scan', { dialogo_ajuda: ajuda })) as string | undefined;

/** The camera with a frame to aim with. Codes are read outside the frame, too. */
export function QrCodeScannerPage() {
  const { dialogo_ajuda: ajuda } = useRoute<RouteProp<Rotas, '/qr_code_scan'>>().params;
  // Stays 0 until the camera area is measured, so the square has no inner size on the first draw.
  // After that it is half of the shorter side: an area of 400 by 700 gives 200.
  const [lado, definirLado] = useState(0);
  const [comAjuda, definirComAjuda] = useState(false);
  return (
    <>
      <BarraDoApp>
        <AcaoVoltar />
        <View style={estilos.vao} />
        {ajuda !== undefined && (
          <BotaoDeIcone
            icon={icone('help-outline')}
            iconColor={AppPalette.sobrePrimaria}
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
          aoLer={voltar}
          aoFalhar={() => {
            // Leaves without a text, so nothing is passed on as if it had been read. The page is
            // closed before the dialog is requested, so that this call isn't made with the dialog
            // already open.
            voltar();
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
  vao: { flex: 1 },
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
