import { ScrollView, StyleSheet } from 'react-native';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { SemItens } from '#/features/planos/plano/abas/ListaDaAba';
import { ESPACO_DOS_BOTOES, MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import type { PoliticaAplicada } from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import { CartaoDePolitica } from './CartaoDePolitica';
import { politicasParaExibir } from './politicasDoPlano';

/** The rules that hold for a plan and its bookings, and whether they are kept. */
export function AbaPoliticasDoPlano(props: AbaDoPlanoProps) {
  const politicas = politicasParaExibir(props.estado.plano);
  return (
    <MolduraDaAba {...props}>
      {/* All cards stay: somebody may be writing in one. */}
      <ScrollView
        keyboardShouldPersistTaps="handled"
        automaticallyAdjustKeyboardInsets
        contentContainerStyle={estilos.conteudo}
      >
        {politicas.length === 0 && (
          <SemItens imagem="ausencia_de_politicas_aba" ausencia="ausencia_politicas" />
        )}
        {politicas.map((politica) => (
          <CartaoDePolitica key={chaveDe(politica)} politica={politica} {...props} />
        ))}
      </ScrollView>
    </MolduraDaAba>
  );
}

const chaveDe = (politica: PoliticaAplicada): string =>
  politica instanceof PoliticaDaReserva
    ? `reserva ${politica.planejamento?.id} ${politica.tipoDePoliticaId}`
    : `plano ${politica.id}`;

const estilos = StyleSheet.create({ conteudo: { gap: 10, padding: 10, paddingBottom: ESPACO_DOS_BOTOES } });
