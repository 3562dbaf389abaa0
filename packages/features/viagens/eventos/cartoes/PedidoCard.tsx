/*
 * Draws the agenda card for one service of an order. The event's id picks the service out of the
 * order, and the class of that service decides the title and the middle part: flights and coaches
 * go to Trecho, the other kinds to Periodo. Both build their row from the same pieces, a Ponta on
 * each side and a Caminho with the price between them. Status and price are worked out once from
 * the whole order, while times and places come from the service. Passageiros reads the logged-in
 * user by itself, so the card needs no property for it.
 */
import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { DataHora } from '#/base/DataHora';
import { useBloc } from '#/base/react';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import {
  reservaPrincipal,
  servicoDoPedidoPorId,
  statusDeExibicao,
} from '#/features/viagens/dados/regrasDoPedido';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import type { Pedido } from '#/models/pedidos';
import {
  ServicoAereo,
  ServicoDeCarro,
  ServicoDeHotel,
  type ServicoDeSeguro,
  type ServicoDoPedido,
  ServicoRodoviario,
} from '#/models/segmentos';
import { LogoCiaAerea } from '#/ui/cartoes/LogoCiaAerea';
import { Cartao } from '#/ui/componentes/Cartao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarData, formatarHora, formatarValorComMoeda } from '#/ui/formatadores';
import { TipoDeServicoTag } from '#/ui/icones/TipoDeServicoTag';
import { AppPalette } from '#/ui/paleta';
import { StatusChip } from '#/ui/status/StatusChip';

/** The part of a trip that an event is about: a flight, a stay, a rental, a coach trip or an insurance. */
export function PedidoCardDoEvento({ evento, objeto: pedido }: CartaoProps<Pedido>) {
  const servico = servicoDoPedidoPorId(pedido, evento.id);
  // An order may no longer contain the service that the event names; the event then gets no card
  // at all.
  if (!servico) return null;
  // The booking is looked up by order, not by service, so two events of the same order show the
  // same price.
  const reserva = reservaPrincipal(pedido);
  // Without a booking the price is an empty string, and the route is drawn with no amount under
  // it.
  const preco = reserva ? formatarValorComMoeda(reserva.total, reserva.moedaTarifa) : '';
  return (
    <Cartao style={estilos.cartao}>
      <View style={estilos.conteudo}>
        <View style={estilos.linha}>
          <TipoDeServicoTag
            tipoDeServico={pedido.tipoDeServico}
            corDoFundo={AppPalette.fundoClaro}
            tamanho={20}
          />
          <View style={estilos.nome}>{nomeDoServico(servico)}</View>
          <StatusChip status={statusDeExibicao(pedido)} />
        </View>
        {ehTrecho(servico) ? (
          <Trecho servico={servico} preco={preco} />
        ) : (
          <Periodo servico={servico} preco={preco} />
        )}
        <Passageiros pedido={pedido} />
      </View>
    </Cartao>
  );
}

/**
 * Narrows the type for both branches: Trecho gets flights and coaches, and Periodo what remains,
 * which is hotels, cars and insurance.
 */
const ehTrecho = (servico: ServicoDoPedido): servico is ServicoAereo | ServicoRodoviario =>
  servico instanceof ServicoAereo || servico instanceof ServicoRodoviario;

/**
 * Tests the classes one after another and leaves insurance for the end. Its class is imported as a
 * type only, so instanceof can't be used for it here.
 */
function nomeDoServico(servico: ServicoDoPedido): ReactNode {
  // A flight has the airline's logo beside its code and number, joined as in "XX-123".
  if (servico instanceof ServicoAereo) {
    return (
      <View style={estilos.voo}>
        <LogoCiaAerea cia={servico.nomeCiaAerea} altura={18} />
        <Titulo texto={`${servico.codCiaAerea}-${servico.numeroDoVoo}`} />
      </View>
    );
  }
  if (servico instanceof ServicoDeHotel) return <Titulo texto={servico.hotel} />;
  // A car without a known model is named after its destination. An empty model would be kept, as
  // ?? replaces only null and undefined.
  if (servico instanceof ServicoDeCarro) return <Titulo texto={servico.veiculo?.modelo ?? servico.destino} />;
  if (servico instanceof ServicoRodoviario) return <Titulo texto={servico.tipoOnibus} />;
  // Only insurance is left here. A further kind of service needs a branch of its own above.
  return <Titulo texto={servico.seguradora} />;
}

