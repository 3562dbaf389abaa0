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
  /** Under the row, from edge to edge. */
  readonly rodape?: ReactNode;
}

/** A plan in a list. It is drawn anew only for another plan: give it an `aoTocar` that stays the same. */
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

/** When a plan is, and what it comes to. */
export function vigencia({ id, inicio, fim, moeda, totalPlanejamento, totalDespesas }: Plano): string {
  const [de, ate] = [formatarData(inicio), formatarData(fim)];
  const totais = [totalPlanejamento, totalDespesas].map((total) => moeda + formatarNumero(total));
  return de === ate
    ? preencherParametros(translate('descricao_plano_sem_fim_da_vigencia'), [String(id), de, ...totais])
    : preencherParametros(translate('descricao_plano_com_fim_da_vigencia'), [String(id), de, ate, ...totais]);
}

const estilos = StyleSheet.create({
  // Dates and two amounts: they need their room.
  vigencia: {
    ...estilosDeTexto.bodyMedium,
    letterSpacing: 0,
    lineHeight: 17,
    color: AppPalette.textoCinza,
  },
});
