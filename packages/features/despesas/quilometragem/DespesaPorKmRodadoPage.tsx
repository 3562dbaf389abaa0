/*
 * Presents the outcome of a drive once recording has stopped: a progress view while TrackingBloc
 * is still ending it, then the summary, with a map, an offline notice or a suggested route where
 * the state has them. The page sends no events to the bloc. Its main button closes the sheet, and
 * the reset for the next drive happens in DespesaPorKmSheet when that unmounts.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { icone } from '#/ui/componentes/icone';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { Etapa } from '#/ui/dialogos/Etapas';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette, corDeLetras } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { exibirRotaSugerida } from './exibirRotaSugerida';
import { MapaDoTrajeto } from './MapaDoTrajeto';
import { ResumoDoTrajeto } from './ResumoDoTrajeto';
import { TrackingBloc } from './TrackingBloc';
import { trajetoFeito } from './trajetoFeito';

/** A finished drive, with the expense that was made of it. */
export function DespesaPorKmRodadoPage() {
  const [{ caso, trajeto, despesa }] = useBloc(TrackingBloc);
  const fechar = useFechar();
  // TrackingFinalizando covers both storing the drive and sending it, so the progress view stays
  // until the bloc reports an outcome. The second test is for the initial state, which has no
  // drive, and lets the code below use trajeto without checks.
  if (caso === 'TrackingFinalizando' || !trajeto) {
    return <ResultadoContainer tipo="Progresso" titulo={translate('encerrando_trajeto')} />;
  }
  const feito = trajetoFeito(trajeto);
  // A drive saved offline has no expense yet. The empty object then leaves both names undefined,
  // and the map and the route button are left out.
  const { comprovante, rotaSugerida } = despesa ?? {};
  return (
    <Etapa
      titulo={translate('finalizado_despesa_por_km_rodado')}
      acao={{ rotulo: translate('continuar'), aoTocar: () => fechar() }}
    >
      <ScrollView>
        <View style={estilos.sinal}>{icone('check-circle')({ size: 64, color: VERDE })}</View>
        <ResumoDoTrajeto {...feito} />
        {comprovante && <MapaDoTrajeto comprovante={comprovante} />}
        {caso === 'TrackingDespesaSalvaOffline' && (
          <View role="status" style={estilos.offline}>
            {icone('wifi-off')({ size: 40, color: AppPalette.textoCinza })}
            <Text style={estilos.texto}>
              {translate('ausencia_de_conexao_em_despesa_por_distancia_rodada')}
            </Text>
            <Text style={estilos.texto}>{translate('despesa_salva_em_despesa_por_distancia_rodada')}</Text>
          </View>
        )}
        {rotaSugerida && feito.ate && (
          <Botao style={estilos.rota} mode="outlined" onPress={() => exibirRotaSugerida(rotaSugerida, feito)}>
            {translate('ver_rota_sugerida')}
          </Botao>
        )}
      </ScrollView>
    </Etapa>
  );
}

const VERDE = corDeLetras(AppPalette.material.verde);
const estilos = StyleSheet.create({
  sinal: { alignItems: 'center', paddingTop: 16 },
  offline: { alignItems: 'center', gap: 8, paddingHorizontal: 24 },
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 20, textAlign: 'center', color: AppPalette.preto87 },
  rota: { margin: 24 },
});
