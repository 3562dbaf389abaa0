import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { ServicoAereo } from '#/models/segmentos';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarDuracao } from '#/ui/formatadores';
import { AppPalette, corDeLetras } from '#/ui/paleta';
import { useAgora } from '#/ui/useAgora';
import { momentosDoVoo } from './momentosDoVoo';
import { vooEmAndamento } from './regrasDoVoo';

interface VooEmAndamentoProps {
  readonly voo: ServicoAereo;
}

/** How far a flight is on its way. Shown only while it is in the air. */
export function VooEmAndamentoWidget({ voo }: VooEmAndamentoProps) {
  return vooEmAndamento(voo, useAgora('minuto')) ? <Andamento voo={voo} /> : null;
}

/** Draws the progress, every second. */
function Andamento({ voo }: VooEmAndamentoProps) {
  const agora = useAgora('segundo');
  const { saida, chegada } = momentosDoVoo(voo) ?? { saida: 0, chegada: 0 };
  const resta = chegada - agora.instante;
  if (resta <= 0) return null;
  const voado = 100 * (1 - resta / (chegada - saida));
  return (
    <View style={estilos.andamento}>
      <View
        role="progressbar"
        aria-label={translate('em_andamento')}
        aria-valuenow={Math.round(voado)}
        aria-valuemin={0}
        aria-valuemax={100}
        style={estilos.trilho}
      >
        <View style={[estilos.barra, { width: `${voado}%` }]} />
      </View>
      <View style={estilos.linha}>
        <View style={estilos.sinal}>
          <View style={[estilos.ponto, agora.segundo % 2 === 0 && estilos.apagado]} />
          <Text style={estilos.emVoo}>{translate('em_andamento')}</Text>
        </View>
        <Text style={estilos.resta}>{`${translate('tempo_restante')}: ${formatarDuracao(resta)}`}</Text>
      </View>
    </View>
  );
}

const { laranjaVivo } = AppPalette.material;
const estilos = StyleSheet.create({
  andamento: { gap: 6, paddingBottom: 10 },
  trilho: { height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: AppPalette.preto12 },
  barra: { height: 4, backgroundColor: laranjaVivo },
  linha: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 12 },
  sinal: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  ponto: { width: 8, height: 8, borderRadius: 4, backgroundColor: laranjaVivo },
  apagado: { opacity: 0.25 },
  emVoo: { ...estilosDeTexto.bodyMedium, ...fonte(700), letterSpacing: 0, color: corDeLetras(laranjaVivo) },
  resta: {
    ...estilosDeTexto.bodyMedium,
    letterSpacing: 0,
    fontVariant: ['tabular-nums'],
    color: AppPalette.textoCinza,
  },
});
