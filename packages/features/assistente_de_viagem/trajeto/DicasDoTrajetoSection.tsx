/*
 * Loads the tips for one flight segment and lists them in a card. It asks its own bloc on opening,
 * and again each time the shared `TrajetosDeCasaBloc` has calculated a way. It draws from `dicas`
 * alone and not from the bloc's `caso`, so loading and failures have no sign of their own here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useAoAbrir, useAoMudar, useBlocDaTela, useDoEscopo, useEstado } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { DicaTrajetoSegmentoRepository } from '#/features/assistente_de_viagem/dados/DicaTrajetoSegmentoRepository';
import { Cartao } from '#/ui/componentes/Cartao';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { DicasDoTrajetoSegmentoBloc } from './DicasDoTrajetoSegmentoBloc';
import { TrajetosDeCasaBloc } from './TrajetosDeCasaBloc';

/** Tips for the way to a flight. Nothing is shown until there are some. */
export function DicasDoTrajetoSection({ idSegmento }: { readonly idSegmento: number }) {
  // The segment goes in here, when the bloc is made; the events that are sent later don't name
  // one.
  const bloc = useBlocDaTela(
    (ler) =>
      new DicasDoTrajetoSegmentoBloc(
        ler(DicaTrajetoSegmentoRepository),
        ler(ConnectivityService),
        idSegmento,
      ),
  );
  const [{ dicas }, enviar] = useEstado(bloc);
  const { primaria } = usePaleta();
  useAoAbrir(() => enviar({ caso: 'CarregarDicasDoTrajetoEvent' }));
  // After a change of the way, other tips may fit.
  useAoMudar(useDoEscopo(TrajetosDeCasaBloc), ({ caso }) => {
    // Other states, such as the start or the failure of a calculation, bring no new way, so they
    // don't cause a request.
    if (caso === 'TrajetoCalculado') enviar({ caso: 'CarregarDicasDoTrajetoEvent' });
  });
  // Stands after the hooks, since React needs the same hooks on each render, with or without tips.
  // It tests the list and not `caso`, so the card doesn't vanish while tips are loaded again.
  if (dicas.length === 0) return null;
  return (
    <Cartao style={estilos.cartao}>
      <Text role="heading" style={[estilos.titulo, { color: primaria }]}>
        {translate('dicas_e_informacoes_adicionais')}
      </Text>
      {dicas.map(({ ID, Mensagem }) => (
        <View key={ID} style={estilos.dica}>
          {icone('lightbulb-outline')({ size: 20, color: AppPalette.textoCinza })}
          <Text style={estilos.texto}>{Mensagem}</Text>
        </View>
      ))}
    </Cartao>
  );
}

/**
 * `flex: 1` on the text makes a long tip wrap beside its icon.
 */
const estilos = StyleSheet.create({
  cartao: { gap: 12, padding: 16, borderColor: AppPalette.preto12 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(700), lineHeight: 19 },
  dica: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texto: { ...estilosDeTexto.bodyLarge, flex: 1, lineHeight: 20, color: AppPalette.preto87 },
});
