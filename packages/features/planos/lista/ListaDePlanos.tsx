import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { PlanoCard } from '#/features/planos/cartoes/PlanoCard';
import type { Plano } from '#/models/planos';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';
import { abrirRota } from '#/ui/navegacao';
import { usePaleta } from '#/ui/paleta';
import type { PlanosState } from './PlanosState';

interface ListaDePlanosProps {
  readonly state: PlanosState;
  readonly aoCarregarMais: () => void;
}

const chave = ({ id }: Plano): string => String(id);
const abrirPlano = ({ id }: Plano): void => void abrirRota('/plano', { idPlano: id });
const desenhar = (plano: Plano) => <PlanoCard plano={plano} aoTocar={abrirPlano} />;

export const ListaDePlanos = ({ state, aoCarregarMais }: ListaDePlanosProps) => (
  <DynamicListViewWidget
    emCartoes
    itens={state.planos}
    chave={chave}
    desenhar={desenhar}
    carregando={state.caso === 'PlanosCarregandoMais'}
    temMais={state.planos.length > 0 && !state.ehPaginaFinal && !state.emPesquisa}
    aoCarregarMais={aoCarregarMais}
    vazio={
      <View style={estilos.vazio}>
        <SemPlanos {...state} />
      </View>
    }
  />
);

/** Something is on its way that may bring plans. */
const EM_ESPERA: readonly PlanosState['caso'][] = [
  'PlanosInicial',
  'PlanosCarregando',
  'PlanosCarregados',
  'PlanosVerificandoConexao',
  'PlanosSincronizando',
  'PlanosPesquisando',
];

function SemPlanos({ caso, mensagem, ehPaginaFinal }: PlanosState) {
  const { primaria } = usePaleta();
  // Without a first page nobody knows whether there are plans.
  const semResposta = caso === 'PlanosSemConexao' && !ehPaginaFinal;
  const falha = semResposta ? translate('usuario_sem_internet') : mensagem;
  if (falha) return <ConteudoComImagem imagem="falha_carregar_pagina" titulo={falha} />;
  if (EM_ESPERA.includes(caso)) return <IndicadorDeCarregamento cor={primaria} />;
  return <ConteudoComImagem imagem="plano_planejamento_vazio" titulo={translate('ausencia_planos')} />;
}

const estilos = StyleSheet.create({ vazio: { paddingTop: 120 } });
