/*
 * Draws one flight offer as a card: times, duration, stops and lowest price in the closed state,
 * and the single flights and fares once it is opened. The figures come ready in the offer or from
 * the rules for legs; this code only turns them into text. Whether the card is open is the only
 * state, and it is tied to the key of the offer.
 */
import { useRecyclingState } from '@shopify/flash-list';
import { StyleSheet, Text, View } from 'react-native';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import type { TarifaDisponivel, VooDisponivel } from '#/models/disponibilidade';
import { BotaoComIcone } from '#/ui/cartoes/BotaoComIcone';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { LogoCiaAerea } from '#/ui/cartoes/LogoCiaAerea';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import {
  formatarDataHora,
  formatarDiasDepois,
  formatarDuracao,
  formatarHora,
  formatarNumero,
  formatarValorComMoeda,
} from '#/ui/formatadores';
import { AppPalette } from '#/ui/paleta';
import { EtiquetaColorida } from '#/ui/status/EtiquetaColorida';
import { duracaoTotal, type OfertaDeVoo, paradas } from './dados/regrasDosTrechos';

/** An offer with its lowest price. People can open it to see its flights and all fares. */
export function VooDisponivelCard({ oferta }: { readonly oferta: OfertaDeVoo }) {
  const { chave, voos, tarifas, primeiro, ultimo, menorTarifa, recomendada } = oferta;
  // FlashList reuses a mounted card for another offer while scrolling. The state goes back to
  // closed when `chave` changes; with a plain `useState`, a card opened for one offer would appear
  // open for the next.
  const [expandido, expandir] = useRecyclingState(false, [chave]);
  // The times span the whole offer, from the first departure to the last arrival, with any stops
  // in between.
  const [saida, chegada] = [primeiro.dataSaida, ultimo.dataChegada];
  const nomes = voos.map(nomeDoVoo).join(', ');
  // The "from" label appears only with two or more fares, since a single fare is the exact price.
  // `trimEnd` removes the space that would be left behind the times when there is no text for
  // later days. The button's description adds the flight names, so that a screen reader can tell
  // the equal "details" buttons of several cards apart.
  return (
    <CardArredondado
      inicio={<LogoCiaAerea cia={primeiro.cia} altura={36} puro />}
      titulo={`${formatarHora(saida)} - ${formatarHora(chegada)} ${formatarDiasDepois(saida, chegada)}`.trimEnd()}
      subtitulo={`${formatarMinutos(duracaoTotal(voos))} · ${textoDasParadas(paradas(voos))}\n${nomes}`}
      fim={
        <View style={estilos.preco}>
          {tarifas.length > 1 && <Text style={estilos.detalhe}>{translate('a_partir_de')}</Text>}
          <Text style={estilos.valor}>{formatarValorComMoeda(menorTarifa.valor, menorTarifa.moeda)}</Text>
          {recomendada && (
            <EtiquetaColorida texto={translate('recomendado')} cor={AppPalette.material.verde} />
          )}
        </View>
      }
      rodape={
        <>
          <BotaoComIcone
            icone={expandido ? 'expand-less' : 'expand-more'}
            rotulo={translate('detalhes')}
            descricao={`${translate('detalhes')}: ${nomes}`}
            expandido={expandido}
            aoTocar={() => expandir(!expandido)}
          />
          {expandido && (
            <View style={estilos.detalhes}>
              {voos.map((voo) => (
                <Voo key={nomeDoVoo(voo)} voo={voo} />
              ))}
              {tarifas.map((tarifa) => (
                <Tarifa key={`${tarifa.descricaoTarifa} ${tarifa.valor}`} tarifa={tarifa} />
              ))}
            </View>
          )}
        </>
      }
    />
  );
}

/**
 * Also serves as the React key of the flights in an opened card, so it has to differ between the
 * flights of one offer.
 */
const nomeDoVoo = ({ cia, numeroVoo }: VooDisponivel): string => `${cia} ${numeroVoo}`;

/** Writes minutes as "02:05". */
const formatarMinutos = (minutos: number): string => formatarDuracao(minutos * 60_000).slice(0, -3);

/**
 * Zero stops has a text of its own without a number. One stop fills "1" into the singular text,
 * and two fill "2" into the plural one.
 */
const textoDasParadas = (quantas: number): string =>
  quantas === 0
    ? translate('voo_direto')
    : preencherParametros(translate(quantas === 1 ? 'parada' : 'paradas'), [String(quantas)]);

/**
 * `duracao` is in minutes: 165 becomes 9,900,000 milliseconds and is written as "02:45".
 */
const Voo = ({ voo }: { readonly voo: VooDisponivel }) => (
  <View style={estilos.voo}>
    <Text style={estilos.nome}>{`${nomeDoVoo(voo)} · ${formatarMinutos(voo.duracao)}`}</Text>
    <Text style={estilos.detalhe}>
      {`${formatarDataHora(voo.dataSaida)} · ${voo.codOrigem} ${voo.origem}\n`}
      {`${formatarDataHora(voo.dataChegada)} · ${voo.codDestino} ${voo.destino}`}
    </Text>
  </View>
);

/**
 * The amount stands without its currency, which the closed part of the card shows with the lowest
 * price. The icon and the number form one image with a label, so that a screen reader gets a
 * sentence and not a bare digit.
 */
const Tarifa = ({ tarifa: { descricaoTarifa, bagagem, valor } }: { readonly tarifa: TarifaDisponivel }) => (
  <View style={estilos.tarifa}>
    <Text style={[estilos.nome, estilos.resto]}>{descricaoTarifa}</Text>
    <View
      role="img"
      aria-label={preencherParametros(translate('bagagens_incluidas'), [String(bagagem)])}
      style={estilos.bagagem}
    >
      {icone('luggage')({ size: 18, color: AppPalette.textoCinza })}
      <Text style={estilos.detalhe}>{bagagem}</Text>
    </View>
    <Text style={[estilos.nome, estilos.valorDaTarifa]}>{formatarNumero(valor).trim()}</Text>
  </View>
);

/**
 * In a fare's row the description takes the free width, while the luggage and the amount have
 * minimum widths. This lines up the columns of fares that are drawn as separate rows.
 */
const { preto12, preto87, textoCinza } = AppPalette;
const estilos = StyleSheet.create({
  preco: { alignItems: 'flex-end', gap: 3 },
  valor: { ...estilosDeTexto.titleMedium, ...fonte(700), letterSpacing: 0, color: preto87 },
  detalhe: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, lineHeight: 18, color: textoCinza },
  detalhes: { gap: 12, padding: 14, borderTopWidth: 1, borderColor: preto12 },
  voo: { gap: 2 },
  nome: { ...estilosDeTexto.titleMedium, ...fonte(500), lineHeight: 19, color: preto87 },
  tarifa: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  resto: { flex: 1 },
  bagagem: { flexDirection: 'row', alignItems: 'center', gap: 2, minWidth: 32 },
  valorDaTarifa: { minWidth: 80, textAlign: 'right' },
});
