import { memo, type ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import type { Plano } from '#/models/planos';
import { AvatarUsuarioExpense } from '#/ui/avatares/AvatarUsuarioExpense';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarData, formatarNumero } from '#/ui/formatadores';
import { AppPalette } from '#/ui/paleta';

interface PlanoCardProps {
  readonly plano: Plano;
  readonly aoTocar?: ((plano: Plano) => void) | undefined;
  /** Content below the card's row, as wide as the card. */
  readonly rodape?: ReactNode;
}

/**
 * The card of a plan in a list. Give it the same `aoTocar` each time: otherwise it is drawn anew
 * although its plan hasn't changed.
 */
export const PlanoCard = memo(function PlanoCard({ plano, aoTocar, rodape }: PlanoCardProps) {
  return (
    <CardArredondado
      inicio={<AvatarUsuarioExpense usuario={plano.favorecido} raio={16} />}
      titulo={plano.titulo}
      subtitulo={<Text style={estilos.vigencia}>{vigencia(plano)}</Text>}
      rodape={rodape}
      aoTocar={aoTocar && (() => aoTocar(plano))}
    />
  );
});

/** The days of a plan and its totals. */
export function vigencia({ id, inicio, fim, moeda, totalPlanejamento, totalDespesas }: Plano): string {
  const [de, ate] = [formatarData(inicio), formatarData(fim)];
  const totais = [totalPlanejamento, totalDespesas].map((total) => moeda + formatarNumero(total));
  return de === ate
    ? preencherParametros(translate('descricao_plano_sem_fim_da_vigencia'), [String(id), de, ...totais])
    : preencherParametros(translate('descricao_plano_com_fim_da_vigencia'), [String(id), de, ate, ...totais]);
}

const estilos = StyleSheet.create({
  // The dates and two amounts need much room.
  vigencia: {
    ...estilosDeTexto.bodyMedium,
    letterSpacing: 0,
    lineHeight: 17,
    color: AppPalette.textoCinza,
  },
});
