/*
 * Fills the shared supplier card with what is particular to a hotel stay: check-in, check-out,
 * address and room. Name and rows come from the service, while the picture comes from the order's
 * main booking.
 */
import { reservaPrincipal } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import type { ServicoDeHotel } from '#/models/segmentos';
import { Dado } from '#/ui/componentes/Dado';
import { formatarDataHora } from '#/ui/formatadores';
import { FichaDoFornecedor } from './FichaDoFornecedor';

interface DetalhesDaHospedagemProps {
  readonly pedido: Pedido;
  readonly hospedagem: ServicoDeHotel;
}

export const DetalhesDaHospedagem = ({ pedido, hospedagem }: DetalhesDaHospedagemProps) => {
  const { hotel, endereco, acomadacao, dataInicio, dataFim } = hospedagem;
  // The picture's name is the booking's codigoSistemaDeReserva with an ending, so "HOTEL9" gives
  // "HOTEL9.gif". A missing end date is passed on as undefined, not formatted.
  return (
    <FichaDoFornecedor
      pedido={pedido}
      nome={hotel}
      imagem={`${reservaPrincipal(pedido)?.codigoSistemaDeReserva}.gif`}
    >
      <Dado icone="login" rotulo="checkin" valor={formatarDataHora(dataInicio)} />
      <Dado icone="logout" rotulo="checkout" valor={dataFim && formatarDataHora(dataFim)} />
      <Dado icone="place" rotulo="endereco" valor={endereco} copiavel />
      <Dado icone="hotel" rotulo="acomodacao" valor={acomadacao} />
    </FichaDoFornecedor>
  );
};
