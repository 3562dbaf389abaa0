import { translate } from '#/core/i18n/traducoes';
import { PlanoCard } from '#/features/planos/cartoes/PlanoCard';
import type { Plano } from '#/models/planos';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';
import { FalhaAoCarregar, ListaEmEspera, SemInternet, SemItens } from '#/ui/listas/situacoes';
import { abrirRota } from '#/ui/navegacao';
import type { PlanosState } from './PlanosState';

interface ListaDePlanosProps {
  readonly state: PlanosState;
  readonly aoCarregarMais: () => void;
  /** Called when people try again after a failure. */
  readonly aoRepetir: () => void;
}

const chave = ({ id }: Plano): string => String(id);
const abrirPlano = ({ id }: Plano): void => void abrirRota('/plano', { idPlano: id });
const desenhar = (plano: Plano) => <PlanoCard plano={plano} aoTocar={abrirPlano} />;

export const ListaDePlanos = ({ state, aoCarregarMais, aoRepetir }: ListaDePlanosProps) => (
  <ListaEmEspera
    // What was found for an earlier text would be taken for the answer.
    espera={state.pergunta !== state.respondida}
    antes={
      <DynamicListViewWidget
        // The key makes another list of what people search for, so that it starts at its top.
        key={String(state.emPesquisa)}
        emCartoes
        itens={state.planos}
        chave={chave}
        desenhar={desenhar}
        carregando={state.caso === 'PlanosCarregandoMais'}
        temMais={state.planos.length > 0 && !state.ehPaginaFinal && !state.emPesquisa}
        aoCarregarMais={aoCarregarMais}
        vazio={<SemPlanos state={state} aoRepetir={aoRepetir} />}
      />
    }
  />
);

/** The states in which plans may still be loading. */
const EM_ESPERA: readonly PlanosState['caso'][] = [
  'PlanosInicial',
  'PlanosCarregando',
  'PlanosCarregados',
  'PlanosVerificandoConexao',
  'PlanosSincronizando',
];

function SemPlanos({ state, aoRepetir }: Pick<ListaDePlanosProps, 'state' | 'aoRepetir'>) {
  const { caso, mensagem, ehPaginaFinal, respondida } = state;
  if (respondida !== undefined) {
    return <SemItens imagem="busca_empty" texto={translate('busca_universal_empty_state_titulo')} />;
  }
  // Without any answer from the back-end, nobody knows whether there are plans.
  if (caso === 'PlanosSemConexao' && !ehPaginaFinal) return <SemInternet aoRepetir={aoRepetir} />;
  if (mensagem) return <FalhaAoCarregar texto={mensagem} aoRepetir={aoRepetir} />;
  if (EM_ESPERA.includes(caso)) return <ListaEmEspera />;
  return <SemItens imagem="plano_planejamento_vazio" texto={translate('ausencia_planos')} />;
}
