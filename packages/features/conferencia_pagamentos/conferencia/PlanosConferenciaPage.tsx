/*
 * Lists plans with a text filter and opens the audit of one over the list. That happens on a tap
 * on its card, or at once when the route came with an `idPlano`.
 */
import { type RouteProp, useRoute } from '@react-navigation/native';
import { criarFiltro } from '#/base/contemTexto';
import { useAoAbrir, useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { textoDoPlano } from '#/features/autorizacoes/lista/textoDoPlano';
import { PlanoCard } from '#/features/planos/cartoes/PlanoCard';
import type { Plano } from '#/models/planos';
import { PaginaDaLista } from '#/ui/listas/PaginaDaLista';
import type { Rotas } from '#/ui/navegacao';
import { abrirConferenciaDoPlano } from './abrirConferenciaDoPlano';
import { PlanosConferenciaBloc } from './PlanosConferenciaBloc';

/**
 * The filter and the two functions below use nothing from a render, so they stand outside the
 * component and keep their identity between renders.
 */
const comTexto = criarFiltro(textoDoPlano);
const conferir = ({ id }: Plano): void => void abrirConferenciaDoPlano(id);
const desenhar = (plano: Plano) => <PlanoCard plano={plano} aoTocar={conferir} />;

/** The plans that wait for the logged-in auditor. */
export function PlanosConferenciaPage() {
  const { params } = useRoute<RouteProp<Rotas, '/planosConferencia'>>();
  // The parameters are optional: without them only the list opens.
  useAoAbrir(() => {
    if (params) void abrirConferenciaDoPlano(params.idPlano);
  });
  return (
    <PaginaDaLista
      bloc={useDoEscopo(PlanosConferenciaBloc)}
      titulo={translate('conferencias')}
      comTexto={comTexto}
      desenhar={desenhar}
      vazia={{ imagem: 'plano_planejamento_vazio', texto: 'ausencia_conferencias' }}
      falha="falha_carregar_conferencias"
    />
  );
}
