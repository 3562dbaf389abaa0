import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import type { Despesa } from '#/models/despesas';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { useTelaLivre } from '#/ui/sobreposicoes/sobreposicoes';

/**
 * Tells people on the home screen that plans have refused expenses, and lets them choose other plans. If something else
 * is open, it waits until people come back: most refusals arrive while they still read that the expense is being sent.
 */
export function useDespesasRecusadas(): void {
  const offline = useDoEscopo(DespesaOfflineRepository);
  const naFrente = useIsFocused();
  const livre = useTelaLivre() && naFrente;
  const haNovas = useRef(false);
  const avisar = useEffectEvent(async () => {
    if (!livre || !haNovas.current) return;
    haNovas.current = false;
    // Only expenses that their plan has refused. If the photo was refused, another plan doesn't
    // help; the card says what does.
    const semPlano = (await offline.consultar()).filter(({ planoInvalido }) => planoInvalido);
    if (semPlano.length > 0) exibirDespesasRecusadas(semPlano);
  });
  useEffect(
    () =>
      offline.quando('recusados', (despesas) => {
        if (despesas.some(({ planoInvalido }) => planoInvalido)) haNovas.current = true;
        void avisar();
      }),
    [offline],
  );
  useEffect(() => {
    if (livre) void avisar();
  }, [livre]);
}

const exibirDespesasRecusadas = (despesas: readonly Despesa[]): void =>
  void exibirBottomSheetGlobal(<DespesasOfflineComPlanoInvalidoDialog despesas={despesas} />, {
    titulo: translate(
      despesas.length === 1
        ? 'despesa_offline_nao_sincronizada_por_plano_invalido'
        : 'despesas_offline_nao_sincronizadas_por_plano_invalido',
    ),
  });

function DespesasOfflineComPlanoInvalidoDialog({ despesas }: { readonly despesas: readonly Despesa[] }) {
  const offline = useDoEscopo(DespesaOfflineRepository);
  const fechar = useFechar();
  const [recusadas, definirRecusadas] = useState(despesas);
  useEffect(
    () =>
      // If a plan accepts an expense after all, remove it from the dialog.
      offline.quando('aceitos', (aceitas) => {
        const numeros = new Set(aceitas.map(({ idOffline }) => idOffline));
        definirRecusadas((atuais) => atuais.filter(({ idOffline }) => !numeros.has(idOffline)));
      }),
    [offline],
  );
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
