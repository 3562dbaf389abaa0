import { StyleSheet } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { PaginaQueRola } from '#/ui/componentes/AcoesDaTela';
import { ESPACO_ENTRE_CARTOES, MARGEM_DOS_CARTOES } from '#/ui/componentes/Cartao';
import { SemItens } from '#/ui/listas/situacoes';
import { CartaoDePolitica } from './CartaoDePolitica';
import { chaveDaPolitica, politicasParaExibir } from './politicasDoPlano';

/** The tab with the policies for the plan and its bookings, and whether they are violated. */
export function AbaPoliticasDoPlano(props: AbaDoPlanoProps) {
  const politicas = politicasParaExibir(props.estado.plano);
  if (politicas.length === 0) {
    return (
      <MolduraDaAba estado={props.estado}>
        <SemItens imagem="ausencia_de_politicas_aba" texto={translate('ausencia_politicas')} />
      </MolduraDaAba>
    );
  }
  return (
    <MolduraDaAba estado={props.estado}>
      {/* Not a list that removes cards out of sight: people may be typing in one. */}
      <PaginaQueRola
        keyboardShouldPersistTaps="handled"
        automaticallyAdjustKeyboardInsets
        contentContainerStyle={estilos.conteudo}
      >
        {politicas.map((politica) => (
          <CartaoDePolitica key={chaveDaPolitica(politica)} politica={politica} {...props} />
        ))}
      </PaginaQueRola>
    </MolduraDaAba>
  );
}

const estilos = StyleSheet.create({ conteudo: { gap: ESPACO_ENTRE_CARTOES, padding: MARGEM_DOS_CARTOES } });
