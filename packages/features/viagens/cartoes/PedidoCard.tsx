/*
 * Draws one service of an order as a card that can be tapped. The head shows its type, name and
 * status; the middle goes to Trecho if ehTrecho says so and to Periodo otherwise, and both place
 * two Ponta columns around a Caminho with the price. The price is worked out once in PedidoCard
 * and handed down as text. The parts above and below are siblings of the Pressable, not children,
 * so a tap on their buttons isn't a tap on the card.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { DataHora } from '#/base/DataHora';
import { useBloc } from '#/base/react';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { primeiraParte, statusDeExibicao } from '#/features/viagens/dados/regrasDoPedido';
import { ehTrecho, nomeDoServico, precoDoPedido } from '#/features/viagens/pedido/textosDoPedido';
import type { Pedido } from '#/models/pedidos';
import {
  ServicoAereo,
  type ServicoDeCarro,
  ServicoDeHotel,
  type ServicoDeSeguro,
  type ServicoDoPedido,
  type ServicoRodoviario,
} from '#/models/segmentos';
import { LogoCiaAerea } from '#/ui/cartoes/LogoCiaAerea';
import { Cartao } from '#/ui/componentes/Cartao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarDiaEMes, formatarDiasDepois, formatarHora } from '#/ui/formatadores';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';
import { TipoDeServicoTag } from '#/ui/icones/TipoDeServicoTag';
import { AppPalette } from '#/ui/paleta';
import { StatusChip } from '#/ui/status/StatusChip';
import { useAgora } from '#/ui/useAgora';

interface PedidoCardProps {
  readonly pedido: Pedido;
  readonly servico: ServicoDoPedido;
  /**
   * Without it the row is disabled and gets no button role, so screen readers don't announce a
   * button that does nothing.
   */
  readonly aoTocar?: (() => void) | undefined;
  /** Content above the card's row, as wide as the card. */
  readonly cabecalho?: ReactNode;
  /** Buttons below the card's row, as wide as the card. */
  readonly rodape?: ReactNode;
}

/** The card of one service of a trip: a flight, a hotel, a car, a coach or an insurance. */
export function PedidoCard({ pedido, servico, aoTocar, cabecalho, rodape }: PedidoCardProps) {
  const preco = precoDoPedido(pedido);
  // The status depends on the time as well as on the order, hence useAgora in the JSX below. It is
  // a hook, so it must not move into a condition or a callback.
  return (
    <Cartao style={estilos.cartao}>
      {cabecalho}
      <Pressable
        disabled={!aoTocar}
        {...(aoTocar && { role: 'button' })}
        onPress={aoTocar}
        style={({ pressed }) => [estilos.conteudo, pressed && estilos.tocado]}
      >
        <View style={estilos.linha}>
          <TipoDeServicoTag
            tipoDeServico={pedido.tipoDeServico}
            corDoFundo={AppPalette.fundoClaro}
            tamanho={20}
          />
          <Nome servico={servico} />
          <StatusChip status={statusDeExibicao(pedido, useAgora('minuto'))} />
        </View>
        {ehTrecho(servico) ? (
          <Trecho servico={servico} preco={preco} />
        ) : (
          <Periodo servico={servico} preco={preco} />
        )}
        <PassageirosEEmpresaRow pedido={pedido} />
      </Pressable>
      {rodape}
    </Cartao>
  );
}

/**
 * The outer View takes the room that the tag and the status leave, so a long name wraps, up to
 * four lines, instead of pushing the status out. The logo is for flights only.
 */
const Nome = ({ servico }: { readonly servico: ServicoDoPedido }) => (
  <View style={estilos.nome}>
    {servico instanceof ServicoAereo && <LogoCiaAerea cia={servico.nomeCiaAerea} altura={18} />}
    <Text numberOfLines={4} style={estilos.titulo}>
      {nomeDoServico(servico)}
    </Text>
  </View>
);

/**
 * S narrows the service to the kinds that a part can draw. PedidoCard picks the part, so a new
 * kind of service has to fit one of the two.
 */
interface ParteProps<S> {
  readonly servico: S;
  readonly preco: string;
}

/** A way from one place to another, as a boarding pass shows it. */
const Trecho = ({ servico, preco }: ParteProps<ServicoAereo | ServicoRodoviario>) => {
  // A service may come without a code for its destination. The empty string makes Ponta leave that
  // line out.
  const { codOrigem, codDestino = '', origem, destino, dataInicio, dataFim } = servico;
  // Without dataFim the time is empty, but the second column stays, which keeps Caminho in the
  // middle. The note after the arrival time is worked out from both dates, not from the times
  // alone.
  return (
    <View style={estilos.trajeto}>
      <Ponta destaque={formatarHora(dataInicio)} nome={codOrigem} detalhe={primeiraParte(origem)} />
      <Caminho icone={servico instanceof ServicoAereo ? 'flight' : 'directions-bus'} preco={preco} />
      <Ponta
        destaque={dataFim ? formatarHora(dataFim) : ''}
        nota={dataFim && formatarDiasDepois(dataInicio, dataFim)}
        nome={codDestino}
        detalhe={primeiraParte(destino)}
        noFim
      />
    </View>
  );
};

