/*
 * Shows each service of an order on a page of a carousel, with one bar of buttons below. The index
 * of the current page is the only state kept here: the carousel changes it, and the bar gets the
 * service at that index. Each page picks its card by the class of the service.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { PedidoCard } from '#/features/viagens/cartoes/PedidoCard';
import { servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import { usePedidoAtual } from '#/features/viagens/pedido/usePedidoAtual';
import type { Pedido } from '#/models/pedidos';
import {
  ServicoAereo,
  ServicoDeCarro,
  ServicoDeHotel,
  type ServicoDoPedido,
  ServicoRodoviario,
} from '#/models/segmentos';
import { Carrossel } from '#/ui/componentes/Carrossel';
import { MARGEM_DOS_CARTOES } from '#/ui/componentes/Cartao';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarData } from '#/ui/formatadores';
import { AppPalette } from '#/ui/paleta';
import { AcoesDoServicoBar } from './AcoesDoServicoBar';
import { DetalheDoServicoAereo } from './DetalheDoServicoAereo';
import { DetalhesDaHospedagem } from './DetalhesDaHospedagem';
import { DetalhesDaLocacao } from './DetalhesDaLocacao';

interface DetalhesDoPedidoProps {
  readonly pedido: Pedido;
  /** The service to show first. */
  readonly servico?: ServicoDoPedido | undefined;
}

/** The services of a trip as pages side by side, with buttons for the order. */
export function DetalhesDaViagemPage({ pedido: aberto, servico }: DetalhesDoPedidoProps) {
  // What follows uses this order and not `aberto`, so that services, cards and buttons agree with
  // each other.
  const pedido = usePedidoAtual(aberto);
  const servicos = servicosDoPedido(pedido);
  // If the order was booked meanwhile, a requested service isn't part of it any more.
  const inicio = servicos.findIndex(({ id }) => id === servico?.id);
  // React takes this value only in the first render; afterwards the carousel decides. With the ids
  // 5, 8 and 9, service 8 gives index 1. If none matches, or no service was passed, findIndex
  // gives -1, which becomes 0, the first page.
  const [atual, mudarPara] = useState(Math.max(inicio, 0));
  return (
    <View>
      <Carrossel atual={atual} aoMudar={mudarPara}>
        {servicos.map((cada) => (
          <View key={cada.id} style={estilos.pagina}>
            <Servico pedido={pedido} servico={cada} />
          </View>
        ))}
      </Carrossel>
      <AcoesDoServicoBar pedido={pedido} servico={servicos[atual]} />
    </View>
  );
}

interface ServicoProps {
  readonly pedido: Pedido;
  readonly servico: ServicoDoPedido;
}

/**
 * Chooses by class, so the services must be real instances and not plain objects with the same
 * fields. What matches none of the three checks, coaches included, gets the general card at the
 * end.
 */
function Servico({ pedido, servico }: ServicoProps) {
  if (servico instanceof ServicoDeHotel) return <DetalhesDaHospedagem pedido={pedido} hospedagem={servico} />;
  if (servico instanceof ServicoDeCarro) return <DetalhesDaLocacao pedido={pedido} locacao={servico} />;
  if (servico instanceof ServicoAereo) return <DetalheDoServicoAereo pedido={pedido} voo={servico} />;
  // The card of a coach has only times: in the agenda, its day stands above it.
  const dia = servico instanceof ServicoRodoviario && (
    <Text style={estilos.dia}>{formatarData(servico.dataInicio)}</Text>
  );
  // `dia` is false for services other than a coach, and React draws nothing for false.
  return <PedidoCard pedido={pedido} servico={servico} cabecalho={dia} />;
}

const estilos = StyleSheet.create({
  pagina: { padding: MARGEM_DOS_CARTOES },
  dia: { ...estilosDeTexto.bodyLarge, paddingTop: 14, paddingHorizontal: 14, color: AppPalette.textoCinza },
});
