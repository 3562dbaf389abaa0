/*
 * Shows the login screen and connects the login logic to the rest of the app. A `LoginBloc`, built
 * here from the app's shared services, holds the state, and the page turns it into one of three
 * views: a spinner, an error with a retry button, or the form, which works on the same bloc.
 * Effects outside the screen, such as the app's colours and the browser, run when the state
 * changes, not while rendering. Loading begins only once the opening event is sent.
 */
import { StyleSheet, View } from 'react-native';
import { useAoAbrir, useAoMudar, useBlocDaTela, useDoEscopo, useEmCurso, useEstado } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { DeepLinkService } from '#/core/links/DeepLinkService';
import { useAvisoDeAtualizacao } from '#/features/atualizacao/useAvisoDeAtualizacao';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { LicenciadoRepository } from '#/features/autenticacao/dados/LicenciadoRepository';
import { SingleSignOnRepository } from '#/features/autenticacao/dados/SingleSignOnRepository';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { ajustes } from '#/platform/ajustes';
import { armazenamentoSeguro } from '#/platform/armazenamentoSeguro';
import { links } from '#/platform/links';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { usePaleta } from '#/ui/paleta';
import { useAnuncio } from '#/ui/useAnuncio';
import { FormularioDeLogin } from './FormularioDeLogin';
import { LoginBloc, type LoginState } from './LoginBloc';
import { MolduraDoLogin } from './MolduraDoLogin';

export function LoginPage() {
  const bloc = useBlocDaTela(
    (ler) =>
      new LoginBloc({
        autenticacao: ler(AutenticacaoRepository),
        licenciados: ler(LicenciadoRepository),
        singleSignOn: ler(SingleSignOnRepository),
        conexao: ler(ConnectivityService),
        links: ler(DeepLinkService),
        segredos: armazenamentoSeguro,
        enderecoDoBackend: ajustes.enderecoDoBackend,
      }),
  );
  const [state, enviar] = useEstado(bloc);
  const usuario = useDoEscopo(UsuarioBloc);
  const { primaria } = usePaleta();

  useAoMudar(bloc, ({ caso, licenciado, enderecoSso = '' }, anterior) => {
    // Gives the app the colours of the chosen licensee.
    if (licenciado && licenciado !== anterior.licenciado) {
      // Compared by identity, so a new object for the same licensee sends this again. A licensee
      // that becomes undefined sends nothing.
      usuario.enviar({ caso: 'LicenciadoAlteradoEvent', licenciado });
    }
    // Later states copy the address along, so the case has to decide, not whether there is an
    // address.
    if (caso === 'SingleSignOnIniciado') void abrirNoNavegador(enderecoSso);
  });
  // Besides loading the licensees, this event makes the bloc listen to the connection and to the
  // links from the browser. Sending it twice would add those listeners twice; to load again, send
  // `CarregarLicenciadoEvent`.
  useAoAbrir(() => enviar({ caso: 'IniciarLoginEvent' }));
  useAvisoDeAtualizacao(ENTRANDO.test(state.caso));

  const semFormulario = state.licenciados.length === 0;
  // The case alone doesn't tell that licensees are loading, because a login keeps its own case. If
  // a QR code login fails meanwhile, the case is `LoginPorQrCodeFalha`, yet the spinner has to
  // stay instead of the error.
  const carregando = useEmCurso(bloc, ['CarregarLicenciadoEvent']) && semFormulario;
  const espera = carregando || SO_ESPERA.has(state.caso);
  // A login by password isn't in `SO_ESPERA`, so the form stays in place while it runs. A login by
  // QR code hides the form even if the licensees are loaded.
  if (!espera && !semFormulario) return <FormularioDeLogin bloc={bloc} />;
  return (
    <MolduraDoLogin>
      <View style={estilos.meio}>
        {espera ? (
          <IndicadorDeCarregamento cor={primaria} />
        ) : (
          <SemLicenciado aoTentar={() => enviar({ caso: 'CarregarLicenciadoEvent' })} />
        )}
      </View>
    </MolduraDoLogin>
  );
}

function SemLicenciado({ aoTentar }: { readonly aoTentar: () => void }) {
  const titulo = translate('falha_carregar_licenciado_auto_selecionado_titulo');
  useAnuncio(titulo);
  return (
    <View role="alert">
      <ConteudoComImagem
        imagem="falha_carregar_pagina"
        tamanho="grande"
        titulo={titulo}
        subtitulo={translate('falha_carregar_licenciado_auto_selecionado_subtitulo')}
        rodape={
          <Botao mode="contained" onPress={aoTentar}>
            {translate('tentar_novamente')}
          </Botao>
        }
      />
    </View>
  );
}

/** The states that show only a spinner: before the form is there, and during logins without it. */
const SO_ESPERA: ReadonlySet<LoginState['caso']> = new Set([
  'LoginInicial',
  'CarregarLicenciadoEmProgresso',
  'LoginPorQrCodeEmProgresso',
  'LoginPorQrCodeSucesso',
  'LoginPorSingleSignOnEmProgresso',
  'LoginPorSingleSignOnSucesso',
]);

/** The states in which people are on their way into the app. */
const ENTRANDO = /^LoginPor.+(EmProgresso|Sucesso)$/;

/**
 * A false result means that the page didn't open. The bloc isn't told, so the message has to come
 * from here.
 */
async function abrirNoNavegador(endereco: string): Promise<void> {
  if (!(await links.abrirUrlExterna(endereco))) exibirSnackBarFalha(translate('falha_inesperada'));
}

const estilos = StyleSheet.create({
  meio: { flexGrow: 1, justifyContent: 'center', padding: 24 },
});
