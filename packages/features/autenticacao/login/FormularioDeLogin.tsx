import { useEffect, useRef, useState } from 'react';
import { Keyboard, type ScrollView, StyleSheet, Text, type TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { translate } from '#/core/i18n/traducoes';
import { VersaoAppLabel } from '#/core/i18n/VersaoAppLabel';
import { infoDoApp } from '#/platform/infoDoApp';
import { Botao } from '#/ui/componentes/Botao';
import { estilosDeTexto } from '#/ui/fontes';
import { BotaoDeEnvio } from '#/ui/formularios/BotaoDeEnvio';
import { CampoDeSenha } from '#/ui/formularios/CampoDeSenha';
import { CampoValidado } from '#/ui/formularios/CampoValidado';
import { SelecaoPesquisavel } from '#/ui/formularios/SelecaoPesquisavel';
import { LogotipoView } from '#/ui/logotipo/LogotipoView';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { LerQrCodeButton } from './LerQrCodeButton';
import { estaEntrando, type LoginBloc, type LoginState } from './LoginBloc';
import { MolduraDoLogin } from './MolduraDoLogin';
import { ProvedoresSso } from './ProvedoresSso';

export interface ParteDoLoginProps {
  readonly state: LoginState;
  readonly enviar: LoginBloc['enviar'];
}

export function FormularioDeLogin({ state, enviar }: ParteDoLoginProps) {
  const { credenciais, licenciado, licenciados } = state;
  const { usuario, senha, idLicenciado } = credenciais;
  const [enviado, definirEnviado] = useState(false);
  const campoUsuario = useRef<TextInput>(null);
  const campoSenha = useRef<TextInput>(null);
  const { rolagem, medirTopo } = useFormularioAcimaDoTeclado();
  const { bottom } = useSafeAreaInsets();

  const entrando = estaEntrando(state);
  const semLicenciado = idLicenciado === 0;
  const semUsuario = usuario.trim() === '';
  const mensagem = enviado && semLicenciado ? 'necessidade_selecionar_licenciado' : state.mensagem;
  const vazio = (falta: boolean) => (falta ? translate('campo_nao_informado') : undefined);

  const entrar = () => {
    definirEnviado(true);
    if (semUsuario) return campoUsuario.current?.focus();
    if (senha === '') return campoSenha.current?.focus();
    if (semLicenciado) return;
    Keyboard.dismiss();
    enviar({ caso: 'LoginPorSenhaEvent' });
  };

  return (
    <MolduraDoLogin rolagem={rolagem}>
      <View style={estilos.logotipo}>
        <LogotipoView largura={250} />
      </View>
      <View role="form" onLayout={medirTopo} style={[estilos.coluna, estilos.formulario]}>
        {!licenciado && (
          <SelecaoPesquisavel
            opcoes={licenciados}
            textoDe={({ nome }) => nome}
            rotulo={translate('licenciado')}
            mensagemDeFalha={translate('necessidade_selecionar_licenciado')}
            aoMudar={(escolhido) => enviar({ caso: 'SelecionarLicenciadoEvent', licenciado: escolhido })}
          />
        )}
        <CampoValidado
          ref={campoUsuario}
          label={translate('usuario')}
          value={usuario}
          onChangeText={(novo) => enviar({ caso: 'AlterarCredenciaisEvent', credenciais: { usuario: novo } })}
          falha={vazio(semUsuario)}
          enviado={enviado}
          editable={!entrando}
          autoComplete="username"
          autoCapitalize="none"
          autoCorrect={false}
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => campoSenha.current?.focus()}
        />
        <CampoDeSenha
          ref={campoSenha}
          label={translate('senha')}
          value={senha}
          onChangeText={(nova) => enviar({ caso: 'AlterarCredenciaisEvent', credenciais: { senha: nova } })}
          falha={vazio(senha === '')}
          enviado={enviado}
          editable={!entrando}
          autoComplete="current-password"
          returnKeyType="go"
          submitBehavior="submit"
          onSubmitEditing={entrar}
        />
        <BotaoDeEnvio rotulo="Login" ocupado={entrando} onPress={entrar} />
        {mensagem && (
          <Text role="alert" aria-live="assertive" style={estilos.mensagem}>
            {translate(mensagem)}
          </Text>
        )}
      </View>
      <View style={[estilos.coluna, estilos.outros, { paddingBottom: bottom + 12 }]}>
        {!semLicenciado && (
          <Botao labelStyle={estilos.link} maxFontSizeMultiplier={1.5} onPress={() => recuperarSenha(state)}>
            {translate('esqueci_minha_senha')}
          </Botao>
        )}
        <ProvedoresSso state={state} enviar={enviar} />
        <View style={estilos.rodape}>
          {!entrando && <LerQrCodeButton enviar={enviar} />}
          <Text style={estilos.versao}>{VersaoAppLabel(infoDoApp, { comRotulo: true })}</Text>
        </View>
      </View>
    </MolduraDoLogin>
  );
}

function recuperarSenha({ credenciais: { idLicenciado }, licenciados }: LoginState): void {
  const licenciado = licenciados.find(({ id }) => id === idLicenciado);
  const pagina = licenciado?.expense
    ? 'expenseconfig/#lembrarSenha/'
    : 'travel/Geral/RecuperarSenha.aspx?IDLicenciado=';
  void abrirRota('/webview', { url: pagina + idLicenciado, titulo: translate('esqueci_minha_senha') });
}

/** Once the keyboard is up, what is above the form makes room, so that its button stays in sight. */
function useFormularioAcimaDoTeclado() {
  const rolagem = useRef<ScrollView>(null);
  const topo = useRef(0);
  useEffect(() => {
    const assinatura = Keyboard.addListener('keyboardDidShow', () =>
      rolagem.current?.scrollTo({ y: topo.current }),
    );
    return () => assinatura.remove();
  }, []);
  const medirTopo = ({ nativeEvent }: { nativeEvent: { layout: { y: number } } }) => {
    topo.current = nativeEvent.layout.y;
  };
  return { rolagem, medirTopo };
}

const estilos = StyleSheet.create({
  coluna: { width: '100%', maxWidth: 440, alignSelf: 'center', paddingHorizontal: 24 },
  logotipo: { alignItems: 'center', paddingTop: 12, paddingBottom: 15 },
  formulario: { gap: 12 },
  mensagem: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: AppPalette.textoErro, textAlign: 'center' },
  outros: { flexGrow: 1, gap: 8, paddingTop: 8 },
  link: estilosDeTexto.bodyLarge,
  rodape: { flexGrow: 1, justifyContent: 'flex-end', gap: 4 },
  versao: { ...estilosDeTexto.bodyMedium, color: AppPalette.neutras.cinzaMedio, textAlign: 'center' },
});