const Titulo = ({ texto }: { readonly texto: string }) => (
  <Text numberOfLines={2} style={estilos.titulo}>
    {texto}
  </Text>
);

/** Places come as "São Paulo, SP - Guarulhos". */
const cidade = (lugar: string): string => lugar.split(',', 1)[0] ?? lugar;

/**
 * The parameter S limits each part to the services that it can draw, so a hotel can't be passed to
 * Trecho.
 */
interface ParteProps<S> {
  readonly servico: S;
  /**
   * Already formatted with its currency, or empty if there is no booking.
   */
  readonly preco: string;
}

/** From one place to another, as on a boarding pass. */
const Trecho = ({ servico, preco }: ParteProps<ServicoAereo | ServicoRodoviario>) => {
  // A missing destination code becomes an empty string, which makes Ponta leave that line out.
  const { codOrigem, codDestino = '', origem, destino, dataInicio, dataFim } = servico;
  // Counts changes of date, not hours: leaving at 23:30 and arriving at 05:10 the next morning
  // gives 86,400,000 / 86,400,000 = 1, shown as "+1". Arrival on the same date gives 0 and no
  // note, and so does a missing arrival.
  const dias = dataFim ? (dataFim.inicioDoDia.relogio - dataInicio.inicioDoDia.relogio) / UM_DIA : 0;
  return (
    <View style={estilos.linha}>
      <Ponta destaque={formatarHora(dataInicio)} nome={codOrigem} detalhe={cidade(origem)} />
      <Caminho icone={servico instanceof ServicoAereo ? 'flight' : 'directions-bus'} preco={preco} />
      <Ponta
        destaque={dataFim ? formatarHora(dataFim) : ''}
        nota={dias > 0 ? `+${dias}` : ''}
        nome={codDestino}
        detalhe={cidade(destino)}
        noFim
      />
    </View>
  );
};

/**
 * Declared below Trecho, which is fine because Trecho reads it only when it is drawn, after the
 * whole module has run.
 */
const UM_DIA = 86_400_000;

/** From one day to another. */
const Periodo = ({ servico, preco }: ParteProps<ServicoDeHotel | ServicoDeCarro | ServicoDeSeguro>) => {
  const { dataInicio, dataFim, destino } = servico;
  // Insurance, recognised by its seguradora property, is shown with dates but no hours.
  const comHora = !('seguradora' in servico);
  // Builds the properties that are spread into a Ponta. The first five characters drop the year:
  // 12/03/2025 becomes 12/03.
  const ponta = (data: DataHora) => ({
    destaque: formatarData(data).slice(0, 5),
    nome: comHora ? formatarHora(data) : '',
  });
  // A hotel shows its full address. If that is missing or empty, and for the other kinds, only the
  // part of the destination before the first comma is shown.
  const lugar = servico instanceof ServicoDeHotel && servico.endereco ? servico.endereco : cidade(destino);
  // Without an end date an empty view takes the place of the second Ponta, so that the arrow stays
  // in the middle.
  return (
    <>
      <View style={estilos.linha}>
        <Ponta {...ponta(dataInicio)} />
        <Caminho icone="arrow-forward" preco={preco} />
        {dataFim ? <Ponta {...ponta(dataFim)} noFim /> : <View style={estilos.ponta} />}
      </View>
      <View style={estilos.lugar}>
        <MaterialIcons aria-hidden name="place" size={14} color={AppPalette.textoCinza} />
        <Text numberOfLines={2} style={estilos.detalhe}>
          {lugar}
        </Text>
      </View>
    </>
  );
};

interface PontaProps {
  readonly destaque: string;
  /** Small, behind it. */
  readonly nota?: string;
  readonly nome: string;
  readonly detalhe?: string;
  /**
   * Aligns the texts to the right edge, for the end of the route.
   */
  readonly noFim?: boolean;
}

