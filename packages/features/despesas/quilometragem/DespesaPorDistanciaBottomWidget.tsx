/*
 * Draws a strip out of the state of TrackingBloc: nothing without a drive, else its duration and,
 * only while estaGravando holds, a stop button. Both presses go to mostrarTrajetoEmAndamento;
 * stopping just adds finalizar, so no event is sent to the bloc from here.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarDuracao } from '#/ui/formatadores';
import { AppPalette, corDeLetras } from '#/ui/paleta';
import { mostrarTrajetoEmAndamento } from './mostrarTrajetoEmAndamento';
import { estaEmAndamento, estaGravando, TrackingBloc } from './TrackingBloc';

/** A row above the tabs while a drive is recorded. It opens the drive, and has a button to end it. */
export function DespesaPorDistanciaBottomWidget() {
  const [state] = useBloc(TrackingBloc);
  // Must stay below the hook, which has to run on every render.
  if (!estaEmAndamento(state)) return null;
  // There is no timer here: the text moves on when the bloc changes its state.
  const duracao = `${translate('duracao')}: ${formatarDuracao(state.duracao)}`;
  // The stop button is beside the pressable and not inside it, so stopping doesn't also trigger
  // the press that merely opens the drive.
  return (
    <View style={estilos.faixa}>
      <Pressable role="button" onPress={() => mostrarTrajetoEmAndamento()} style={estilos.trajeto}>
        <Text style={estilos.texto}>{`${translate('trajeto_em_andamento')} - ${duracao}`}</Text>
      </Pressable>
      {estaGravando(state) && (
        <BotaoDeIcone
          icon={icone('stop')}
          iconColor={AppPalette.branco}
          accessibilityLabel={translate('encerrar_trajeto')}
          onPress={() => mostrarTrajetoEmAndamento({ finalizar: true })}
        />
      )}
    </View>
  );
}

/**
 * Digits of equal width keep the text from shifting as the duration counts.
 */
const estilos = StyleSheet.create({
  faixa: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 48,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    backgroundColor: corDeLetras(AppPalette.material.verde),
  },
  trajeto: { flex: 1, minHeight: 48, justifyContent: 'center', paddingLeft: 20 },
  texto: {
    ...estilosDeTexto.bodyMedium,
    ...fonte(700),
    fontVariant: ['tabular-nums'],
    color: AppPalette.branco,
  },
});
