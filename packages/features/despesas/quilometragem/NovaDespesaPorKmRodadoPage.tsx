/*
 * Prepares a drive: people can pick a type of expense, and the action asks TrackingBloc to start.
 * The chosen type lives in DespesaPorDistanciaRodadaBloc, apart from the drive. Nothing here moves
 * on to the next page: DespesaPorKmSheet does so once the bloc's state is a recording one. A
 * failed start has no trajeto, so it leads back to this page, which then shows the reason.
 */
import { StyleSheet, Text, View } from 'react-native';
import { DataHora } from '#/base/DataHora';
import { useAoAbrir, useAoMudar, useBloc, useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { escolherTipoDeDespesa } from '#/features/despesas/tipos/escolherTipoDeDespesa';
import { TipoDeItemDePlanoBloc } from '#/features/despesas/tipos/TipoDeItemDePlanoBloc';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { icone } from '#/ui/componentes/icone';
import { Etapa } from '#/ui/dialogos/Etapas';
import { estilosDeTexto } from '#/ui/fontes';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { DespesaPorDistanciaRodadaBloc } from './DespesaPorDistanciaRodadaBloc';
import { TrackingBloc } from './TrackingBloc';

/** The page before a drive: people choose the type of the expense, and start. */
export function NovaDespesaPorKmRodadoPage() {
  const [{ caso, semEspaco }, enviar] = useBloc(TrackingBloc);
  const [{ tipoDeDespesa }, configurar] = useBloc(DespesaPorDistanciaRodadaBloc);
  const { lugaresParaTrajetos: lugares } = useDoEscopo(TipoDeItemDePlanoBloc);
  const { primaria } = usePaleta();
  const carregando = caso === 'TrackingCarregando';

  // If the picker gives no type, the former one stays. A chosen type isn't kept here but goes to
  // the bloc, and the button takes its label from the bloc's state.
  const escolherTipoParaDespesaPorKm = async () => {
    const tipo = await escolherTipoDeDespesa({ lugares }, tipoDeDespesa);
    if (tipo) configurar({ caso: 'SelecionarTipoDespesaPorKm', tipo });
  };
  // This failure is told in a passing message and doesn't block the page, as a drive can be
  // started without a type.
  useAoMudar(useDoEscopo(DespesaPorDistanciaRodadaBloc), ({ caso }) => {
    if (caso === 'DespesaPorKmFalhaAoSalvarTipo') {
      exibirSnackBarFalha(translate('erro_atualilzar_tipo_despesa'));
    }
  });
  // Without a type, the picker opens by itself. It stays shut while a start is loading, which
  // happens if people close the sheet during the search for a position and open it again.
  useAoAbrir(() => {
    if (!tipoDeDespesa && !carregando) void escolherTipoParaDespesaPorKm();
  });
  // While a start is loading there is no action, so the page offers no second start.
  return (
    <Etapa
      titulo={translate('nova_despesa_por_km_rodado')}
      acao={
        !carregando && {
          rotulo: translate('comecar_trajeto'),
          // The drive's time counts from this tap and not from the first position: tapped at
          // 8:00:00, with the first counted position at 8:00:40, it already shows 40 seconds.
          aoTocar: () => enviar({ caso: 'IniciarTracking', inicio: DataHora.agora() }),
        }
      }
    >
      <View style={estilos.pagina}>
        <Botao mode="outlined" icon="swap-horiz" onPress={escolherTipoParaDespesaPorKm}>
          {tipoDeDespesa?.nome ?? translate('despesa_offline')}
        </Botao>
        <View style={estilos.sinal}>
          {carregando ? (
            <IndicadorDeCarregamento cor={primaria} tamanho={64} />
          ) : (
            icone('location-on')({ size: 120, color: primaria })
          )}
        </View>
        {caso === 'TrackingFalhaAoIniciar' ? (
          <Text role="alert" style={[estilos.texto, estilos.falha]}>
            {translate(semEspaco ? 'aparelho_sem_espaco' : 'iniciar_despesa_por_km_rodado_falha')}
          </Text>
        ) : (
          <Text style={estilos.texto}>{!carregando && translate('iniciar_despesa_por_km_rodado')}</Text>
        )}
      </View>
    </Etapa>
  );
}

const estilos = StyleSheet.create({
  pagina: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, padding: 24 },
  sinal: { height: 120, justifyContent: 'center' },
  texto: {
    ...estilosDeTexto.titleLarge,
    lineHeight: 24,
    textAlign: 'center',
    color: AppPalette.preto87,
  },
  falha: { color: AppPalette.erro },
});