/**
 * The note is nested in the large text so that it follows it on the same line. Empty names and
 * details are left out entirely, so they leave no gap.
 */
const Ponta = ({ destaque, nota = '', nome, detalhe = '', noFim = false }: PontaProps) => (
  <View style={[estilos.ponta, noFim && estilos.noFim]}>
    <Text style={estilos.destaque}>
      {destaque}
      {nota !== '' && <Text style={estilos.nota}>{` ${nota}`}</Text>}
    </Text>
    {nome !== '' && <Text style={estilos.codigo}>{nome}</Text>}
    {detalhe !== '' && (
      <Text numberOfLines={1} style={estilos.detalhe}>
        {detalhe}
      </Text>
    )}
  </View>
);

interface CaminhoProps {
  readonly icone: 'flight' | 'directions-bus' | 'arrow-forward';
  readonly preco: string;
}

/**
 * The plane of the icon font points upwards, so it is turned by 90 degrees to fly towards the
 * destination; the other icons are drawn as they are. Screen readers skip the drawn route but
 * still read the price.
 */
const Caminho = ({ icone, preco }: CaminhoProps) => (
  <View style={estilos.caminho}>
    <View aria-hidden style={estilos.rota}>
      <View style={estilos.traco} />
      <View style={icone === 'flight' && estilos.deitado}>
        <MaterialIcons name={icone} size={18} color={AppPalette.textoCinza} />
      </View>
      <View style={estilos.traco} />
    </View>
    <Text style={estilos.preco}>{preco}</Text>
  </View>
);

/** The agency looks after other people's trips, and must see whose they are. */
function Passageiros({ pedido: { passageiros, empresa } }: { readonly pedido: Pedido }) {
  // The hook has to run on every drawing, so it comes before the early return.
  const [{ usuario }] = useBloc(UsuarioBloc);
  const [primeiro, ...outros] = passageiros;
  if (!usuario?.usuarioAgencia || !primeiro) return null;
  // Three passengers are shown as the first one's full name and "+2". The company is joined to it
  // below, and filtered out if missing so that no separator is left hanging.
  const nome = outros.length > 0 ? `${primeiro.nomeCompleto} +${outros.length}` : primeiro.nomeCompleto;
  return (
    <View style={estilos.lugar}>
      <MaterialIcons aria-hidden name="person-outline" size={14} color={AppPalette.textoCinza} />
      <Text numberOfLines={2} style={estilos.detalhe}>
        {[nome, empresa?.nome].filter(Boolean).join(' · ')}
      </Text>
    </View>
  );
}

const { preto87, textoCinza } = AppPalette;
/**
 * Both ends grow equally and the route keeps a minimum width, so long place names are cut instead
 * of squeezing it. The dashed line is the top border of a view without height.
 */
const estilos = StyleSheet.create({
  cartao: { backgroundColor: AppPalette.branco, borderColor: AppPalette.preto12 },
  conteudo: { padding: 14, gap: 10 },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  nome: { flex: 1 },
  voo: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(500), flexShrink: 1, lineHeight: 19, color: preto87 },
  ponta: { flex: 1, gap: 1 },
  noFim: { alignItems: 'flex-end' },
  destaque: { ...estilosDeTexto.headlineSmall, ...fonte(700), color: preto87 },
  nota: { ...estilosDeTexto.bodySmall, ...fonte(700), color: textoCinza },
  codigo: { ...estilosDeTexto.titleMedium, ...fonte(500), color: preto87 },
  detalhe: { ...estilosDeTexto.bodyMedium, flexShrink: 1, letterSpacing: 0, color: textoCinza },
  caminho: { alignItems: 'center', gap: 4, minWidth: 92 },
  rota: { flexDirection: 'row', alignItems: 'center', gap: 6, alignSelf: 'stretch' },
  traco: { flex: 1, height: 0, borderTopWidth: 1, borderStyle: 'dashed', borderColor: AppPalette.cinza },
  deitado: { transform: [{ rotate: '90deg' }] },
  lugar: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  preco: { ...estilosDeTexto.bodyMedium, ...fonte(700), letterSpacing: 0, color: preto87 },
});
