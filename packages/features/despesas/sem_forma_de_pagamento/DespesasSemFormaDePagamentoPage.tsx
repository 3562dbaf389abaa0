/*
 * Shows one card per expense with a field for its way of payment, and saves the choices together.
 * The bloc holds the plan and the changed expenses, while the screen keeps its own copy of the
 * list and whether gaps are marked. A choice goes to the bloc as a changed expense, and the field
 * reads it back from there. Saving starts only if no expense in the list lacks a choice, and
 * success closes the screen with a result.
 */
import { type RouteProp, useIsFocused, useRoute } from '@react-navigation/native';
import type { FlashListRef } from '@shopify/flash-list';
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useAoAbrir, useAoMudar, useBlocDaTela, useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { escolherFormaDePagamento } from '#/features/despesas/escolherFormaDePagamento';
import { rotuloDaFormaDePagamento } from '#/features/despesas/formasDePagamento';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import { criarPlanoBloc } from '#/features/planos/plano/criarPlanoBloc';
import type { PlanoState } from '#/features/planos/plano/PlanoState';
import type { Despesa } from '#/models/despesas';
import { AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { TelaComTitulo } from '#/ui/componentes/TelaComTitulo';
import { estilosDeTexto } from '#/ui/fontes';
import { CampoTocavel } from '#/ui/formularios/CampoTocavel';
import { usePerguntarPelasEscolhas } from '#/ui/formularios/usePerguntarAoSair';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';
import { FalhaAoCarregar, ListaEmEspera, SemItens } from '#/ui/listas/situacoes';
import { useMensagens } from '#/ui/mensagens/mensagens';
import { type Rotas, voltar } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';

/** Whether people would lose ways of payment that they have chosen. */
const temEscolhas = (state: PlanoState): boolean =>
  state.plano !== undefined &&
  state.caso !== 'PlanoSalvandoDespesasSemFormaDePagamento' &&
  (state.despesasAlteradas?.length ?? 0) > 0;

/**
 * Lists the expenses of a plan without a way of payment, so that people can add it. The screen's result
 * is true once all are saved. If others have sent some of them to an approver meanwhile, it is their names.
 */
export function DespesasSemFormaDePagamentoPage() {
  const { idPlano, titulo } = useRoute<RouteProp<Rotas, '/editar_despesas_sem_forma_de_pagamento'>>().params;
  const bloc = useBlocDaTela((ler) => criarPlanoBloc(ler));
  const [state, enviar] = useEstado(bloc);
  const salvando = useEmCurso(bloc, ['SalvarDespesasSemFormaDePagamentoEvent']);
  /** The list when the screen opened, so that expenses stay in their places while they are saved. */
  const [despesas, definirDespesas] = useState<readonly Despesa[]>([]);
  // Turns true at the first attempt to save with a gap and stays so. From then on an empty field
  // shows its message, which disappears as soon as something is chosen.
  const [conferidas, definirConferidas] = useState(false);
  const lista = useRef<FlashListRef<Despesa>>(null);
  const naFrente = useIsFocused();

  useMensagens(bloc, {
    PlanoDespesasSemFormaDePagamentoSalvas: ['sucesso', 'editar_despesas_sem_forma_de_pagamento_sucesso'],
    // The reason and the refusal are read only if the state has a plan; otherwise the general
    // message appears.
    PlanoFalhaAoSalvarDespesasSemFormaDePagamento: (estado) => [
      'falha',
      (estado.plano && estado.motivo) ?? 'falha_ao_editar_despesas_sem_forma_de_pagamento',
      (estado.plano && estado.recusa) ?? '',
    ],
    PlanoSemConexao: ['aviso', 'usuario_sem_internet'],
  });
  useAoMudar(bloc, (estado) => {
    const { caso, plano } = estado;
    // Only loading and a failed save renew the list. In other states the copy stays, even if the
    // bloc's plan changes.
    if (caso === 'PlanoCarregado' || caso === 'PlanoFalhaAoSalvarDespesasSemFormaDePagamento') {
      definirDespesas(plano.despesasSemFormaDePagamento);
    }
    // Without the check for focus, voltar could leave a screen that was opened on top of this one.
    if (caso === 'PlanoDespesasSemFormaDePagamentoSalvas' && naFrente) {
      voltar(estado.despesasJaEnviadas || true);
    }
  });
  usePerguntarPelasEscolhas(bloc, temEscolhas);
  const carregar = () => enviar({ caso: 'CarregarPlanoEvent', idPlano });
  useAoAbrir(carregar);

  const alteradas = (state.plano && state.despesasAlteradas) ?? [];
  // Looks the choice up by id, because the bloc holds changed copies and not the objects of the
  // list. Undefined means that nothing has been chosen yet.
  const formaDe = ({ id }: Despesa) => alteradas.find((despesa) => despesa.id === id)?.formaDePagamento;
  const escolher = async (despesa: Despesa) => {
    // No choice is accepted during a save, as it would come too late for the request that is under
    // way.
    if (salvando) return;
    const formaDePagamento = await escolherFormaDePagamento(formaDe(despesa));
    // Closing the selection without a choice keeps the earlier one.
    if (!formaDePagamento) return;
    enviar({
      caso: 'AlterarDespesaSemFormaDePagamentoEvent',
      despesa: despesa.copyWith({ formaDePagamento }),
    });
  };
  const salvar = () => {
    // Finds the first gap in list order. If the second of three expenses has no choice, nothing is
    // sent: all gaps are marked and the list scrolls to the second.
    const item = despesas.find((despesa) => !formaDe(despesa));
    if (!item) return enviar({ caso: 'SalvarDespesasSemFormaDePagamentoEvent' });
    definirConferidas(true);
    lista.current?.scrollToItem({ item, animated: true });
  };

  return (
    <TelaComTitulo titulo={translate(titulo)} comMargem>
      {state.caso === 'PlanoFalhaAoCarregar' ? (
        <FalhaAoCarregar texto={translate('falha_carregar_plano')} aoRepetir={carregar} />
      ) : !state.plano ? (
        <ListaEmEspera />
      ) : (
        <AcoesDaTela
          principal={
            despesas.length > 0 && { rotulo: translate('salvar'), emCurso: salvando, aoTocar: salvar }
          }
        >
          <Text style={estilos.pedido}>{translate('insira_forma_de_pagamento_despesas')}</Text>
          <DynamicListViewWidget
            ref={lista}
            itens={despesas}
            chave={({ id }) => String(id)}
            desenhar={(despesa) => {
              const forma = formaDe(despesa);
              return (
                <ItemPlanoCard
                  item={despesa}
                  rodape={
                    <View style={estilos.campo}>
                      <CampoTocavel
                        rotulo={translate('forma_de_pagamento')}
                        valor={forma && rotuloDaFormaDePagamento(forma)}
                        pedido={translate('selecione_forma_de_pagamento')}
                        falha={conferidas && !forma ? translate('campo_nao_informado') : undefined}
                        aoTocar={() => escolher(despesa)}
                      />
                    </View>
                  }
                />
              );
            }}
            emCartoes
            vazio={<SemItens imagem="plano_despesas_vazio" texto={translate('ausencia_de_itens')} />}
          />
        </AcoesDaTela>
      )}
    </TelaComTitulo>
  );
}

const estilos = StyleSheet.create({
  pedido: {
    ...estilosDeTexto.bodyLarge,
    lineHeight: 21,
    paddingHorizontal: 16,
    paddingTop: 16,
    color: AppPalette.preto87,
  },
  campo: { paddingHorizontal: 14, paddingBottom: 14 },
});
