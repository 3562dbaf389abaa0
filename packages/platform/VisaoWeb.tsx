import { useEffect, useImperativeHandle, useMemo, useRef } from 'react';
import { Platform, View } from 'react-native';
import { WebView } from 'react-native-webview';
import { GeneralException } from '#/base/falhas';
import { baixarDaPagina } from './baixarDaPagina';
import { links } from './links';
import { permissoes } from './permissoes';
import { preparoDaPagina, preparoDosCamposDeFoto, QUER_CAMERA, soEmNossasPaginas } from './scriptsDaVisaoWeb';
import type { VisaoWebProps } from './VisaoWeb.tipos';

export function VisaoWeb(props: VisaoWebProps) {
  const { endereco, origens, semLogin = false, textosDoArquivo, ref } = props;
  const { aoComecar, aoTerminar, aoFalhar, aoEscrever, aoBaixar } = props;
  const visao = useRef<WebView>(null);
  const executar = (script: string) => visao.current?.injectJavaScript(soEmNossasPaginas(origens, script));
  const ouvir = async (texto: string) => {
    if (texto !== QUER_CAMERA) return aoEscrever?.(texto);
    const permitida = await permissoes.solicitarPermissao('camera').catch(() => false);
    executar(`abrirCampoDeFoto(${permitida})`);
  };
  useImperativeHandle(ref, () => ({
    executar,
    limparCache: () => visao.current?.clearCache(true),
  }));
  const aberta = useRef('');
  /** The page that people see while another one loads. */
  const carregada = useRef('');
  /**
   * The library also reports moves within a page ("#…"), which load nothing, and files that a page has made itself, of
   * which it tells no more if WebKit can't show them. So their end would never come.
   */
  const carregaOutra = ({ url, loading }: { readonly url: string; readonly loading: boolean }) => {
    if (url.startsWith('blob:')) return false;
    const anterior = aberta.current;
    aberta.current = semAncora(url);
    return aberta.current !== anterior && (loading || Platform.OS !== 'android');
  };
  const download = useRef<AbortController>(null);
  useEffect(() => () => download.current?.abort(), []);
  const baixar = (arquivo: string) => {
    // WebKit has begun to open the file like a page, and now stays where it was.
    aberta.current = carregada.current;
    aoTerminar?.();
    download.current?.abort();
    download.current = new AbortController();
    aoBaixar?.(baixarDaPagina(arquivo, download.current));
  };
  /** The system ends a page's process when it needs the memory. The page stays white then. */
  const acabou = () => aoFalhar?.(new GeneralException('O sistema encerrou a página'));
  // Keep the object: a new one would load the first page again.
  const source = useMemo(() => ({ uri: endereco }), [endereco]);
  return (
    <WebView
      ref={visao}
      source={source}
      injectedJavaScriptBeforeContentLoaded={
        Platform.OS === 'android'
          ? preparoDaPagina(origens) + preparoDosCamposDeFoto(origens)
          : preparoDaPagina(origens)
      }
      onMessage={({ nativeEvent: { url, data } }) => {
        if (origens.some((origem) => url === origem || url.startsWith(`${origem}/`))) void ouvir(data);
      }}
      // Addresses such as "tel:" and "mailto:" are opened by other apps.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url }) => {
        const ehPagina = /^(https?|about|blob|data):/i.test(url);
        if (!ehPagina) void links.abrirUrlExterna(url);
        return ehPagina;
      }}
      // Links that ask for a new window open in this one, as on iPhones. Android would load them out of sight.
      setSupportMultipleWindows={false}
      onLoadStart={({ nativeEvent }) => {
        if (carregaOutra(nativeEvent)) aoComecar?.();
      }}
      onLoadEnd={({ nativeEvent }) => {
        aberta.current = semAncora(nativeEvent.url);
        carregada.current = aberta.current;
        aoTerminar?.();
      }}
      onError={({ nativeEvent }) => aoFalhar?.(new GeneralException(nativeEvent.description))}
      onFileDownload={({ nativeEvent }) => baixar(nativeEvent.downloadUrl)}
      onRenderProcessGone={acabou}
      onContentProcessDidTerminate={acabou}
      renderError={() => <View />}
      downloadingMessage={textosDoArquivo.baixando}
      lackPermissionToDownloadMessage={textosDoArquivo.semPermissao}
      mediaCapturePermissionGrantType="grantIfSameHostElseDeny"
      allowsInlineMediaPlayback
      setBuiltInZoomControls={semLogin}
      scalesPageToFit={!semLogin}
      minimumFontSize={8}
    />
  );
}

const semAncora = (endereco: string): string => endereco.replace(/#.*/s, '');
