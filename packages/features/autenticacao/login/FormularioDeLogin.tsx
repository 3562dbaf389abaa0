/*
 * Draws the login screen from the state of the LoginBloc and sends events back to it. The texts
 * stay in the bloc's form, which the fields are given, so the login event carries none of them and
 * is sent only once the form has passed its check. While a login runs, and after it has succeeded,
 * the two text fields are locked and the other ways to log in are hidden. When the keyboard opens,
 * the screen scrolls to the position that the form's own layout has reported.
 */
import { useEffect, useRef } from 'react';
import { Keyboard, type ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { VersaoAppLabel } from '#/core/i18n/VersaoAppLabel';
import type { Licenciado } from '#/models/licenciado';
import { infoDoApp } from '#/platform/infoDoApp';
import { Botao } from '#/ui/componentes/Botao';
import { estilosDeTexto } from '#/ui/fontes';
import { BotaoDeEnvio } from '#/ui/formularios/BotaoDeEnvio';
import { CampoDoFormulario } from '#/ui/formularios/CampoDoFormulario';
import { FalhaDoFormulario } from '#/ui/formularios/FalhaDoFormulario';
import { SelecaoPesquisavel } from '#/ui/formularios/SelecaoPesquisavel';
import { useCampo } from '#/ui/formularios/useCampo';
import { LogotipoView } from '#/ui/logotipo/LogotipoView';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { LerQrCodeButton } from './LerQrCodeButton';
import type { LoginBloc } from './LoginBloc';
import { MolduraDoLogin } from './MolduraDoLogin';
import { ProvedoresSso } from './ProvedoresSso';

export function FormularioDeLogin({ bloc }: { readonly bloc: LoginBloc }) {
  // `motivo` stands in only where `mensagem` is undefined, so a state that has both shows its
  // `mensagem`.
  const [{ caso, licenciado: doApp, licenciados, motivo, mensagem = motivo }, enviar] = useEstado(bloc);
  const { formulario } = bloc;
  // The company in the form can also be one picked from the list. The link for a forgotten
  // password needs its id, and is absent as long as there is none.
  const [licenciado] = useCampo(formulario, 'licenciado');
  const { rolagem, medirTopo } = useFormularioAcimaDoTeclado();
  const { bottom } = useSafeAreaInsets();
  // After a successful login the form stays locked: the app still loads the user before it leaves this screen.
  const entrando = useEmCurso(bloc, ['LoginPorSenhaEvent']) || caso === 'LoginPorSenhaSucesso';
  const campo = { formulario, editable: !entrando };
  // Serves both the button and the keyboard's submit on the password field, so neither can skip
  // the form's check.
  const entrar = () => {
    if (formulario.conferir()) enviar({ caso: 'LoginPorSenhaEvent' });
  };

  return (
    <MolduraDoLogin rolagem={rolagem}>
      <View style={estilos.logotipo}>
        <LogotipoView largura={250} altura={64} />
      </View>
      <View role="form" onLayout={medirTopo} style={[estilos.coluna, estilos.formulario]}>
        {!doApp && (
          <SelecaoPesquisavel
            formulario={formulario}
            nome="licenciado"
            opcoes={licenciados}
            textoDe={({ nome }) => nome}
          />
        )}
        <CampoDoFormulario {...campo} nome="usuario" />
        <CampoDoFormulario {...campo} nome="senha" aoEnviar={entrar} />
        <BotaoDeEnvio rotulo="Login" ocupado={entrando} onPress={entrar} />
        {mensagem && <FalhaDoFormulario texto={translate(mensagem)} />}
      </View>
      <View style={[estilos.coluna, estilos.outros, { paddingBottom: bottom + 12 }]}>
        {licenciado && (
          <Botao
            labelStyle={estilos.link}
            maxFontSizeMultiplier={1.5}
            onPress={() => recuperarSenha(licenciado)}
          >
            {translate('esqueci_minha_senha')}
          </Botao>
        )}
        {!entrando && <ProvedoresSso bloc={bloc} />}
        <View style={estilos.rodape}>
          {!entrando && <LerQrCodeButton enviar={enviar} />}
          <Text style={estilos.versao}>{VersaoAppLabel(infoDoApp, { comRotulo: true })}</Text>
        </View>
      </View>
    </MolduraDoLogin>
  );
}

/**
 * Both paths end where the id belongs, so it is simply appended: company 121 gives
 * "expenseconfig/#lembrarSenha/121" with `expense`, and
 * "travel/Geral/RecuperarSenha.aspx?IDLicenciado=121" without it.
 */
function recuperarSenha({ id, expense }: Licenciado): void {
  const pagina = expense ? 'expenseconfig/#lembrarSenha/' : 'travel/Geral/RecuperarSenha.aspx?IDLicenciado=';
  void abrirRota('/webview', { url: pagina + id, titulo: translate('esqueci_minha_senha') });
}

/** Scrolls what is above the form away when the keyboard opens, so that the form's button stays in sight. */
function useFormularioAcimaDoTeclado() {
  const rolagem = useRef<ScrollView>(null);
  // A ref and not state: a new layout needs no new render, and the listener, which is added only
  // once, still reads the latest value.
  const topo = useRef(0);
  useEffect(() => {
    const assinatura = Keyboard.addListener('keyboardDidShow', () =>
      rolagem.current?.scrollTo({ y: topo.current }),
    );
    // Without this, each visit to the screen would leave one more listener behind.
    return () => assinatura.remove();
  }, []);
  // Runs on every layout of the form, so the position stays right when something above it changes
  // its height.
  const medirTopo = ({ nativeEvent }: { nativeEvent: { layout: { y: number } } }) => {
    topo.current = nativeEvent.layout.y;
  };
  return { rolagem, medirTopo };
}

const estilos = StyleSheet.create({
  coluna: { width: '100%', maxWidth: 440, alignSelf: 'center', paddingHorizontal: 24 },
  // As high as a logo, so that the form doesn't move when the logo appears.
  logotipo: { height: 101, alignItems: 'center', paddingTop: 12 },
  formulario: { gap: 12 },
  outros: { flexGrow: 1, gap: 8, paddingTop: 8 },
  link: estilosDeTexto.bodyLarge,
  rodape: { flexGrow: 1, justifyContent: 'flex-end', gap: 4 },
  versao: { ...estilosDeTexto.bodyMedium, color: AppPalette.neutras.cinzaMedio, textAlign: 'center' },
});
