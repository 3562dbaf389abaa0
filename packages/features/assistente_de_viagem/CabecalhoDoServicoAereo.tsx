/*
 * Draws the airline's logo and the name of the service above a row with the origin, a plane and
 * the destination. Both ends of the route are drawn by `ExtremoDaRota`, which `noFim` aligns to
 * the right for the destination. The times only reach it if `comHorarios` is set; without them, it
 * leaves out their line.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DataHora } from '#/base/DataHora';
import { primeiraParte } from '#/features/viagens/dados/regrasDoPedido';
import { nomeDoServico } from '#/features/viagens/pedido/textosDoPedido';
import type { ServicoAereo } from '#/models/segmentos';
import { LogoCiaAerea } from '#/ui/cartoes/LogoCiaAerea';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarDiaEMes, formatarHora } from '#/ui/formatadores';
import { AppPalette } from '#/ui/paleta';

interface CabecalhoDoVooProps {
  readonly voo: ServicoAereo;
  /** Whether to show the flight's times, if nothing else on the screen does. */
  readonly comHorarios?: boolean;
}

/** The header of screens about a flight: its airline, number and route. */
export const CabecalhoDoServicoAereo = ({ voo, comHorarios = false }: CabecalhoDoVooProps) => (
  <View style={estilos.cabecalho}>
    <View style={estilos.cia}>
      <LogoCiaAerea cia={voo.nomeCiaAerea} altura={22} />
      <Text role="heading" style={estilos.numero}>
        {nomeDoServico(voo)}
      </Text>
    </View>
    <View style={estilos.rota}>
      <ExtremoDaRota
        codigo={voo.codOrigem}
        nome={voo.origem}
        quando={comHorarios ? voo.dataInicio : undefined}
      />
      <View style={estilos.aviao}>{icone('flight')({ size: 28, color: AppPalette.textoCinza })}</View>
      <ExtremoDaRota
        codigo={voo.codDestino}
        nome={voo.destino}
        quando={comHorarios ? voo.dataFim : undefined}
        noFim
      />
    </View>
  </View>
);

/**
 * What one end of the route shows. Without a `codigo`, an empty text takes its place; without
 * `quando`, there is no line for the time.
 */
interface LugarProps {
  readonly codigo: string | undefined;
  readonly nome: string;
  readonly quando: DataHora | undefined;
  readonly noFim?: boolean;
}

/**
 * The name is shortened by `primeiraParte` and may take two lines. At the right end, `alignItems`
 * moves the texts to the edge, but the lines within a wrapped text also need `textAlign`, so the
 * city and the time get both.
 */
const ExtremoDaRota = ({ codigo = '', nome, quando, noFim = false }: LugarProps) => (
  <View style={[estilos.lugar, noFim && estilos.noFim]}>
    <Text maxFontSizeMultiplier={MAIOR_LETRA} style={estilos.codigo}>
      {codigo}
    </Text>
    <Text numberOfLines={2} style={[estilos.cidade, noFim && estilos.textoNoFim]}>
      {primeiraParte(nome)}
    </Text>
    {quando && (
      <Text style={[estilos.quando, noFim && estilos.textoNoFim]}>
        {`${formatarDiaEMes(quando)} - ${formatarHora(quando)}`}
      </Text>
    )}
  </View>
);

/** Enlarged any further, the three letters of two airports wouldn't fit beside each other. */
const MAIOR_LETRA = 1.2;

/**
 * The components above read these styles and `MAIOR_LETRA` only when they are drawn, after the
 * module has loaded. Using them while it loads would throw, as they are constants declared further
 * down. Both ends have `flex: 1` and so get the same width, which keeps the plane in the middle
 * however long the names are.
 */
const estilos = StyleSheet.create({
  cabecalho: { gap: 12 },
  cia: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  numero: { ...estilosDeTexto.titleMedium, ...fonte(700), lineHeight: 20, color: AppPalette.preto87 },
  rota: { flexDirection: 'row', gap: 4 },
  aviao: { alignSelf: 'center', transform: [{ rotate: '90deg' }] },
  lugar: { flex: 1 },
  noFim: { alignItems: 'flex-end' },
  codigo: { ...fonte(700), fontSize: 36, lineHeight: 42, color: AppPalette.preto87 },
  cidade: { ...estilosDeTexto.bodyMedium, lineHeight: 17, color: AppPalette.textoCinza },
  quando: { ...estilosDeTexto.bodyLarge, ...fonte(500), lineHeight: 20, color: AppPalette.preto87 },
  textoNoFim: { textAlign: 'right' },
});
