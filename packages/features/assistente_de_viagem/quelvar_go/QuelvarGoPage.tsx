/*
 * Shows an address field for each end of a ride and, once both are filled, the estimates between
 * them. On opening it asks its bloc to locate the user; a tap on a field opens the address dialog,
 * and the result goes to the same bloc. The page keeps no addresses of its own: it draws what the
 * bloc's state holds.
 */
import { type RouteProp, useRoute } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { useAoAbrir, useBloc, useBlocDaTela, useDoEscopo, useEmCurso, useEstado } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { QuelvarGoRepository } from '#/features/assistente_de_viagem/dados/QuelvarGoRepository';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { permissoes } from '#/platform/permissoes';
import { posicao } from '#/platform/posicao';
import { TelaComTitulo } from '#/ui/componentes/TelaComTitulo';
import { CampoTocavel } from '#/ui/formularios/CampoTocavel';
import { SemItens } from '#/ui/listas/situacoes';
import type { Rotas } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { Estimativas, nomeDaOrigem } from './Estimativas';
import { escolherEndereco } from './escolherEndereco';
import { QuelvarGoBloc, type TipoDeEndereco } from './QuelvarGoBloc';

/** Compares the prices of rides to a place. */
export function QuelvarGoPage() {
  const { params } = useRoute<RouteProp<Rotas, '/quelvar_go'>>();
  // The page can be opened without parameters; the destination is then empty at first.
  const bloc = useBlocDaTela(() => new QuelvarGoBloc({ permissoes, posicao }, params?.destino));
  const [{ origem, destino }, enviar] = useEstado(bloc);
  // Only chooses the prompt of the origin field. The field can still be tapped meanwhile.
  const localizando = useEmCurso(bloc, ['LocalizarOrigemEvent']);
  useAoAbrir(() => enviar({ caso: 'LocalizarOrigemEvent' }));
  const [{ usuario }] = useBloc(UsuarioBloc);
  // The hooks are called here, during rendering, because `escolher` runs after a tap, where React
  // allows none.
  const ondeProcurar = {
    repository: useDoEscopo(QuelvarGoRepository),
    conexao: useDoEscopo(ConnectivityService),
    casa: usuario?.enderecoResidencia?.enderecoCompleto,
  };

  const escolher = async (ponta: TipoDeEndereco) => {
    // Without a choice this is undefined, and the end keeps the address it had.
    const endereco = await escolherEndereco(translate(ponta), ondeProcurar);
    if (endereco) enviar({ caso: 'SugestaoSelecionadaEvent', ponta, endereco });
  };
  // Called as a function and not used as a component: a component defined in here would be a new
  // type on each render, and React would mount its field anew.
  const campo = (ponta: TipoDeEndereco, valor: string | undefined, pedido: string) => (
    <CampoTocavel
      rotulo={translate(ponta)}
      valor={valor}
      pedido={pedido}
      aoTocar={() => void escolher(ponta)}
    />
  );
  // The key of `Estimativas` joins both addresses, so a change of either one mounts it afresh and
  // nothing of the former ride stays in it. Coordinates aren't part of the key: the same two texts
  // keep the same component.
  return (
    <TelaComTitulo titulo={translate('opcao_quelvar_go')}>
      <View style={estilos.campos}>
        {campo(
          'origem',
          origem && nomeDaOrigem(origem),
          translate(localizando ? 'localizando_voce' : 'digite_um_endereco'),
        )}
        {campo('destino', destino?.endereco, translate('digite_um_endereco'))}
      </View>
      {origem && destino ? (
        <Estimativas key={`${origem.endereco}\n${destino.endereco}`} origem={origem} destino={destino} />
      ) : (
        <SemItens imagem="mobilidade_urbana_vazio" texto={translate('descricao_quelvar_go')} />
      )}
    </TelaComTitulo>
  );
}

const estilos = StyleSheet.create({
  campos: { gap: 8, padding: 12, backgroundColor: AppPalette.branco },
});
