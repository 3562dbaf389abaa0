/*
 * Lays a ride out in a rounded card: the provider's logo, the route as the title, the date and
 * time of its start below it and the fare at the end. It keeps no state; the ride from the props
 * feeds the texts and, on a tap, the details.
 */
import { StyleSheet, Text } from 'react-native';
import { LogoDoProvedor } from '#/features/assistente_de_viagem/quelvar_go/LogoDoProvedor';
import type { CorridaDeTaxi } from '#/models/corridas';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarDataHora, formatarValorComMoeda } from '#/ui/formatadores';
import { AppPalette } from '#/ui/paleta';
import { abrirDetalhesDaCorrida } from './abrirDetalhesDaCorrida';
import { rotaDaCorrida } from './rotaDaCorrida';

interface CorridaDeTaxiCardProps {
  readonly corrida: CorridaDeTaxi;
  /**
   * The agenda passes a button for linking the ride to a plan; the list of trips passes nothing.
   */
  readonly rodape?: React.ReactNode;
}

/** The card of a ride. A tap opens its details. */
export const CorridaDeTaxiCard = ({ corrida, rodape }: CorridaDeTaxiCardProps) => (
  <CardArredondado
    inicio={<LogoDoProvedor provedor={corrida.provedor} />}
    titulo={<Text style={estilos.rota}>{rotaDaCorrida(corrida)}</Text>}
    subtitulo={formatarDataHora(corrida.inicio.data)}
    fim={formatarValorComMoeda(corrida.tarifa, corrida.moeda)}
    aoTocar={() => abrirDetalhesDaCorrida(corrida)}
    rodape={rodape}
  />
);

const estilos = StyleSheet.create({
  // This text is never cut: people need to read the whole route.
  rota: { ...estilosDeTexto.titleMedium, ...fonte(500), lineHeight: 19, color: AppPalette.preto87 },
});
