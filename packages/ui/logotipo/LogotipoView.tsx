/*
 * Draws the logo held in the state of `LogotipoBloc`, with a chain of fallbacks. A spinner stands
 * in until the first read of the store ends. Then come the stored bytes that suit the ground or,
 * without them, the remote address, and a text if that image can't be drawn.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { LogotipoDoLicenciado } from '#/models/app';
import { Figura } from '#/ui/avatares/Figura';
import { uriDaImagem } from '#/ui/avatares/uriDaImagem';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { estilosDeTexto } from '#/ui/fontes';
import { usePaleta } from '#/ui/paleta';
import { LogotipoBloc } from './LogotipoBloc';

interface LogotipoViewProps {
  /** Shows the white logo, for coloured grounds. */
  readonly branco?: boolean | undefined;
  readonly largura?: number | undefined;
  readonly altura?: number | undefined;
  readonly corDoErro?: string | undefined;
}

/** The logo of the company whose people use the app. */
export function LogotipoView({ branco = false, largura, altura, corDoErro }: LogotipoViewProps) {
  const [{ caso, logotipo, endereco }] = useBloc(LogotipoBloc);
  // Keeps the URI that failed, not a flag. When a sync brings other bytes, the URI differs and the
  // image is tried again without a reset.
  const [uriSemImagem, setUriSemImagem] = useState<string>();
  const { primaria, sobrePrimaria, erro } = usePaleta();
  // A sync isn't among these cases, so the logo stays in sight while it is fetched anew.
  if (caso === 'LogotipoInicial' || caso === 'LogotipoCarregando') {
    return <IndicadorDeCarregamento cor={branco ? sobrePrimaria : primaria} tamanho={altura ?? 40} />;
  }
  // Undefined both when loading failed and when the chosen variant isn't stored. Either way the
  // next line turns to `endereco`.
  const imagem = logotipo && variante(logotipo, branco);
  const uri = imagem ? uriDaImagem(imagem) : endereco;
  if (uri === uriSemImagem) {
    return (
      <Text style={[estilos.erro, { color: corDoErro ?? erro }]}>{translate('erro_carregar_imagem')}</Text>
    );
  }
  return (
    <View style={estilos.logotipo}>
      <Figura uri={uri} largura={largura} altura={altura} aoFalhar={() => setUriSemImagem(uri)} />
    </View>
  );
}

/**
 * The logo for this ground. If the transparent and the white one aren't both there, the plain
 * one serves for all grounds.
 */
const variante = (
  { logoPadrao, logoComFundoTransparente, logoBranco }: LogotipoDoLicenciado,
  branco: boolean,
): Uint8Array | undefined =>
  logoComFundoTransparente && logoBranco ? (branco ? logoBranco : logoComFundoTransparente) : logoPadrao;

const estilos = StyleSheet.create({
  logotipo: { maxWidth: '100%', marginBottom: 10 },
  erro: { ...estilosDeTexto.bodySmall, textAlign: 'center' },
});
