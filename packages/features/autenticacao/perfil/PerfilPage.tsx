/*
 * Draws the screen on which users read and change their own profile. The user comes from
 * `UsuarioBloc`, while the typed values live in the form of a `PerfilBloc` that belongs to this
 * screen. Opening the screen loads the profile; the save button first checks the form and only
 * then sends the event, and the outcome comes back as a message. Rules about the user and the
 * licence decide which sections are locked, hidden or left out of the check.
 */
import { StyleSheet, Text } from 'react-native';
import { useAoAbrir, useBloc, useBlocDaTela, useDoEscopo, useEmCurso, useEstado } from '#/base/react';
import { NoIdiomaAtual } from '#/core/i18n/NoIdiomaAtual';
import { translate } from '#/core/i18n/traducoes';
import { VersaoAppLabel } from '#/core/i18n/VersaoAppLabel';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import type { Licenciado } from '#/models/licenciado';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';
import { infoDoApp } from '#/platform/infoDoApp';
import { Botao } from '#/ui/componentes/Botao';
import { DepoisDoVisivel } from '#/ui/componentes/DepoisDoVisivel';
import { TelaComTitulo } from '#/ui/componentes/TelaComTitulo';
import { estilosDeTexto } from '#/ui/fontes';
import { BotaoDeEnvio } from '#/ui/formularios/BotaoDeEnvio';
import { PaginaDeFormulario } from '#/ui/formularios/PaginaDeFormulario';
import { usePerguntarAoSair } from '#/ui/formularios/usePerguntarAoSair';
import { FalhaAoCarregar } from '#/ui/listas/situacoes';
import { exibirSnackBarFalha, useMensagens } from '#/ui/mensagens/mensagens';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { camposDaSecao, type SecaoDoPerfil } from './dadosDoPerfil';
import { FotoDePerfilBloc } from './foto/FotoDePerfilBloc';
import { FotoDoPerfil } from './foto/FotoDoPerfil';
import { criarPerfilBloc, type PerfilBloc } from './PerfilBloc';
import { bloqueiaEdicao, temAutorizacoes } from './regrasDoPerfil';
import { Secao } from './Secao';

/**
 * Draws nothing as long as there is no user, so everything below can rely on having one.
 */
export function PerfilPage() {
  const [{ usuario, licenciado }] = useBloc(UsuarioBloc);
  return usuario ? <PerfilDe usuario={usuario} licenciado={licenciado} /> : null;
}

interface PerfilProps {
  readonly usuario: Usuario;
  readonly licenciado: Licenciado | undefined;
}

/** Keeps what people type when they change their language here. */
function PerfilDe(props: PerfilProps) {
  // The bloc is created above `NoIdiomaAtual` and passed down, so the form doesn't depend on what
  // is drawn inside it. It starts with the user of that moment; later data reach it through its
  // own loads and saves.
  const bloc = useBlocDaTela(criarPerfilBloc(props.usuario));
  return (
    <NoIdiomaAtual>
      <Perfil {...props} bloc={bloc} />
    </NoIdiomaAtual>
  );
}

