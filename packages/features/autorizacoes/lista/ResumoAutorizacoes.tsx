/*
 * Shows what the waiting plans add up to: a sum for each currency, and how many people and items
 * are involved. The calculation is asynchronous, so the outer component keeps its result in state
 * and the card must also draw itself without one. The parts of the card are exported and depend on
 * their props alone, apart from the palette.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { Plano } from '#/models/planos';
import { Cartao } from '#/ui/componentes/Cartao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarValorComMoeda } from '#/ui/formatadores';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { Indicador } from './IndicadoresDoPlano';
import { type Resumo, resumir } from './resumir';

interface ResumoAutorizacoesProps {
  readonly planos: readonly Plano[];
}

/** The sums of all plans that wait. The former ones stay until the new ones are calculated. */
export function ResumoAutorizacoes({ planos }: ResumoAutorizacoesProps) {
  // Undefined only until the first calculation ends.
  const [resumo, definirResumo] = useState<Resumo>();
  useEffect(() => {
    // Each run of the effect has its own flag. If the plans change while the old sums are still
    // being calculated, the cleanup clears the old flag, so a late result can't overwrite a newer
    // one. The same happens when the component is unmounted.
    let vale = true;
    void resumir(planos).then((novo) => vale && definirResumo(novo));
    return () => {
      vale = false;
    };
  }, [planos]);
  return <CartaoDoResumo resumo={resumo} />;
}

/**
 * Before the first result, the band with the balance is drawn without amounts and the indicators
 * are left out.
 */
export const CartaoDoResumo = ({ resumo }: { readonly resumo: Resumo | undefined }) => (
  <Cartao style={estilos.cartao}>
    <SaldoPendente saldos={resumo?.saldos ?? []} />
    <View style={estilos.indicadores}>
      {resumo && <Favorecidos numero={resumo.favorecidos} />}
      {resumo && <Itens numero={resumo.itens} />}
    </View>
  </Cartao>
);

/** A sum for each currency. */
export function SaldoPendente({ saldos }: Pick<Resumo, 'saldos'>) {
  const { primaria, sobrePrimaria } = usePaleta();
  // Sums in different currencies can't be added, so they are formatted one by one and joined with
  // a plus sign. No sums give an empty text.
  const valores = saldos.map(([moeda, total]) => formatarValorComMoeda(total, moeda));
  return (
    <View style={[estilos.faixa, { backgroundColor: primaria }]}>
      <Text style={[estilos.legenda, { color: sobrePrimaria }]}>{translate('saldo_pendente')}</Text>
      <Text maxFontSizeMultiplier={1.2} style={[estilos.saldo, { color: sobrePrimaria }]}>
        {valores.join('  +  ')}
      </Text>
    </View>
  );
}

export const Favorecidos = ({ numero }: { readonly numero: number }) => (
  <Indicador
    icone="Usuario"
    cor={AppPalette.material.azul}
    numero={numero}
    legenda={numero === 1 ? 'favorecido' : 'favorecidos'}
  />
);

export const Itens = ({ numero }: { readonly numero: number }) => (
  <Indicador
    icone="Despesa"
    cor={AppPalette.material.laranja}
    numero={numero}
    legenda={numero === 1 ? 'item' : 'itens'}
  />
);

const estilos = StyleSheet.create({
  cartao: { overflow: 'hidden' },
  faixa: { alignItems: 'center', gap: 2, padding: 12 },
  legenda: estilosDeTexto.bodyMedium,
  saldo: { ...estilosDeTexto.headlineMedium, ...fonte(700), minHeight: 36, textAlign: 'center' },
  indicadores: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-around',
    gap: 8,
    // The height is fixed, so that the list below doesn't move when the sums appear.
    minHeight: 60,
    padding: 12,
  },
});
