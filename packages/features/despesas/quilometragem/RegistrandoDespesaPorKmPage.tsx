/*
 * Displays the distance and the duration of the present drive, and lets people end it.
 * TrackingBloc renews both numbers when it takes in a position; there is no timer here, so the
 * duration stands still between positions. Ending takes the state out of the recording cases, upon
 * which DespesaPorKmSheet changes the page.
 */
import { StyleSheet, Text, View } from 'react-native';
import { DataHora } from '#/base/DataHora';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { Etapa } from '#/ui/dialogos/Etapas';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarDuracao } from '#/ui/formatadores';
import { AppPalette } from '#/ui/paleta';
import { TrackingBloc } from './TrackingBloc';

/** The page while a drive is recorded. */
export function RegistrandoDespesaPorKmPage() {
  const [{ distancia, duracao }, enviar] = useBloc(TrackingBloc);
  // The distance gets two decimals and a decimal comma, without separators for thousands: 3.456
  // becomes 3,46 and 1234.5 becomes 1234,50.
  return (
    <Etapa
      titulo={translate('registrando_despesa_por_km_rodado')}
      acao={{
        rotulo: translate('encerrar_trajeto'),
        // The bloc adds the time from the last position up to this tap, so a wait at the
        // destination counts too.
        aoTocar: () => enviar({ caso: 'FinalizarTracking', fim: DataHora.agora() }),
      }}
    >
      <View style={estilos.pagina}>
        <Text style={estilos.distancia}>{distancia.toFixed(2).replace('.', ',')}</Text>
        <Text style={estilos.unidade}>Km</Text>
        <Text style={estilos.duracao}>{`${translate('duracao')}: ${formatarDuracao(duracao)}`}</Text>
      </View>
    </Etapa>
  );
}

const { preto87, textoCinza } = AppPalette;
/** All digits have the same width, so that the text doesn't move while it counts. */
const numeros = { fontVariant: ['tabular-nums' as const] };
const estilos = StyleSheet.create({
  pagina: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  distancia: { ...estilosDeTexto.displayLarge, ...fonte(700), ...numeros, fontSize: 64, color: preto87 },
  unidade: { ...estilosDeTexto.headlineSmall, color: preto87 },
  duracao: { ...estilosDeTexto.titleLarge, ...numeros, paddingTop: 24, color: textoCinza },
});
