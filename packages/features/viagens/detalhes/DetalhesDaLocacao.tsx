/*
 * Fills the shared supplier card with what is particular to a rented car: the model, and time and
 * address for both pick-up and return. The service itself supplies these rows, but the rental
 * company is known only from the order's main booking.
 */
import { translate } from '#/core/i18n/traducoes';
import { reservaPrincipal } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import type { ServicoDeCarro } from '#/models/segmentos';
import { Dado } from '#/ui/componentes/Dado';
import { formatarDataHora } from '#/ui/formatadores';
import { FichaDoFornecedor } from './FichaDoFornecedor';

interface DetalhesDaLocacaoProps {
  readonly pedido: Pedido;
  readonly locacao: ServicoDeCarro;
}

export const DetalhesDaLocacao = ({ pedido, locacao }: DetalhesDaLocacaoProps) => {
  const { veiculo, origem, destino, dataInicio, dataFim } = locacao;
  // Serves twice, as the card's title and as the picture's file name in the folder for rentals.
  // Without a booking, the title falls back to a translated text.
  const locadora = reservaPrincipal(pedido)?.codigoSistemaDeReserva;
  return (
    <FichaDoFornecedor
      pedido={pedido}
      nome={locadora ?? translate('nome_nao_cadastrado')}
      imagem={`fornecedores/Locadoras/${locadora}.png`}
    >
      <Dado icone="directions-car" rotulo="carro" valor={veiculo?.modelo} />
      <Dado icone="login" rotulo="retirada" valor={formatarDataHora(dataInicio)} />
      <Dado icone="place" rotulo="endereco_retirada" valor={origem} copiavel />
      <Dado icone="logout" rotulo="devolucao_do_carro" valor={dataFim && formatarDataHora(dataFim)} />
      <Dado icone="place" rotulo="endereco_devolucao" valor={destino} copiavel />
    </FichaDoFornecedor>
  );
};
