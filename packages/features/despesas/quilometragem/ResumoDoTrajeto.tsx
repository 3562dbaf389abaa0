/*
 * Draws a drive as text: distance, date and hours in a row, then the start and the destination
 * joined by a line. It takes plain values and no bloc, so both the result page and the sheet of a
 * waiting drive can use it. Either address may be lacking, and an empty string counts as lacking.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DataHora } from '#/base/DataHora';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarData, formatarHora, formatarKm } from '#/ui/formatadores';
import { AppPalette, usePaleta } from '#/ui/paleta';

export interface TrajetoFeito {
  /** The distance in kilometres. */
  readonly distancia: number;
  readonly inicio: DataHora;
  readonly fim?: DataHora | undefined;
  readonly de?: string | undefined;
  readonly ate?: string | undefined;
}

/** The distance, the time and the route of a drive. */
export function ResumoDoTrajeto({ distancia, inicio, fim, de, ate }: TrajetoFeito) {
  // This has to match the test in Percurso. With no address that component draws nothing, and its
  // padding is gone too, so semPercurso gives the space below instead.
  const sabeOnde = Boolean(de || ate);
  // Without an end there is just the start, with no dash after it. The date next to the hours is
  // that of the start, even if the drive ends after midnight.
  const horas = [inicio, ...(fim ? [fim] : [])].map(formatarHora).join(' - ');
  return (
    <>
      <View style={[estilos.resumo, !sabeOnde && estilos.semPercurso]}>
        <Text style={estilos.distancia}>{formatarKm(distancia)}</Text>
        <Text style={estilos.quando}>{`${formatarData(inicio)} ${horas}`}</Text>
      </View>
      <Percurso de={de} ate={ate} />
    </>
  );
}

/** The start and the destination, with a line between them. A phone without a network has found no addresses. */
export function Percurso({ de, ate }: Pick<TrajetoFeito, 'de' | 'ate'>) {
  // The hook must stay above the early return, because React needs the same hooks in each render.
  const { primaria } = usePaleta();
  if (!de && !ate) return null;
  const ponto = [estilos.ponto, { borderColor: primaria }];
  return (
    <View style={estilos.percurso}>
      <View style={estilos.lugar}>
        <View style={ponto} />
        <Text style={estilos.endereco}>{de || '-'}</Text>
      </View>
      <View style={[estilos.traco, { backgroundColor: primaria }]} />
      <View style={estilos.lugar}>
        <View style={[ponto, { backgroundColor: primaria }]} />
        <Text style={estilos.endereco}>{ate || '-'}</Text>
      </View>
    </View>
  );
}

const { preto87, textoCinza } = AppPalette;
const estilos = StyleSheet.create({
  resumo: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    gap: 8,
    paddingHorizontal: 24,
    paddingTop: 20,
  },
  semPercurso: { paddingBottom: 24 },
  distancia: { ...estilosDeTexto.titleLarge, ...fonte(700), lineHeight: 24, color: preto87 },
  quando: { ...estilosDeTexto.bodyLarge, color: textoCinza },
  percurso: { padding: 24 },
  lugar: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  ponto: { width: 12, height: 12, borderRadius: 6, borderWidth: 2 },
  traco: { width: 2, height: 20, marginLeft: 5 },
  endereco: { ...estilosDeTexto.bodyLarge, flex: 1, lineHeight: 20, color: preto87 },
});
