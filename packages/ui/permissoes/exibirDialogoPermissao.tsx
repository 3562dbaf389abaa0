/*
 * Shows a dialog about refused permissions, with one way to the system's settings and, if the
 * caller allows it, one to go on without them. The list of permissions is first reduced to a
 * single explanation, whose keys are then translated and filled in. The promise gives true just
 * for the button that goes on; the way through the settings gives undefined, so callers have to
 * check the permission again afterwards.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import { permissoes } from '#/platform/permissoes';
import type { PermissaoTipo } from '#/platform/permissoes.tipos';
import type { NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { Botao } from '#/ui/componentes/Botao';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { HeaderModalBottomSheetAndDialog } from '#/ui/dialogos/HeaderModalBottomSheetAndDialog';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';

interface Explicacao {
  readonly imagem: NomeDaImagem;
  /** A text, and the one that fills its “{0}”. */
  readonly titulo: readonly [ChaveDeTraducao, ChaveDeTraducao?];
  /**
   * Filled in the same way as the title. Without a second key the text is used as it is.
   */
  readonly subtitulo: readonly [ChaveDeTraducao, ChaveDeTraducao?];
}

/**
 * Explains what the app can't do without the refused permissions, and offers to open the settings. Gives true if
 * people go on without them.
 */
export function exibirDialogoPermissao(
  faltam: readonly [PermissaoTipo, ...PermissaoTipo[]],
  { podeContinuar = false } = {},
): Promise<true | undefined> {
  const { imagem, titulo, subtitulo } = explicar(faltam);
  // Used twice: as the visible title and as the dialog's name.
  const textoDoTitulo = escrever(titulo);
  return mostrar<true>(
    (fechar) => (
      <>
        <HeaderModalBottomSheetAndDialog />
        <ConteudoComImagem
          imagem={imagem}
          titulo={textoDoTitulo}
          subtitulo={escrever(subtitulo)}
          rodape={
            <View style={estilos.acoes}>
              <Botao
                mode="contained"
                onPress={async () => {
                  // The dialog stays until this call is done. If it fails, `fechar` isn't reached
                  // and the dialog remains open.
                  await permissoes.abrirAjustesDoApp();
                  fechar();
                }}
              >
                {translate('ir_para_ajustes')}
              </Botao>
              {podeContinuar && (
                <>
                  <Text style={estilos.ou}>{translate('ou')}</Text>
                  <Botao onPress={() => fechar(true)}>{translate('continuar_sem_permissao')}</Botao>
                </>
              )}
            </View>
          }
        />
      </>
    ),
    { tipo: 'dialogo', rotulo: textoDoTitulo, estilo: estilos.dialogo },
  );
}

/**
 * The `Record` makes the compiler ask for an entry here whenever a kind of permission is added.
 * Functions above may use this constant because they run only after the module has loaded.
 */
const EXPLICACOES: Readonly<Record<PermissaoTipo, Explicacao>> = {
  camera: {
    imagem: 'camera_falha',
    titulo: ['sem_permissao_titulo', 'a_camera'],
    subtitulo: ['sem_permissao_subtitulo', 'a_camera'],
  },
  localizacao: {
    imagem: 'localizacao_sem_permissao',
    titulo: ['sem_permissao_titulo', 'a_localizacao'],
    subtitulo: ['sem_permissao_subtitulo_localizacao'],
  },
  localizacaoPrecisa: {
    imagem: 'localizacao_sem_permissao',
    titulo: ['sem_localizacao_precisa_titulo'],
    subtitulo: ['sem_localizacao_precisa_subtitulo'],
  },
  fotos: {
    imagem: 'galeria_sem_permissao',
    titulo: ['sem_permissao_titulo', 'as_fotos'],
    subtitulo: ['sem_permissao_subtitulo', 'as_fotos'],
  },
  notificacao: {
    imagem: 'plano_servicos_vazio',
    titulo: ['sem_permissao_notificacao_titulo'],
    subtitulo: ['sem_permissao_subtitulo_envio', 'as_notificacoes'],
  },
  agendarLembrete: {
    imagem: 'plano_servicos_vazio',
    titulo: ['sem_permissao_lembretes_titulo'],
    subtitulo: ['sem_permissao_subtitulo_envio', 'os_lembretes'],
  },
};

/**
 * Picks one explanation for the whole list. The type demands at least one permission, so there is
 * a first one to fall back on.
 */
function explicar(faltam: readonly [PermissaoTipo, ...PermissaoTipo[]]): Explicacao {
  // Notifications and reminders go before the other kinds: camera and notifications together give
  // the text about notifications, while camera and location give the one about the camera, which
  // comes first. With both notifications and reminders missing, a joint text names the two.
  // Entries are counted, not kinds, so callers must name each permission once.
  const avisos = faltam.filter((uma) => uma === 'notificacao' || uma === 'agendarLembrete');
  if (avisos.length < 2) return EXPLICACOES[avisos[0] ?? faltam[0]];
  return {
    imagem: 'plano_servicos_vazio',
    titulo: ['sem_permissao_notificacoes_e_lembretes_titulo'],
    subtitulo: ['sem_permissao_subtitulo_envio', 'as_notificacoes_e_os_lembretes'],
  };
}

/**
 * The second key is translated too before it fills the gap, so both parts are in the same
 * language.
 */
const escrever = ([texto, lacuna]: Explicacao['titulo']): string =>
  preencherParametros(translate(texto), lacuna ? [translate(lacuna)] : []);

/**
 * Made once, when the module loads. That suits `textoCinza`, which is the same for all licensees.
 */
const estilos = StyleSheet.create({
  dialogo: { paddingTop: 8, paddingHorizontal: 8, paddingBottom: 8 },
  acoes: { alignItems: 'center', paddingTop: 8, gap: 4 },
  ou: { ...estilosDeTexto.bodyMedium, color: AppPalette.textoCinza },
});
