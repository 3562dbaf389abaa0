import { useEffect, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import type { VisaoWebProps } from './VisaoWeb.tipos';

export function VisaoWeb({ endereco, titulo, origens, semLogin, ref, ...avisos }: VisaoWebProps) {
  const quadro = useRef<HTMLIFrameElement>(null);
  useImperativeHandle(ref, () => ({
    executar(script) {
      const pagina = quadro.current?.contentDocument;
      if (!pagina) {
        // The app can't run scripts in a page of another origin. The page gets the script as a message, which the
        // browser delivers only to the named origins.
        for (const origem of origens) quadro.current?.contentWindow?.postMessage(script, origem);
      } else if (origens.includes(pagina.location.origin)) {
        const elemento = pagina.createElement('script');
        elemento.textContent = script;
        pagina.documentElement.append(elemento);
        elemento.remove();
      }
    },
    limparCache() {},
  }));

  const comecar = useEffectEvent(() => avisos.aoComecar?.());
  const ouvir = useEffectEvent(({ source, origin, data }: MessageEvent<unknown>) => {
    if (source !== quadro.current?.contentWindow || !origens.includes(origin)) return;
    if (typeof data === 'string') avisos.aoEscrever?.(data);
  });
  useEffect(() => {
    const aoReceber = (mensagem: MessageEvent) => ouvir(mensagem);
    window.addEventListener('message', aoReceber);
    return () => window.removeEventListener('message', aoReceber);
  }, []);
  const comecou = useRef(false);
  // Layout effects run again when a covered screen is seen again. Its page has stayed open, so nothing begins.
  useLayoutEffect(() => {
    if (!comecou.current) comecar();
    comecou.current = true;
  }, []);

  return (
    <iframe
      // React takes refs away from a covered screen, but its page may go on.
      ref={(elemento) => {
        quadro.current = elemento ?? quadro.current;
      }}
      src={endereco}
      title={titulo}
      onLoad={({ currentTarget }) => {
        avisos.aoTerminar?.();
        currentTarget.contentDocument?.defaultView?.addEventListener('pagehide', () => avisos.aoComecar?.());
      }}
      // Scripts can't delete the cookies of an earlier login. Chrome opens a page without cookies when told so.
      {...(semLogin && { credentialless: '' })}
      allow={['camera', 'microphone'].map((recurso) => `${recurso} ${origens.join(' ')}`).join('; ')}
      style={{ position: 'absolute', width: '100%', height: '100%', border: 0 }}
    />
  );
}
