/*
 * Shows a ride's route on a map with the estimates below it, and replaces both with a retry view
 * when loading fails. `Estimativas` creates an `EstimativasBloc` for the two places, asks it to
 * search when opened and draws whatever case its state is in. Route and estimates are separate
 * parts of that state, so the map can appear while the prices are still awaited.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useAoAbrir, useBlocDaTela, useEstado } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { QuelvarGoRepository } from '#/features/assistente_de_viagem/dados/QuelvarGoRepository';
import type { Lugar, RotaDirections } from '#/models/corridas';
import { PaginaQueRola } from '#/ui/componentes/AcoesDaTela';
import { ESPACO_ENTRE_CARTOES, MARGEM_DOS_CARTOES } from '#/ui/componentes/Cartao';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { FalhaAoCarregar, ListaEmEspera, SemInternet } from '#/ui/listas/situacoes';
import { MapaDeRota } from '#/ui/mapas/MapaDeRota';
import { AppPalette } from '#/ui/paleta';
import { EstimativaCard } from './EstimativaCard';
import { EstimativasBloc } from './EstimativasBloc';

interface EstimativasProps {
  readonly origem: Lugar;
  readonly destino: Lugar;
}

/** The name of the start. With a `ponto` it is the user's own position, whose address may be mere coordinates. */
export const nomeDaOrigem = ({ ponto, endereco }: Lugar): string =>
  ponto ? translate('sua_localizacao') : endereco;

/** The route of a ride, with its price at each provider. */
export function Estimativas({ origem, destino }: EstimativasProps) {
  const bloc = useBlocDaTela(
    (ler) => new EstimativasBloc(ler(QuelvarGoRepository), ler(ConnectivityService), origem, destino),
  );
  const [{ caso, rota, estimativas }, enviar] = useEstado(bloc);
  // Used for the first search and for both retry views, so a retry runs through the same event.
  const buscar = () => enviar({ caso: 'BuscarEstimativasEvent' });
  useAoAbrir(buscar);
  // The two failure cases return early and so also hide a route that was already found.
  if (caso === 'EstimativasSemConexao') return <SemInternet aoRepetir={buscar} />;
  if (caso === 'FalhaAoBuscarEstimativas') {
    return <FalhaAoCarregar texto={translate('falha_carregar_estimativas')} aoRepetir={buscar} />;
  }
  // An empty list gets its own message, but only once the estimates are loaded; before that it
  // just means that none have arrived. The cards' keys join provider and category, because one
  // provider can offer several categories.
  return (
    <PaginaQueRola>
      {rota && <Rota rota={rota} origem={origem} destino={destino} />}
      {caso !== 'EstimativasCarregadas' ? (
        <ListaEmEspera />
      ) : estimativas.length === 0 ? (
        <ConteudoComImagem imagem="mobilidade_urbana_vazio" titulo={translate('nenhuma_estimativa')} />
      ) : (
        <View style={estilos.lista}>
          {estimativas.map((estimativa) => (
            <EstimativaCard key={`${estimativa.provedor} ${estimativa.categoria}`} estimativa={estimativa} />
          ))}
        </View>
      )}
    </PaginaQueRola>
  );
}

/**
 * The markers stand at the ends of the found route, so places known only by their address can be
 * shown as well. Empty measures are dropped before joining: "12,3 km" and "25 min" give "12,3 km ·
 * 25 min", while a lone distance has no dangling separator.
 */
const Rota = ({ rota, origem, destino }: EstimativasProps & { readonly rota: RotaDirections }) => (
  <>
    <View style={estilos.mapa}>
      <MapaDeRota
        inicio={{ ...lugar(rota.start_location), titulo: nomeDaOrigem(origem) }}
        fim={{ ...lugar(rota.end_location), titulo: destino.endereco }}
      />
    </View>
    <Text style={estilos.medidas}>
      {[rota.distance.text, rota.duration.text].filter(Boolean).join(' · ')}
    </Text>
  </>
);

/**
 * Passes on just the coordinates, so that other fields of a route's end don't reach the map's
 * props.
 */
const lugar = ({ latitude, longitude }: RotaDirections['start_location']) => ({ latitude, longitude });

/**
 * The map gets a fixed height because it lies in a scrolling page, which gives it none to fill.
 */
const estilos = StyleSheet.create({
  mapa: { height: 200 },
  medidas: {
    ...estilosDeTexto.titleMedium,
    ...fonte(700),
    paddingHorizontal: 16,
    paddingTop: 12,
    color: AppPalette.preto87,
  },
  lista: { gap: ESPACO_ENTRE_CARTOES, padding: MARGEM_DOS_CARTOES },
});