/** The user's data, to read and to change. */
function Perfil({ usuario, licenciado, bloc }: PerfilProps & { readonly bloc: PerfilBloc }) {
  const [{ caso, enviado = false }, enviar] = useEstado(bloc);
  // Covers the whole save, also the wait for a running load and the address lookup. `enviado` is
  // narrower: it is true only from the moment the change itself goes out.
  const salvando = useEmCurso(bloc, ['SalvarPerfilEvent']);
  const { formulario } = bloc;
  // Serves both the opening of the screen and the retry button after a failed load.
  const carregar = () => enviar({ caso: 'CarregarPerfilEvent' });
  useAoAbrir(carregar);
  useMensagens(bloc, {
    PerfilSalvo: ['sucesso', 'atualizar_perfil_sucesso'],
    // The back-end's own words come first. Without them, a 502 on the PATCH gives 'sem_resposta',
    // as the change may have been stored, and a failed address lookup gives
    // 'atualizar_perfil_falha', as nothing was sent.
    PerfilErroAoSalvar: ({ semResposta, motivo }) =>
      motivo
        ? ['falha', 'perfil_recusado', motivo]
        : ['falha', semResposta ? 'sem_resposta' : 'atualizar_perfil_falha'],
    PerfilNaoSalvoSemConexao: ['falha', 'usuario_sem_internet'],
  });
  // The photo has a bloc of its own, taken from the scope, and is sent apart from the form.
  // Neither `salvando` nor `enviado` knows of it, so it is watched separately for the question on
  // leaving.
  const trocandoFoto = useEmCurso(useDoEscopo(FotoDePerfilBloc), ['TrocarFotoDePerfilEvent']);
  usePerguntarAoSair(formulario, enviado || trocandoFoto);

  const bloqueados = bloqueiaEdicao(usuario, licenciado);
  // The sections to check, not those to draw: locked ones stay on the screen but are skipped. For
  // a locked user without authorizations only 'notificacoes' remains.
  const secoes: readonly SecaoDoPerfil[] = [
    ...(bloqueados ? [] : (['dados_pessoais', 'dados_de_acesso', 'dados_bancarios'] as const)),
    ...(temAutorizacoes(usuario) ? (['perfil_de_autorizacao'] as const) : []),
    'notificacoes',
  ];
  // A failed check sends nothing. It leaves the failures in the form, and a folded section that
  // holds one opens by itself.
  const salvar = () => {
    // Only check fields that are shown: people can't correct the others.
    if (formulario.conferir(...secoes.flatMap(camposDaSecao))) enviar({ caso: 'SalvarPerfilEvent' });
    else exibirSnackBarFalha(translate('campos_obrigatorios_devem_ser_preenchidos'));
  };

  // The error replaces the whole form only if the profile has never been loaded; a failed reload
  // ends in `PerfilCarregado` and leaves the fields alone. Offline, the form stays as well, with
  // the data the app already had.
  return (
    <TelaComTitulo branca titulo={translate('editar_perfil')}>
      {caso === 'PerfilErroAoCarregar' ? (
        <FalhaAoCarregar texto={translate('sincronizar_perfil_falha')} aoRepetir={carregar} />
      ) : (
        <PaginaDeFormulario
          rodape={<BotaoDeEnvio rotulo={translate('salvar')} ocupado={salvando} onPress={salvar} />}
        >
          <FotoDoPerfil usuario={usuario} />
          <Secao secao="dados_pessoais" formulario={formulario} habilitada={!bloqueados} />
          <DepoisDoVisivel>
            <Secao secao="dados_de_acesso" formulario={formulario} habilitada={!bloqueados} />
            <Botao
              mode="outlined"
              onPress={() => void abrirRota('/alterar_senha', { ehSenhaExpirada: false })}
            >
              {translate('alterar_senha')}
            </Botao>
            <Secao secao="dados_bancarios" formulario={formulario} habilitada={!bloqueados} />
            {temAutorizacoes(usuario) && (
              <>
                <Secao secao="perfil_de_autorizacao" formulario={formulario} />
                {usuario.expense && <Secao secao="notificacoes" formulario={formulario} />}
              </>
            )}
            {semPerfilAcesso(usuario) && <Botao onPress={editarNaWeb}>{translate('editar_mais')}</Botao>}
            <Text style={estilos.versao}>{VersaoAppLabel(infoDoApp, { comRotulo: true })}</Text>
          </DepoisDoVisivel>
        </PaginaDeFormulario>
      )}
    </TelaComTitulo>
  );
}

/**
 * The title is translated when the button is pressed, so it follows the language in use by then.
 */
const editarNaWeb = () =>
  void abrirRota('/webview', {
    url: 'geral/perfil.aspx',
    titulo: translate('editar_perfil'),
    irParaTravel: true,
  });

const estilos = StyleSheet.create({
  versao: { ...estilosDeTexto.bodySmall, color: AppPalette.textoCinza, textAlign: 'right' },
});
