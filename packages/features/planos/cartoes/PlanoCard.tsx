import { memo, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import type { Plano } from '#/models/planos';
import { AvatarUsuarioExpense } from '#/ui/avatares/AvatarUsuarioExpense';
import { estilosDeTexto, fonte } from '#/ui/fontes';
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
    <View style={estilos.cartao}>
      <Pressable
        role={aoTocar ? 'button' : undefined}
        disabled={!aoTocar}
        onPress={() => aoTocar?.(plano)}
        style={({ pressed }) => [estilos.linha, pressed && estilos.tocado]}
      >
        <View style={estilos.pessoa}>
          <AvatarUsuarioExpense usuario={plano.favorecido} />
        </View>
        <View style={estilos.textos}>
          <Text numberOfLines={2} style={estilos.titulo}>
            {plano.titulo}
          </Text>
          <Text style={estilos.vigencia}>{vigencia(plano)}</Text>
        </View>
      </Pressable>
      {rodape}
    </View>
  );
});

function vigencia({ id, inicio, fim, moeda, totalPlanejamento, totalDespesas }: Plano): string {
  const [de, ate] = [formatarData(inicio), formatarData(fim)];
  const totais = [totalPlanejamento, totalDespesas].map((total) => moeda + formatarNumero(total));
  return de === ate
    ? preencherParametros(translate('descricao_plano_sem_fim_da_vigencia'), [String(id), de, ...totais])
    : preencherParametros(translate('descricao_plano_com_fim_da_vigencia'), [String(id), de, ate, ...totais]);
}

const { branco, preto12, preto87, textoCinza } = AppPalette;
const estilos = StyleSheet.create({
  cartao: {
    backgroundColor: branco,
    borderWidth: 1,
    borderColor: preto12,
    borderRadius: 8,
    overflow: 'hidden',
  },
  linha: { flexDirection: 'row', alignItems: 'center', minHeight: 88, paddingVertical: 12, paddingRight: 12 },
  tocado: { backgroundColor: preto12 },
  pessoa: { width: '20%', flexDirection: 'row', justifyContent: 'center' },
  textos: { flex: 1, gap: 4 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(500), color: preto87 },
  vigencia: { ...estilosDeTexto.bodySmall, lineHeight: 18, color: textoCinza },
});
