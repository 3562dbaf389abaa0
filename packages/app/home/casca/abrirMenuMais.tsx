/*
 * Shows the menu as a dialog, waits for a choice, and carries it out afterwards. What travels
 * through the dialog is a function: each row hands its action to aoEscolher instead of calling it,
 * mostrar resolves with that action, and abrirMenuMais then runs it. The profile header, the
 * entries from entradasDoMenu and the row for logging out all follow this path, so a new row must
 * do so too.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { VersaoAppLabel } from '#/core/i18n/VersaoAppLabel';
import type { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { confirmarSaida } from '#/features/autenticacao/sessao/confirmarSaida';
import type { Licenciado } from '#/models/licenciado';
import type { Usuario } from '#/models/usuarios';
import { infoDoApp } from '#/platform/infoDoApp';
import { FotoUsuario } from '#/ui/avatares/FotoUsuario';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { type EntradaDoMenu, entradasDoMenu } from './entradasDoMenu';

/**
 * The caller has to pass these in, because abrirMenuMais is a plain function and not a component,
 * so it can't fetch them with hooks.
 */
interface DonoDoMenu {
  readonly usuario: Usuario;
  readonly licenciado: Licenciado | undefined;
  readonly autenticacao: AutenticacaoRepository;
}

/** Opens the menu above its tab. It closes first, and then does what people have chosen. */
export async function abrirMenuMais({ usuario, licenciado, autenticacao }: DonoDoMenu): Promise<void> {
  // Kept apart from entradasDoMenu, since it alone needs the authentication repository, and since
  // it stands below the dividing line together with the app's version.
  const sair: EntradaDoMenu = {
    rotulo: translate('sair_da_conta'),
    icone: 'logout',
    abrir: () => void confirmarSaida(autenticacao),
  };
  // The type argument is the choice itself, an action that hasn't run yet. Closing the dialog and
  // acting on the choice thus stay two separate steps.
  const escolha = await mostrar<() => void>(
    (escolher) => (
      <View role="menu">
        <CabecalhoDoPerfil usuario={usuario} aoEscolher={escolher} />
        {entradasDoMenu(usuario, licenciado).map((entrada) => (
          <Entrada key={entrada.rotulo} {...entrada} aoEscolher={escolher} />
        ))}
        <View style={estilos.linha} />
        <Entrada {...sair} aoEscolher={escolher} nota={VersaoAppLabel(infoDoApp)} />
      </View>
    ),
    { tipo: 'dialogo', rotulo: translate('mais'), estilo: estilos.menu },
  );
  // If people leave the menu without choosing, there is no action and nothing happens. Calling it
  // in a row's onPress instead would open a screen or the question about logging out while the
  // menu is still there.
  escolha?.();
}

/**
 * What each row that can be tapped is given: it passes on its action and must not run it.
 */
interface AoEscolher {
  readonly aoEscolher: (acao: () => void) => void;
}

/** The user's photo and name; a tap opens their profile. Agencies' people have none. */
function CabecalhoDoPerfil({ usuario, aoEscolher }: AoEscolher & { readonly usuario: Usuario }) {
  const { nome, primeiroNome, sobrenome, email, imagemPerfil, usuarioAgencia } = usuario;
  // Shared by both forms of the header, so that it looks the same whether or not it can be tapped.
  const partes = (
    <>
      <FotoUsuario nome={primeiroNome} sobrenome={sobrenome} foto={imagemPerfil?.imagem} raio={22} />
      <View style={estilos.pessoa}>
        <Text numberOfLines={2} style={estilos.nome}>
          {nome}
        </Text>
        <Text numberOfLines={2} style={estilos.email}>
          {email}
        </Text>
      </View>
    </>
  );
  // A plain View without the menuitem role, so that screen readers don't offer a tap that would do
  // nothing.
  if (usuarioAgencia) return <View style={estilos.cabecalho}>{partes}</View>;
  return (
    <Pressable
      role="menuitem"
      onPress={() => aoEscolher(() => void abrirRota('/perfil'))}
      style={({ pressed }) => [estilos.cabecalho, pressed && estilos.tocada]}
    >
      {partes}
    </Pressable>
  );
}

/**
 * One row of the menu. The label takes up the free width, which pushes a note to the far edge, and
 * it may shrink, so a long label wraps instead of pushing the note out.
 */
const Entrada = ({
  rotulo,
  icone,
  abrir,
  nota,
  aoEscolher,
}: EntradaDoMenu & AoEscolher & { readonly nota?: string }) => (
  <Pressable
    role="menuitem"
    onPress={() => aoEscolher(abrir)}
    style={({ pressed }) => [estilos.entrada, pressed && estilos.tocada]}
  >
    <MaterialIcons aria-hidden name={icone} size={24} color={AppPalette.textoCinza} />
    <Text style={estilos.rotulo}>{rotulo}</Text>
    {nota !== undefined && <Text style={estilos.nota}>{nota}</Text>}
  </Pressable>
);

const { preto12, preto87, textoCinza } = AppPalette;
/**
 * In React Native the more specific paddingVertical wins over padding: the menu's rows reach its
 * sides, but keep 8 above the first and below the last.
 */
const estilos = StyleSheet.create({
  // In the corner next to the tab that opens it.
  menu: {
    width: 290,
    marginTop: 'auto',
    marginBottom: 44,
    marginRight: -14,
    alignSelf: 'flex-end',
    padding: 0,
    paddingVertical: 8,
    borderRadius: 16,
  },
  cabecalho: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  pessoa: { flex: 1, gap: 2 },
  nome: { ...estilosDeTexto.titleMedium, ...fonte(700), color: preto87 },
  email: { ...estilosDeTexto.bodyMedium, color: textoCinza },
  linha: { height: StyleSheet.hairlineWidth, marginVertical: 4, backgroundColor: AppPalette.cinza },
  entrada: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48, paddingHorizontal: 16 },
  tocada: { backgroundColor: preto12 },
  rotulo: { ...estilosDeTexto.bodyLarge, flexGrow: 1, flexShrink: 1, color: preto87 },
  nota: { ...estilosDeTexto.bodyMedium, color: AppPalette.preto, opacity: 0.6 },
});
