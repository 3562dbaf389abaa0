/*
 * Builds the contents of a bottom sheet that sets a drive against the route suggested for it. The
 * exported function mounts the view and hands it both objects; the view keeps no state, so it
 * shows the values passed when the sheet opened. Addresses come from the drive and the map from
 * the suggestion. Below them stand the driven values, then a divider, then the suggested ones,
 * formatted by the same two helpers so that the rows can be compared.
 */
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { RotaSugerida } from '#/models/despesas';
import { Divisor } from '#/ui/cartoes/Divisor';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarDuracao, formatarKm } from '#/ui/formatadores';
import { AppPalette } from '#/ui/paleta';
import { MapaDoTrajeto } from './MapaDoTrajeto';
import { Percurso, type TrajetoFeito } from './ResumoDoTrajeto';

/** Shows the suggested route beside the one that was driven. */
export const exibirRotaSugerida = (rota: RotaSugerida, trajeto: TrajetoFeito): void =>
  void exibirBottomSheetGlobal(<RotaSugeridaView rota={rota} trajeto={trajeto} />, {
    titulo: translate('rota_sugerida'),
  });

interface RotaSugeridaViewProps {
  readonly rota: RotaSugerida;
  readonly trajeto: TrajetoFeito;
}

/**
 * The row for the driven time is left out while the drive has no end, and a negative difference is
 * shown as 0. Both times must reach formatarDuracao in milliseconds, so the suggested seconds are
 * multiplied by 1000: 90 becomes 90000.
 */
function RotaSugeridaView({ rota, trajeto: { distancia, inicio, fim, de, ate } }: RotaSugeridaViewProps) {
  return (
    <>
      <Percurso de={de} ate={ate} />
      <MapaDoTrajeto comprovante={rota.comprovante} rotulo={translate('rota_sugerida')} />
      <View style={estilos.valores}>
        <Linha rotulo={translate('distancia_percorrida')} valor={formatarKm(distancia)} />
        {fim && (
          <Linha
            rotulo={translate('tempo_realizado')}
            valor={formatarDuracao(Math.max(0, fim.instante - inicio.instante))}
          />
        )}
        <Divisor />
        <Linha rotulo={translate('distancia_sugerida')} valor={formatarKm(rota.distanciaKmSugerida)} />
        <Linha
          rotulo={translate('tempo_sugerido')}
          valor={formatarDuracao(rota.duracaoSegundosSugerido * 1000)}
        />
      </View>
    </>
  );
}

const Linha = ({ rotulo, valor }: { readonly rotulo: string; readonly valor: string }) => (
  <View style={estilos.linha}>
    <Text style={estilos.rotulo}>{`${rotulo}:`}</Text>
    <Text style={estilos.valor}>{valor}</Text>
  </View>
);

/**
 * In linha, flexWrap lets a long value move below its label.
 */
const estilos = StyleSheet.create({
  valores: { gap: 12, padding: 24 },
  linha: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 12 },
  rotulo: { ...estilosDeTexto.bodyLarge, color: AppPalette.textoCinza },
  valor: {
    ...estilosDeTexto.bodyLarge,
    ...fonte(700),
    fontVariant: ['tabular-nums'],
    color: AppPalette.preto87,
  },
});
