import jsQR from 'jsqr';
import { useEffect, useEffectEvent, useRef } from 'react';
import type { LeitorDeQrProps } from './LeitorDeQr.tipos';

const INTERVALO = 150;
/**
 * The longest side of the pictures that are searched: sharp enough for a dense code at arm's length, small enough
 * to search several a second.
 */
const LADO_MAXIMO = 800;

export function LeitorDeQr({ aoLer, aoFalhar }: LeitorDeQrProps) {
  const video = useRef<HTMLVideoElement>(null);
  const ler = useEffectEvent(aoLer);
  const falhar = useEffectEvent(aoFalhar);

  useEffect(() => {
    const tela = video.current;
    if (!tela) return;
    const saida = new AbortController();
    lerDaCamera(tela, saida.signal).then(
      (texto) => saida.signal.aborted || ler(texto),
      (erro) => saida.signal.aborted || falhar(foiRecusado(erro) ? 'semPermissao' : 'semCamera'),
    );
    return () => saida.abort();
  }, []);

  return (
    <video
      ref={video}
      muted
      playsInline
      style={{ position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' }}
    />
  );
}

const foiRecusado = (erro: unknown): boolean =>
  erro instanceof DOMException && erro.name === 'NotAllowedError';

/** Shows the camera, and gives the text of the first code in it. Turns the camera off in any case. */
async function lerDaCamera(video: HTMLVideoElement, saida: AbortSignal): Promise<string> {
  const camera = await navigator.mediaDevices.getUserMedia({
    video: { facingMode: 'environment', width: { ideal: 1280 }, height: { ideal: 720 } },
  });
  try {
    saida.throwIfAborted();
    video.srcObject = camera;
    await video.play();
    for (;;) {
      const texto = lerImagem(video);
      if (texto !== undefined) return texto;
      await new Promise((passar) => setTimeout(passar, INTERVALO));
      saida.throwIfAborted();
    }
  } finally {
    // Without the pause, the picture would turn black while the screen closes.
    video.pause();
    for (const faixa of camera.getTracks()) faixa.stop();
  }
}

const tela = document.createElement('canvas');

function lerImagem(video: HTMLVideoElement): string | undefined {
  const escala = Math.min(1, LADO_MAXIMO / Math.max(video.videoWidth, video.videoHeight));
  tela.width = video.videoWidth * escala;
  tela.height = video.videoHeight * escala;
  const desenho = tela.getContext('2d', { willReadFrequently: true });
  if (!desenho || !tela.width || !tela.height) return undefined;
  desenho.drawImage(video, 0, 0, tela.width, tela.height);
  const { data, width, height } = desenho.getImageData(0, 0, tela.width, tela.height);
  return jsQR(data, width, height, { inversionAttempts: 'dontInvert' })?.data;
}
