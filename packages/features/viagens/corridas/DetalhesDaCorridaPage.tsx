/*
 * Shows one ride, which comes in whole through the props. A map is drawn first if both ends have a
 * position, followed by the fare, the distance and the labelled facts. The last part depends on
 * the plan: a linked ride gets a button that opens the plan, and an unlinked one a button for
 * choosing a plan, if the user may do so.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { LogoDoProvedor } from '#/features/assistente_de_viagem/quelvar_go/LogoDoProvedor';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import {
  podeVincularAPlano,
  servicoParaVincular,
} from '#/features/viagens/vincular_servico/servicoParaVincular';
import type { CorridaDeTaxi, PontoDaCorrida } from '#/models/corridas';
import { Botao } from '#/ui/componentes/Botao';
import { Dado } from '#/ui/componentes/Dado';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarDataHora, formatarHora, formatarValorComMoeda } from '#/ui/formatadores';
import { MapaDeRota } from '#/ui/mapas/MapaDeRota';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';

interface DetalhesDaCorridaProps {
  readonly corrida: CorridaDeTaxi;
}

/** The details of a ride: its route, its price and its plan. */
export function DetalhesDaCorridaPage({ corrida }: DetalhesDaCorridaProps) {
  const { inicio, fim, tarifa, moeda, quilometragem, provedor, passageiro, placaVeiculo, idPlano } = corrida;
  // The map gets a quarter of the window's height. The hook renders the page again when the window
  // changes, for example when the phone is turned.
  const { height } = useWindowDimensions();
  // A missing plan is passed to Dado as undefined, since the template string would otherwise print
  // "#undefined".
  return (
    <View>
      {temPosicao(inicio) && temPosicao(fim) && (
        <View style={{ height: height / 4 }}>
          <MapaDeRota inicio={marcador(inicio)} fim={marcador(fim)} />
        </View>
      )}
      <View style={estilos.dados}>
        <View style={estilos.resumo}>
          <LogoDoProvedor provedor={provedor} />
          <Text style={estilos.tarifa}>{formatarValorComMoeda(tarifa, moeda)}</Text>
          <Text style={estilos.distancia}>{`${quilometragem} km`}</Text>
        </View>
        <Dado
          icone="schedule"
          rotulo="data_da_corrida"
          valor={`${formatarDataHora(inicio.data)} – ${formatarHora(fim.data)}`}
        />
        <Dado icone="trip-origin" rotulo="origem" valor={inicio.endereco} />
        <Dado icone="place" rotulo="destino" valor={fim.endereco} />
        <Dado icone="directions-car" rotulo="placa_do_veiculo" valor={placaVeiculo} />
        <Dado icone="person-outline" rotulo="viajante" valor={`${passageiro.nome}\n${passageiro.email}`} />
        <Dado icone="list-alt" rotulo="plano" valor={idPlano === undefined ? undefined : `#${idPlano}`} />
        <PlanoDaCorrida corrida={corrida} />
      </View>
    </View>
  );
}

/** Opens the ride's plan, or lets people choose one. */
function PlanoDaCorrida({ corrida }: DetalhesDaCorridaProps) {
  const [{ usuario }] = useBloc(UsuarioBloc);
  // Hooks can't be called in the tap handler, so the function that closes the sheet is fetched
  // here, before any return.
  const fechar = useFechar();
  const { idPlano } = corrida;
  // Only undefined means that there is no plan; a plain truth test would also drop an id of 0.
  if (idPlano !== undefined) {
    return (
      <Botao mode="outlined" onPress={() => void abrirRota('/plano', { idPlano })}>
        {translate('ver_plano')}
      </Botao>
    );
  }
  // The button needs a known user, because podeVincularAPlano decides by the ride and the user
  // together.
  if (!usuario || !podeVincularAPlano(corrida, usuario)) return null;
  const vincular = () => {
    // The sheet is closed first, so that it doesn't stay open over the page that comes next.
    fechar();
    void abrirRota('/vincular_servico', { servicos: [servicoParaVincular(corrida)] });
  };
  return (
    <Botao mode="contained" icon="link" onPress={vincular}>
      {translate('vincular_a_plano')}
    </Botao>
  );
}

/** Whether the position of a place is known. Providers send 0 if it isn't. */
const temPosicao = ({ posicao }: PontoDaCorrida): boolean =>
  posicao.latitude !== 0 && posicao.longitude !== 0;

/**
 * Flattens a place into what MapaDeRota takes, with the address as the marker's title.
 */
const marcador = ({ endereco, posicao: { latitude, longitude } }: PontoDaCorrida) => ({
  latitude,
  longitude,
  titulo: endereco,
});

/**
 * The fare takes the free room of its row, which pushes the distance to the right edge.
 */
const estilos = StyleSheet.create({
  dados: { gap: 16, padding: 16 },
  resumo: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  tarifa: { ...estilosDeTexto.headlineSmall, ...fonte(700), flex: 1, color: AppPalette.preto87 },
  distancia: { ...estilosDeTexto.bodyLarge, color: AppPalette.textoCinza },
});
