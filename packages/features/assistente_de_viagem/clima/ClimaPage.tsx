/*
 * Puts together the weather page of one flight: its header with the current weather and tips, the
 * hours in the air, and the coming days. The surrounding page loads the flight by the ids of the
 * route, and only then is the inner component drawn, which makes the weather bloc from the
 * flight's cities and date. The bloc's state feeds the tips and the coming days, while the other
 * cards read the forecasts inside the flight.
 */
import { type RouteProp, useRoute } from '@react-navigation/native';
import { StyleSheet, Text, View } from 'react-native';
import { useAoAbrir, useBloc, useBlocDaTela, useEmCurso, useEstado } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { CabecalhoDoServicoAereo } from '#/features/assistente_de_viagem/CabecalhoDoServicoAereo';
import { ClimaRepository } from '#/features/assistente_de_viagem/dados/ClimaRepository';
import { PaginaDoVoo } from '#/features/assistente_de_viagem/PaginaDoVoo';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { primeiraParte } from '#/features/viagens/dados/regrasDoPedido';
import { parametroLicenciadoAtivo } from '#/models/licenciado';
import type { ServicoAereo } from '#/models/segmentos';
import { Botao } from '#/ui/componentes/Botao';
import { Cartao } from '#/ui/componentes/Cartao';
import { estilosDeTexto } from '#/ui/fontes';
import type { Rotas } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { ClimaAtualDoTrecho } from './ClimaAtualDoTrecho';
import { ClimaBloc } from './ClimaBloc';
import { DicasDoTempoCarrossel } from './DicasDoTempoCarrossel';
import { PrevisaoDuranteOVooCard } from './PrevisaoDuranteOVooCard';
import { ProximosDias } from './ProximosDias';

/** The weather at both ends of a flight: at departure and arrival, during the flight, and on the next days. */
export function ClimaPage() {
  const { params } = useRoute<RouteProp<Rotas, '/clima'>>();
  // The route's parameters are the ids that PaginaDoVoo expects, so they are spread as they come.
  return (
    <PaginaDoVoo titulo={translate('detalhes_do_clima')} {...params}>
      {(voo) => <Clima voo={voo} />}
    </PaginaDoVoo>
  );
}

function Clima({ voo }: { readonly voo: ServicoAereo }) {
  const [{ licenciado }] = useBloc(UsuarioBloc);
  const cidadeOrigem = primeiraParte(voo.origem);
  const cidadeDestino = primeiraParte(voo.destino);
  // Whether tips are wanted is a setting of the licensee, and is handed over when the bloc is
  // made. With it off, the bloc neither reads nor fetches tips.
  const bloc = useBlocDaTela(
    (ler) =>
      new ClimaBloc(
        ler(ClimaRepository),
        ler(ConnectivityService),
        { cidadeOrigem, cidadeDestino, dataDoVoo: voo.dataInicio },
        parametroLicenciadoAtivo(licenciado, 'UsaDicasDaPrevisaoDoTempo'),
      ),
  );
  const [{ mostrarOrigem, previsoesOrigem, previsoesDestino, dicas, falhou }, enviar] = useEstado(bloc);
  // The event for the tips is left out on purpose of the display: the loading sign belongs to the
  // forecasts, and tips simply appear when they are there.
  const atualizando = useEmCurso(bloc, [
    'IniciarClimaEvent',
    'AtualizarPrevisoesDaOrigemEvent',
    'AtualizarPrevisoesDoDestinoEvent',
  ]);
  // Cities without forecasts drop out, so the list has zero to two entries and the arrival isn't
  // necessarily at index 1.
  const cidades = [
    { nome: cidadeOrigem, previsoes: previsoesOrigem },
    { nome: cidadeDestino, previsoes: previsoesDestino },
  ].filter(({ previsoes }) => previsoes.length > 0);
  // With both cities and mostrarOrigem false, index 1 is the arrival. If only the arrival has
  // forecasts, index 1 is empty and the fallback takes index 0, which is the arrival again. With
  // an empty list the result is undefined.
  const exibida = cidades[mostrarOrigem === false ? 1 : 0] ?? cidades[0];
  const iniciar = () => enviar({ caso: 'IniciarClimaEvent' });
  useAoAbrir(iniciar);
  // The card for the coming days stays during loading even if it has no city yet, so that the "no
  // forecast" text doesn't flash up before the answers are in. A retry is offered only after a
  // failure, and runs the whole start again, stored data included.
  return (
    <>
      <Cartao style={estilos.cartao}>
        <CabecalhoDoServicoAereo voo={voo} comHorarios />
        <ClimaAtualDoTrecho voo={voo} />
        {dicas.length > 0 && <DicasDoTempoCarrossel dicas={dicas} />}
      </Cartao>
      <PrevisaoDuranteOVooCard voo={voo} />
      {exibida || atualizando ? (
        <ProximosDias
          cidades={cidades}
          exibida={exibida}
          atualizando={atualizando}
          aoAlternar={() => enviar({ caso: 'AlternarCidadeDoClimaEvent' })}
        />
      ) : (
        <View style={estilos.vazio}>
          <Text style={estilos.aviso}>
            {translate(falhou ? 'falha_carregar_clima' : 'nenhuma_previsao_do_tempo')}
          </Text>
          {falhou && (
            <Botao mode="outlined" onPress={iniciar}>
              {translate('tentar_novamente')}
            </Botao>
          )}
        </View>
      )}
    </>
  );
}

const estilos = StyleSheet.create({
  cartao: { gap: 16, padding: 16, borderColor: AppPalette.preto12 },
  vazio: { alignItems: 'center', gap: 12, padding: 24 },
  aviso: {
    ...estilosDeTexto.bodyLarge,
    lineHeight: 20,
    color: AppPalette.textoCinza,
    textAlign: 'center',
  },
});
