/*
 * Draws the screen on which people choose approvers for a plan's items and send them. The page
 * component asks the bloc to load the plan and then shows whatever the bloc's state says: a
 * placeholder, an error with a retry, the list of items, or the success result. Taps become events
 * for the bloc, and their effect comes back as a new state, so nothing is kept in the components
 * themselves. A state with a web address makes the page give way to the web view.
 */
import { type RouteProp, useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useAoAbrir, useBlocDaTela, useEmCurso, useEstado } from '#/base/react';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { Plano } from '#/models/planos';
import { AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { TelaComTitulo } from '#/ui/componentes/TelaComTitulo';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarValorComMoeda } from '#/ui/formatadores';
import { usePerguntarPelasEscolhas } from '#/ui/formularios/usePerguntarAoSair';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';
import { FalhaAoCarregar, ListaEmEspera, SemInternet, SemItens } from '#/ui/listas/situacoes';
import { useMensagens } from '#/ui/mensagens/mensagens';
import { type Rotas, substituirRota } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { EscudoDeToques } from '#/ui/sobreposicoes/EscudoDeToques';
import { ItemDaSolicitacaoCard } from './ItemDaSolicitacaoCard';
import {
  faltaAutorizador,
  itensAutorizadores,
  podeEnviar,
  SolicitarAutorizacaoOuPrestarContasBloc,
  type SolicitarAutorizacaoOuPrestarContasState,
  temEscolhas,
} from './SolicitarAutorizacaoOuPrestarContasBloc';

/** Shows which items of a plan need approval, lets people choose the approvers, and sends them. */
export function SolicitarAutorizacaoOuPrestarContasPage() {
  // The title is a translation key, not a text, so it goes through translate wherever it is shown,
  // also for the web view.
  const { idPlano, titulo } = useRoute<RouteProp<Rotas, '/solicitar_autorizacao_ou_prestar_contas'>>().params;
  const bloc = useBlocDaTela(SolicitarAutorizacaoOuPrestarContasBloc);
  const [state, enviar] = useEstado(bloc);
  const carregar = () => enviar({ caso: 'CarregarSolicitacaoEvent', idPlano });
  const naFrente = useIsFocused();
  const { paginaWeb } = state;
  // People may have opened a notice meanwhile. Then the page waits until they are back.
  useEffect(() => {
    // Focus is among the dependencies, so the effect runs again when people come back and the
    // replacement that was held off happens then.
    if (paginaWeb && naFrente) substituirRota('/webview', { url: paginaWeb, titulo: translate(titulo) });
  }, [paginaWeb, naFrente, titulo]);
  // No question comes up while the items are being sent or after that, because temEscolhas is
  // false in both cases.
  usePerguntarPelasEscolhas(bloc, temEscolhas);
  useMensagens(bloc, {
    // Without a reason there is no message. Failures while loading aren't listed here, since the
    // page draws them in place of the list.
    SolicitacaoFalhaAoEnviar: ({ motivo, detalhe = '' }) => motivo && ['falha', motivo, detalhe],
    SolicitacaoEnvioSemConexao: ['aviso', 'usuario_sem_internet'],
  });
  useAoAbrir(carregar);

  const { plano } = state;
  // The plan here is still the one that was loaded: after sending, the bloc hands the updated plan
  // to the repository, not to its state. The success text therefore describes the request as it
  // was made.
  if (plano && state.caso === 'SolicitacaoEnviada') {
    return (
      <ResultadoContainer tipo="Sucesso" titulo={translate(sucessoDe(plano))} subtitulo={plano.titulo} />
    );
  }
  // The plan is tested before the failures, so the items stay visible when sending fails. A first
  // load that ends with a web address brings no plan, and the placeholder stays until the effect
  // above has replaced the page.
  return (
    <TelaComTitulo titulo={translate(titulo)} comMargem>
      {plano ? (
        <Itens bloc={bloc} plano={plano} />
      ) : state.caso === 'SolicitacaoSemConexao' ? (
        <SemInternet aoRepetir={carregar} />
      ) : state.caso === 'SolicitacaoFalhaAoCarregar' ? (
        <FalhaAoCarregar
          texto={translate('falha_solicitar_autorizacao_ou_prestar_contas')}
          aoRepetir={carregar}
        />
      ) : (
        <ListaEmEspera />
      )}
    </TelaComTitulo>
  );
}

