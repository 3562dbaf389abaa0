/*
 * Draws one pending travel order as a card and wires up its actions. The first item of the chosen
 * booking supplies the route, the start date and, for a flight, the airline's logo, while the
 * policy check decides the warning and the background colour. One approve handler serves two
 * places: the card's own actions call it directly, and the details sheet receives it as a
 * callback. Progress comes back through the bloc's state.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useDoEscopo, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { AcoesDoCartao } from '#/features/autorizacoes/andamento/AcoesDoCartao';
import type { Pedido } from '#/models/pedidos';
import { ServicoAereo } from '#/models/segmentos';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { LogoCiaAerea } from '#/ui/cartoes/LogoCiaAerea';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarDataHora } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { AutorizarPedidoBloc } from './AutorizacoesTravelBloc';
import { abrirPedidoNaWeb, autorizarPedido } from './autorizarPedido';
import { exibirDetalhesDoPedido } from './DetalhesAutorizacaoPedidoModal';
import { textoDoTrecho, textoPassageiros, valorDoPedido, violaPolitica } from './textosDoPedido';

interface AutorizacaoPedidoCardProps {
  readonly pedido: Pedido;
  /** Whether people can approve in the app. Otherwise they do it on the order's web page. */
  readonly autorizaComTokenNoApp: boolean;
}

/** The card of a travel order that waits for the user's approval. Unknown values are left out. */
export const AutorizacaoPedidoCard = memo(function AutorizacaoPedidoCard({
  pedido,
  autorizaComTokenNoApp,
}: AutorizacaoPedidoCardProps) {
  const bloc = useDoEscopo(AutorizarPedidoBloc);
  // andamentos is keyed by order id, so each card looks up its own entry. An order without an
  // entry gives undefined, and autorizando is then false.
  const [{ andamentos }] = useEstado(bloc);
  const { primaria } = usePaleta();
  const { id, tipoDeServico, reservaEscolhida } = pedido;
  // Undefined without a chosen booking and also when its list of items is empty. For order 12 the
  // title is then just "#12", and the date and the logo are left out. Further items, such as a
  // return flight, don't appear on the card.
  const trecho = reservaEscolhida?.itens[0];
  const violada = violaPolitica(pedido);
  // The in-app branch asks for confirmation before it sends anything; the other one only opens the
  // web page of this order. `void` drops the promise, so that both branches return undefined and
  // the handler fits `() => void`.
  const autorizar = () => (autorizaComTokenNoApp ? void autorizarPedido(bloc, pedido) : abrirPedidoNaWeb(id));
  const detalhar = () => void exibirDetalhesDoPedido(pedido, autorizar);
  return (
    <CardArredondado
      inicio={
        <IconeTipoItem
          tipo={`Travel_${tipoDeServico}`}
          tamanho={24}
          cor={primaria}
          corDoFundo={AppPalette.fundoClaro}
          girado={tipoDeServico === 'Aereo'}
        />
      }
      titulo={[`#${id}`, trecho && textoDoTrecho(trecho)].filter(Boolean).join(' · ')}
      subtitulo={
        <View>
          {trecho && <Text style={estilos.detalhe}>{formatarDataHora(trecho.dataInicio)}</Text>}
          <Text style={estilos.detalhe}>{textoPassageiros(pedido)}</Text>
          {violada && <Text style={estilos.violada}>{translate('politica_violada')}</Text>}
        </View>
      }
      fim={
        <View style={estilos.fim}>
          {trecho instanceof ServicoAereo && <LogoCiaAerea cia={trecho.nomeCiaAerea} altura={16} />}
          <Text style={estilos.valor}>{valorDoPedido(pedido)}</Text>
        </View>
      }
      cor={violada ? AppPalette.material.vermelhoPalido : undefined}
      aoTocar={detalhar}
      rodape={
        <AcoesDoCartao
          de={`#${id}`}
          autorizando={andamentos.get(id)?.caso === 'emCurso'}
          aoVerDetalhes={detalhar}
          aoAutorizar={autorizar}
        />
      }
    />
  );
});

const { preto87, cinzaSobrePalido, erro } = AppPalette;
const estilos = StyleSheet.create({
  detalhe: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, lineHeight: 17, color: cinzaSobrePalido },
  violada: { ...estilosDeTexto.bodyMedium, ...fonte(700), color: erro },
  fim: { alignItems: 'flex-end', gap: 6 },
  valor: { ...estilosDeTexto.titleMedium, ...fonte(700), letterSpacing: 0, color: preto87 },
});
