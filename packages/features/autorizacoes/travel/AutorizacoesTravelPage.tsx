import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { contemTexto } from '#/base/contemTexto';
import type { Ler } from '#/base/Escopo';
import { useBloc, useBlocDaTela, useDoEscopo } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ApiClient } from '#/core/http/ApiClient';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { AutorizacoesTravelRepository } from '#/features/autorizacoes/dados/AutorizacoesTravelRepository';
import { BuscaUniversalBloc } from '#/features/busca/BuscaUniversalBloc';
import { BuscaUniversalResultadosList } from '#/features/busca/BuscaUniversalResultadosList';
import { BuscaUniversalDataSource } from '#/features/busca/dados/BuscaUniversalDataSource';
import { ResultadoDaBuscaUniversal } from '#/models/busca';
import { parametroLicenciadoAtivo } from '#/models/licenciado';
import { bastaParaPesquisar } from '#/ui/componentes/BarraDePesquisa';
import { BarraDaLista } from '#/ui/listas/BarraDaLista';
import { ItensDaLista } from '#/ui/listas/ItensDaLista';
import { usePaleta } from '#/ui/paleta';
import { AutorizacaoPedidoCard } from './AutorizacaoPedidoCard';
import { AutorizacoesTravelBloc } from './AutorizacoesTravelBloc';
import { abrirPedidoNaWeb } from './autorizarPedido';
import { textoDoTrecho, textoPassageiros } from './textosDoPedido';

/** The device has only the first pages: the back-end searches them all. */
function criarBusca(ler: Ler): BuscaUniversalBloc {
  const pesquisar = async (texto: string) => {
    const { itens } = await ler(AutorizacoesTravelRepository).consultar();
    return itens.flatMap((pedido) => {
      const { id, tipoDeServico, reservaEscolhida } = pedido;
      const trecho = reservaEscolhida?.itens[0];
      const descricao = [trecho && textoDoTrecho(trecho), textoPassageiros(pedido)]
        .filter(Boolean)
        .join(' · ');
      if (!contemTexto(`${id} ${descricao}`, texto)) return [];
      return new ResultadoDaBuscaUniversal({
        idRegistro: id,
        descricao,
        tipo: 'Servico',
        tipoServico: tipoDeServico,
        idPedido: id,
      });
    });
  };
  return new BuscaUniversalBloc(
    new BuscaUniversalDataSource(ler(ApiClient)),
    [{ tipo: 'Pedido', pesquisar }],
    ler(ConnectivityService),
  );
}

/** The travel orders that wait for who is logged in. */
export function AutorizacoesTravelPage() {
  const bloc = useDoEscopo(AutorizacoesTravelBloc);
  const [{ licenciado }] = useBloc(UsuarioBloc);
  const busca = useBlocDaTela(criarBusca);
  const [texto, definirTexto] = useState<string>();
  const { fundo } = usePaleta();
  const autorizaComTokenNoApp = parametroLicenciadoAtivo(licenciado, 'UsaAutorizacaoDePedidosPorTokenNoApp');

  const pesquisar = (novo: string | undefined) => {
    definirTexto(novo);
    busca.enviar(
      novo !== undefined && bastaParaPesquisar(novo)
        ? { caso: 'PesquisarBuscaUniversalEvent', texto: novo }
        : { caso: 'ReiniciarBuscaUniversalEvent' },
    );
  };
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDaLista bloc={bloc} titulo={translate('autorizacoes')} texto={texto} mudar={pesquisar} />
      <BuscaUniversalResultadosList
        bloc={busca}
        aoEscolher={({ idRegistro, idPedido = idRegistro }) => abrirPedidoNaWeb(idPedido)}
      >
        <ItensDaLista
          bloc={bloc}
          desenhar={(pedido) => (
            <AutorizacaoPedidoCard pedido={pedido} autorizaComTokenNoApp={autorizaComTokenNoApp} />
          )}
          vazia={{ imagem: 'autorizacoes_travel_vazio', texto: 'autorizacoes_travel_vazio' }}
          falha="falha_sincronizar_autorizacoes"
        />
      </BuscaUniversalResultadosList>
    </View>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });
