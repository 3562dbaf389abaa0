import { useImperativeHandle, useMemo, useRef } from 'react';
import { View } from 'react-native';
import { WebView } from 'react-native-webview';
import { GeneralException } from '#/base/falhas';
import { preparoDaPagina, soEmNossasPaginas } from './scriptsDaVisaoWeb';
import type { VisaoWebProps } from './VisaoWeb.tipos';

export function VisaoWeb(props: VisaoWebProps) {
  const { endereco, origens, ampliavel = false, aoComecar, aoTerminar, aoFalhar, aoEscrever, ref } = props;
  const visao = useRef<WebView>(null);
  useImperativeHandle(ref, () => ({
    executar: (script) => visao.current?.injectJavaScript(soEmNossasPaginas(origens, script)),
    limparCache: () => visao.current?.clearCache(true),
  }));
  // A new object would load the first page again.
  const source = useMemo(() => ({ uri: endereco }), [endereco]);
  return (
    <WebView
      ref={visao}
      source={source}
      injectedJavaScriptBeforeContentLoaded={preparoDaPagina(origens)}
      onMessage={({ nativeEvent: { url, data } }) => {
        if (origens.some((origem) => url === origem || url.startsWith(`${origem}/`))) aoEscrever?.(data);
      }}
      onLoadStart={() => aoComecar?.()}
      onLoadEnd={() => aoTerminar?.()}
      onError={({ nativeEvent }) => aoFalhar?.(new GeneralException(nativeEvent.description))}
      renderError={() => <View />}
      mediaCapturePermissionGrantType="grantIfSameHostElseDeny"
      allowsInlineMediaPlayback
      setBuiltInZoomControls={ampliavel}
      scalesPageToFit={!ampliavel}
      minimumFontSize={8}
    />
  );
}
