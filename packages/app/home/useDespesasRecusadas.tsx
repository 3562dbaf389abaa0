import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import type { Despesa } from '#/models/despesas';
import { exibirBottomSheet } from '#/ui/dialogos/exibirBottomSheet';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { oQueEstaNaFrente } from '#/ui/sobreposicoes/sobreposicoes';

/** Tells people on the home screen that plans have refused expenses, and lets them choose other plans. */
export function useDespesasRecusadas(): void {
  const offline = useDoEscopo(DespesaOfflineRepository);
  const naFrente = useIsFocused();
  const avisar = useEffectEvent((despesas: readonly Despesa[]) => {
    // Whoever is at something else finds them in the agenda.
    if (naFrente && typeof oQueEstaNaFrente() === 'string') exibirDespesasRecusadas(despesas);
  });
  useEffect(() => {
    const assinatura = offline.quando('recusados').subscribe((despesas) => {
      // Where the picture is refused, another plan doesn't help: the card says what does.
      const semPlano = despesas.filter(({ planoInvalido }) => planoInvalido);
      if (semPlano.length) avisar(semPlano);
    });
    return () => assinatura.unsubscribe();
  }, [offline]);
}

const exibirDespesasRecusadas = (despesas: readonly Despesa[]): void =>
  void exibirBottomSheet(<DespesasRecusadas despesas={despesas} />, {
    titulo: translate('despesas_offline_nao_sincronizadas_por_plano_invalido'),
  });

function DespesasRecusadas({ despesas }: { readonly despesas: readonly Despesa[] }) {
  const offline = useDoEscopo(DespesaOfflineRepository);
  const fechar = useFechar();
  const [recusadas, definirRecusadas] = useState(despesas);
  useEffect(() => {
    // Their plan may take them after all.
    const assinatura = offline.quando('aceitos').subscribe((aceitas) => {
      const numeros = new Set(aceitas.map(({ idOffline }) => idOffline));
      definirRecusadas((atuais) => atuais.filter(({ idOffline }) => !numeros.has(idOffline)));
    });
    return () => assinatura.unsubscribe();
  }, [offline]);
  useEffect(() => {
    if (recusadas.length === 0) fechar();
  }, [recusadas, fechar]);
  return (
    <ScrollView contentContainerStyle={estilos.lista}>
      <Text style={estilos.pedido}>{translate('selecione_outro_plano')}</Text>
      {recusadas.map((despesa) => (
        <ItemPlanoCard
          key={despesa.idOffline}
          item={despesa}
          aoTocar={() => {
            fechar();
            void abrirFormularioDeDespesa({ despesa, somenteTrocarPlano: true });
          }}
        />
      ))}
    </ScrollView>
  );
}

const estilos = StyleSheet.create({
  lista: { gap: 10, paddingHorizontal: 16, paddingBottom: 16 },
  pedido: { ...estilosDeTexto.bodyLarge, color: AppPalette.textoCinza },
});
