/*
 * Draws rows of an icon, a number and a caption for one plan. The numbers come straight from the
 * plan, except the count of waiting items, which is made here by status. The single row is
 * exported because the summary above the list uses it as well.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { Plano } from '#/models/planos';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette } from '#/ui/paleta';

const { azul, laranja, verde, vermelho } = AppPalette.material;

/** The numbers that approvers look at first: of expenses, planned items and policies. */
export function IndicadoresDoPlano({ plano }: { readonly plano: Plano }) {
  const { id, despesas, planejamento, quantidadePoliticasCumpridas, quantidadePoliticasVioladas } = plano;
  // Takes expenses and planned items alike, since it needs only their status.
  const esperam = (itens: readonly { readonly status: string }[]) =>
    itens.filter(({ status }) => status === 'Autorizacao').length;
  // Only one of the two counts is shown, and expenses go first: with 2 expenses and 3 planned
  // items waiting, the row says 2 expenses. Planned items appear only if no expense waits, even if
  // their count is 0 too.
  const [daDespesa, doPlanejamento] = [esperam(despesas), esperam(planejamento)];
  return (
    <View style={estilos.indicadores}>
      {daDespesa > 0 ? (
        <Indicador
          icone="Despesa"
          cor={laranja}
          numero={daDespesa}
          legenda={daDespesa < 2 ? 'despesa' : 'despesas'}
        />
      ) : (
        <Indicador
          icone="Calendario"
          cor={azul}
          numero={doPlanejamento}
          legenda={doPlanejamento < 2 ? 'planejamento' : 'planejamentos'}
        />
      )}
      <Indicador
        icone="Politicas_Cumpridas"
        cor={verde}
        numero={quantidadePoliticasCumpridas}
        legenda={quantidadePoliticasCumpridas === 1 ? 'politica_cumprida' : 'politicas_cumpridas'}
      />
      <Indicador
        icone="PoliticaBloqueada"
        cor={vermelho}
        numero={quantidadePoliticasVioladas}
        legenda={quantidadePoliticasVioladas === 1 ? 'politica_violada' : 'politicas_violadas'}
      />
      <Indicador icone="Plano" cor={azul} numero={id} legenda="plano" />
    </View>
  );
}

interface IndicadorProps {
  readonly icone: string;
  readonly cor: string;
  readonly numero: number;
  /**
   * A translation key, not the text itself. The caller picks singular or plural, because the row
   * doesn't look at the number.
   */
  readonly legenda: ChaveDeTraducao;
}

/**
 * The number is a Text inside the caption's Text, so both wrap as one line of text while only the
 * number is bold. The space belongs to the number's string.
 */
export const Indicador = ({ icone, cor, numero, legenda }: IndicadorProps) => (
  <View style={estilos.indicador}>
    <IconeTipoItem tipo={icone} cor={cor} tamanho={20} corDoFundo={AppPalette.fundoClaro} />
    <Text style={estilos.texto}>
      <Text style={estilos.numero}>{`${numero} `}</Text>
      {translate(legenda)}
    </Text>
  </View>
);

const estilos = StyleSheet.create({
  indicadores: { gap: 8, paddingHorizontal: 14, paddingBottom: 12 },
  indicador: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texto: { ...estilosDeTexto.bodyLarge, flexShrink: 1, color: AppPalette.preto87 },
  numero: fonte(700),
});
