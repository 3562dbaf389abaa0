/*
 * Invites people to rate the app if the licensee's setting and the options repository both allow
 * it. The hook collects its dependencies during render and returns an async function that runs the
 * checks in turn, shows the invitation and stores a yes.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useBloc, useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { parametroLicenciadoAtivo } from '#/models/licenciado';
import { icone } from '#/ui/componentes/icone';
import { convidarParaALoja } from '#/ui/dialogos/convidarParaALoja';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';

/**
 * Gives a function that asks people to rate the app; call it after a success. The licensee
 * decides whether the app may ask.
 */
export function useSugerirAvaliacao(): () => Promise<void> {
  const opcoes = useDoEscopo(OpcoesMostrarDialogoNovamenteRepository);
  const [{ licenciado }] = useBloc(UsuarioBloc);
  return async () => {
    // This check needs no waiting, so it comes first; if the setting is off, the repository isn't
    // asked.
    if (!parametroLicenciadoAtivo(licenciado, 'SolicitaAvaliacaoVuvUrovide')) return;
    if (!(await opcoes.sugerirAvaliacao())) return;
    // Written only after people accept the invitation. If they decline, nothing is stored here.
    if (await convidarParaAvaliar()) await opcoes.atualizarOpcoesMostrarDialogo({ jaAvaliouApp: true });
  };
}

const convidarParaAvaliar = () =>
  convidarParaALoja({
    titulo: translate('avaliar_app_modal_titulo'),
    imagem: 'avaliar_app',
    texto: (
      <View style={estilos.convite}>
        <Text style={estilos.texto}>{translate('avaliar_app_modal_explicacao')}</Text>
        <View aria-hidden style={estilos.estrelas}>
          {ESTRELAS.map((estrela) => (
            <View key={estrela}>{icone('star')({ size: 24, color: AppPalette.ambar })}</View>
          ))}
        </View>
      </View>
    ),
    sim: translate('avaliar_agora'),
  });

/**
 * The numbers are just keys for five equal stars. The row is decoration, which is why it is hidden
 * from screen readers.
 */
const ESTRELAS = [1, 2, 3, 4, 5];

const estilos = StyleSheet.create({
  convite: { alignItems: 'center', gap: 16, paddingVertical: 16 },
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 21, color: AppPalette.textoCinza, textAlign: 'center' },
  estrelas: { flexDirection: 'row' },
});