function sucessoDe(plano: Plano): ChaveDeTraducao {
  // A reminder comes first: a plan that is sent again gets this text even if none of its planning
  // is pending.
  if (plano.ehReenvio) return 'lembrete_de_autorizacao_sucesso';
  return plano.semPlanejamentoPendente ? 'prestacao_de_contas_sucesso' : 'solicitacao_de_autorizacao_sucesso';
}

interface ItensProps {
  readonly bloc: SolicitarAutorizacaoOuPrestarContasBloc;
  readonly plano: Plano;
}

function Itens({ bloc, plano }: ItensProps) {
  const [state, enviar] = useEstado(bloc);
  const enviando = useEmCurso(bloc, ['EnviarSolicitacaoEvent']);
  // Totals of 10 and 20, where just the first item has an authorization, say 7, join to
  // "10,7,20,". A new amount or a new authorization changes that text, but choosing an approver
  // doesn't.
  const pedido = state.itens.map(({ item, idAutorizacao }) => [item.valor.total, idAutorizacao]);
  return (
    <>
      <AcoesDaTela
        principal={
          state.itens.length > 0 && {
            rotulo: translate('enviar'),
            desabilitada: !podeEnviar(state),
            emCurso: enviando,
            // The event carries no items. The bloc takes them from its own state and checks
            // podeEnviar once more.
            aoTocar: () => enviar({ caso: 'EnviarSolicitacaoEvent' }),
          }
        }
      >
        <DynamicListViewWidget
          itens={state.itens}
          chave={({ item }) => String(item.id)}
          desenhar={(item) => (
            <ItemDaSolicitacaoCard
              {...item}
              aoEscolher={(autorizador) =>
                enviar({ caso: 'SelecionarAutorizadorEvent', idItem: item.item.id, autorizador })
              }
            />
          )}
          emCartoes
          vazio={<SemItens imagem="checklist" texto={translate('ausencia_de_itens')} />}
        />
        {state.itens.length > 0 && <Total state={state} moeda={plano.moeda} />}
      </AcoesDaTela>
      {/* Nobody sends what has changed under their finger. */}
      <EscudoDeToques cena={pedido.join()} />
    </>
  );
}

/** The sum of the items in the plan's currency, and what is still missing. */
function Total({
  state,
  moeda,
}: {
  readonly state: SolicitarAutorizacaoOuPrestarContasState;
  readonly moeda: string;
}) {
  const { primaria } = usePaleta();
  // Items without a valid booking are listed but not counted, as they aren't sent: 100 and an
  // unbooked 50 give 100. Amounts are added in the plan's currency because items may have
  // different ones.
  const total = itensAutorizadores(state).reduce((soma, { item }) => soma + item.valor.naMoedaDoPlano, 0);
  return (
    <View style={estilos.total}>
      <View style={estilos.linha}>
        <Text style={[estilos.quantia, { color: primaria }]}>{translate('total')}</Text>
        <Text style={[estilos.quantia, { color: primaria }]}>{formatarValorComMoeda(total, moeda)}</Text>
      </View>
      {faltaAutorizador(state) && (
        <Text style={estilos.falta}>{translate('necessario_solicitar_autorizador_para_todos_os_itens')}</Text>
      )}
    </View>
  );
}

const estilos = StyleSheet.create({
  total: { gap: 4, paddingHorizontal: 16, paddingVertical: 12, backgroundColor: AppPalette.branco },
  linha: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 12 },
  quantia: { ...estilosDeTexto.titleMedium, ...fonte(700) },
  falta: { ...estilosDeTexto.bodyMedium, lineHeight: 17, color: AppPalette.textoCinza },
});