/** A service from one day to another. */
const Periodo = ({ servico, preco }: ParteProps<ServicoDeHotel | ServicoDeCarro | ServicoDeSeguro>) => {
  const { dataInicio, dataFim, destino } = servico;
  // ServicoDeSeguro is imported as a type only, so a field tells it apart instead of instanceof. A
  // service with this field shows its days without times.
  const comHora = !('seguradora' in servico);
  // Here the day is the large text and the time stands below it; in Trecho the time is the large
  // one.
  const ponta = (data: DataHora) => ({
    destaque: formatarDiaEMes(data),
    nome: comHora ? formatarHora(data) : '',
  });
  // A hotel with an address shows it whole. A hotel without one, like the other services, falls
  // back to the first part of its destination.
  const lugar =
    servico instanceof ServicoDeHotel && servico.endereco ? servico.endereco : primeiraParte(destino);
  // If dataFim is missing, an empty column with the same flex takes its place, so Caminho doesn't
  // slide to the edge.
  return (
    <>
      <View style={estilos.trajeto}>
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
  /** Small text after the value. */
  readonly nota?: string | undefined;
  /**
   * An empty string hides this line.
   */
  readonly nome: string;
  readonly detalhe?: string;
  /**
   * Aligns the column to the right, and lets detalhe reach to the left under Caminho instead of to
   * the right.
   */
  readonly noFim?: boolean;
}

/**
 * The defaults turn missing texts into empty ones, and those aren't drawn, so they leave no blank
 * line or gap. The note is nested in the large Text to flow on the same line. MAIOR_LETRA and
 * estilos are declared further down, which works because they are read on rendering, after the
 * module has loaded.
 */
const Ponta = ({ destaque, nota = '', nome, detalhe = '', noFim = false }: PontaProps) => (
  <View style={[estilos.ponta, noFim && estilos.noFim]}>
    <Text maxFontSizeMultiplier={MAIOR_LETRA} style={[estilos.destaque, noFim && estilos.textoNoFim]}>
      {destaque}
      {nota !== '' && <Text style={estilos.nota}>{` ${nota}`}</Text>}
    </Text>
    {nome !== '' && <Text style={estilos.codigo}>{nome}</Text>}
    {detalhe !== '' && (
      <Text style={[estilos.detalhe, noFim ? estilos.cidadeNoFim : estilos.cidade]}>{detalhe}</Text>
    )}
  </View>
);

interface CaminhoProps {
  readonly icone: 'flight' | 'directions-bus' | 'arrow-forward';
  readonly preco: string;
}

/**
 * Both dashed lines grow equally, so the icon stays in the middle at any width. The flight icon
 * points up by itself and is turned by 90 degrees to point along the way. Only the drawing is
 * hidden from screen readers, not the price.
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
    <Text maxFontSizeMultiplier={MAIOR_LETRA} style={estilos.preco}>
      {preco}
    </Text>
  </View>
);

/** Whose trip it is. Only the agency's people need to know: they look after the trips of others. */
function PassageirosEEmpresaRow({ pedido: { passageiros, empresa } }: { readonly pedido: Pedido }) {
  // The hook has to run before the early return, since its place among the hooks must not change
  // between renders.
  const [{ usuario }] = useBloc(UsuarioBloc);
  const [primeiro, ...outros] = passageiros;
  // An order without passengers has no primeiro, so the row is left out for agency users too.
  if (!usuario?.usuarioAgencia || !primeiro) return null;
  // Three passengers give the first one's full name and "+2"; a single one gives just the name.
  // The company is joined to it below only if it has a name, so no separator is left hanging.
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

/** Enlarged any further, two times and a price wouldn't fit beside each other. */
const MAIOR_LETRA = 1.3;

const { preto87, textoCinza } = AppPalette;
/**
 * The margins of -40 in cidade and cidadeNoFim are half of the minWidth of 80 in caminho, so
 * change them together. In a card 228 wide, borders aside, the padding of 14 on both sides leaves
 * 200. Two gaps of 6 and the 80 of Caminho leave 108, or 54 for each column. With 40 more, each
 * city has 94, and the two still don't meet: 94 + 94 + 12 = 200.
 */
const estilos = StyleSheet.create({
  cartao: { backgroundColor: AppPalette.branco, borderColor: AppPalette.preto12, overflow: 'hidden' },
  tocado: { backgroundColor: AppPalette.preto12 },
  conteudo: { padding: 14, gap: 10 },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  trajeto: { flexDirection: 'row', gap: 6 },
  nome: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(500), flexShrink: 1, lineHeight: 19, color: preto87 },
  ponta: { flex: 1, gap: 1 },
  noFim: { alignItems: 'flex-end' },
  textoNoFim: { textAlign: 'right' },
  destaque: { ...estilosDeTexto.headlineSmall, ...fonte(700), color: preto87 },
  nota: { ...estilosDeTexto.bodyMedium, ...fonte(700), color: textoCinza },
  codigo: { ...estilosDeTexto.titleMedium, ...fonte(500), color: preto87 },
  detalhe: { ...estilosDeTexto.bodyMedium, flexShrink: 1, letterSpacing: 0, color: textoCinza },
  caminho: { alignItems: 'center', gap: 4, minWidth: 80, paddingTop: 3 },
  // Each city takes half of the room below the way, too: long names of one word would break.
  cidade: { marginRight: -40 },
  cidadeNoFim: { marginLeft: -40, textAlign: 'right' },
  rota: { flexDirection: 'row', alignItems: 'center', gap: 6, alignSelf: 'stretch' },
  traco: { flex: 1, height: 0, borderTopWidth: 1, borderStyle: 'dashed', borderColor: AppPalette.cinza },
  deitado: { transform: [{ rotate: '90deg' }] },
  lugar: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  preco: { ...estilosDeTexto.bodyMedium, ...fonte(700), letterSpacing: 0, color: preto87 },
});
