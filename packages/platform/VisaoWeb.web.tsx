import { useEffectEvent, useImperativeHandle, useLayoutEffect, useRef } from 'react';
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
  const terminar = useEffectEvent(() => avisos.aoTerminar?.());
  const ouvir = useEffectEvent(({ source, origin, data }: MessageEvent<unknown>) => {
    if (source !== quadro.current?.contentWindow || !origens.includes(origin)) return;
    if (typeof data === 'string') avisos.aoEscrever?.(data);
  });
  useLayoutEffect(() => {
    const elemento = quadro.current;
    if (!elemento) return;
    const aoCarregar = () => {
      terminar();
      elemento.contentDocument?.defaultView?.addEventListener('pagehide', () => comecar());
    };
    const aoReceber = (mensagem: MessageEvent) => ouvir(mensagem);
    elemento.addEventListener('load', aoCarregar);
    window.addEventListener('message', aoReceber);
    comecar();
    return () => {
      elemento.removeEventListener('load', aoCarregar);
      window.removeEventListener('message', aoReceber);
    };
  }, []);

  return (
    <iframe
      ref={quadro}
      src={endereco}
      title={titulo}
      // Scripts can't delete the cookies of an earlier login. Chrome opens a page without cookies when told so.
      {...(semLogin && { credentialless: '' })}
      allow={['camera', 'microphone'].map((recurso) => `${recurso} ${origens.join(' ')}`).join('; ')}
      style={{ position: 'absolute', width: '100%', height: '100%', border: 0 }}
    />
  );
}
