import { type RouteProp, useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect } from 'react';
import { Animated, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAoMudar, useBlocDaTela, useDoEscopo, useEstado, useOuvir, useParteDoEstado } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import type { Licenciado } from '#/models/licenciado';
import type { Usuario } from '#/models/usuarios';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { FotoUsuario } from '#/ui/avatares/FotoUsuario';
import { AcaoDaBarra } from '#/ui/componentes/AcaoDaBarra';
import { AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { BarraDoApp, TituloDaBarra } from '#/ui/componentes/BarraDoApp';
import { estilosDeTexto } from '#/ui/fontes';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { type Rotas, voltar } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useTransicao } from '#/ui/sobreposicoes/useTransicao';
import { AlterarSenhaBloc } from './AlterarSenhaBloc';
import { FormularioDeSenha } from './FormularioDeSenha';

export function AlterarSenhaPage() {
  const { usuario, licenciado } = useDoEscopo(UsuarioBloc).state;
  const { primaria } = usePaleta();
  return (
    <View style={estilos.tela}>
      <BarraDoApp>
        <TituloDaBarra texto={translate('alterar_senha')} />
        <AcaoDaBarra nome="close" rotulo={translate('fechar')} aoTocar={() => voltar()} />
      </BarraDoApp>
      <View style={[estilos.tela, { backgroundColor: `${primaria}1A` }]}>
        {usuario && licenciado && <TrocaDeSenha usuario={usuario} licenciado={licenciado} />}
      </View>
    </View>
  );
}

interface TrocaDeSenhaProps {
  readonly usuario: Usuario;
  readonly licenciado: Licenciado;
}

function TrocaDeSenha({ usuario, licenciado }: TrocaDeSenhaProps) {
  const { params } = useRoute<RouteProp<Rotas, '/alterar_senha'>>();
  const usuarioBloc = useDoEscopo(UsuarioBloc);
  const bloc = useBlocDaTela(
    (ler) =>
      new AlterarSenhaBloc({
        usuarios: ler(UsuarioRepository),
        autenticacao: ler(AutenticacaoRepository),
        conexao: ler(ConnectivityService),
        usuario,
        idLicenciado: licenciado.id,
      }),
  );
  const [{ caso, mensagem }] = useEstado(bloc);
  const pedida = params?.ehSenhaExpirada === true;
  const continuaExpirada = useParteDoEstado(usuarioBloc, (state) => state.usuario?.senhaExpirada);
  // People may change it on their company's page instead: look when they are back.
  useOuvir(cicloDeVida.ouvir, (emSegundoPlano) => {
    if (pedida && !emSegundoPlano) usuarioBloc.enviar({ caso: 'IdUsuarioPublicadoEvent' });
  });
  useAoMudar(bloc, (state) => {
    if (state.caso !== 'SenhaAlterada') return;
    // Otherwise the next start would ask for a new password again. The user may have been fetched again meanwhile.
    const atual = usuarioBloc.state.usuario ?? usuario;
    usuarioBloc.enviar({
      caso: 'UsuarioAtualizadoEvent',
      usuario: atual.copyWith({ senhaExpirada: false }),
    });
  });
  if (caso === 'SenhaAlterada') return <SenhaAlterada />;
  // Without an answer it may have been changed here. Then people have to try again, so that the app knows the new one.
  const tentando = caso === 'SalvandoSenha' || mensagem === 'sem_resposta';
  if (pedida && !continuaExpirada && !tentando) return <SenhaEmDia />;
  return (
    <FormularioDeSenha bloc={bloc}>
      <View>
        <FotoUsuario
          nome={usuario.primeiroNome}
          sobrenome={usuario.sobrenome}
          foto={usuario.imagemPerfil?.imagem}
          raio={30}
          corDaBorda={AppPalette.branco}
          larguraDaBorda={2}
        />
      </View>
      <Text role="heading" style={estilos.titulo}>
        {translate('atualizar_senha')}
      </Text>
      {pedida && <Text style={estilos.texto}>{translate('senha_expirou_explicacao')}</Text>}
    </FormularioDeSenha>
  );
}

/** Closes the screen. It takes the place of the form, which would ask people about what they have typed. */
function SenhaEmDia() {
  const naFrente = useIsFocused();
  useEffect(() => {
    if (naFrente) voltar();
  }, [naFrente]);
  return null;
}

function SenhaAlterada() {
  const { primaria } = usePaleta();
  const { width } = useWindowDimensions();
  const { bottom } = useSafeAreaInsets();
  const { vindoDe } = useTransicao(true, () => undefined);
  return (
    <View style={[estilos.tela, { paddingBottom: bottom }]}>
      <AcoesDaTela principal={{ rotulo: translate('continuar'), aoTocar: () => voltar() }}>
        <Animated.View
          role="status"
          style={[estilos.tela, estilos.pronto, { transform: [{ translateX: vindoDe(width) }] }]}
        >
          <View>
            <IconeTipoItem tipo="Usuario" tamanho={44} cor={primaria} corDoFundo={AppPalette.branco} />
          </View>
          <Text style={estilos.titulo}>{translate('senha_alterada_sucesso')}</Text>
        </Animated.View>
      </AcoesDaTela>
    </View>
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  titulo: { ...estilosDeTexto.headlineSmall, lineHeight: 28, color: AppPalette.preto87, textAlign: 'center' },
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 21, color: AppPalette.textoCinza, textAlign: 'center' },
  pronto: { alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
});
