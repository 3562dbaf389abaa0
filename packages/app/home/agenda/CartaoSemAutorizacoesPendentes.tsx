import { StyleSheet, Text, View } from 'react-native';
import { podeUsar } from '#/app/home/casca/direitos';
import { useAoMudar, useBloc, useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { AutorizacoesBloc } from '#/features/autorizacoes/lista/AutorizacoesBloc';
import { TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';
import { AppPalette } from '#/ui/paleta';

/** Tells approvers that no plan waits for them. */
export function CartaoSemAutorizacoesPendentes() {
  const [{ usuario }] = useBloc(UsuarioBloc);
  return usuario && podeUsar(usuario, 'autorizacao') && <SeNinguemEspera />;
}

/**
 * Looks into the list of approvals, not into the agenda: plans may have waited for longer than the agenda goes back.
 */
function SeNinguemEspera() {
  const [{ itens, ehPaginaFinal }, enviar] = useBloc(AutorizacoesBloc);
  // Others may have approved them: when the agenda is fetched, fetch the list, too.
  useAoMudar(useDoEscopo(TabelaDeEventosBloc), ({ caso }) => {
    if (caso === 'SincronizandoTabelaDeEventos') enviar({ caso: 'SincronizarListaEvent' });
  });
  if (itens.length > 0 || !ehPaginaFinal) return null;
  return (
    <View style={estilos.cartao}>
      <MaterialIcons aria-hidden name="check-circle" size={24} color={verde} />
      <Text style={estilos.texto}>{translate('ausencia_de_autorizacoes')}</Text>
    </View>
  );
}

const { verde } = AppPalette.material;
const estilos = StyleSheet.create({
  cartao: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    margin: 12,
    marginBottom: 4,
    padding: 14,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: verde,
    backgroundColor: AppPalette.branco,
  },
  texto: { ...estilosDeTexto.titleMedium, ...fonte(500), flex: 1, lineHeight: 20, color: AppPalette.preto87 },
});
