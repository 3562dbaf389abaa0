/*
 * Asks for the camera, shows it once access is granted, and passes on the first QR code. It draws
 * nothing before that.
 */
import { CameraView, useCameraPermissions } from 'expo-camera';
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet } from 'react-native';
import type { LeitorDeQrProps } from './LeitorDeQr.tipos';

export function LeitorDeQr({ aoLer, aoFalhar }: LeitorDeQrProps) {
  const [permissao] = useCameraPermissions({ request: true });
  const recusada = permissao?.granted === false;
  const falhar = useEffectEvent(aoFalhar);
  useEffect(() => {
    if (recusada) falhar('semPermissao');
  }, [recusada]);

  // A scanner may report a code repeatedly while it stays in view. The ref changes at once,
  // without a new drawing, so a second report is dropped.
  const lido = useRef(false);
  if (!permissao?.granted) return null;
  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onBarcodeScanned={({ data }) => {
        if (lido.current) return;
        lido.current = true;
        aoLer(data);
      }}
      onMountError={() => aoFalhar('semCamera')}
    />
  );
}
