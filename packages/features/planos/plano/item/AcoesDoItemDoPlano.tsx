import { StyleSheet, View } from 'react-native';
import { useAoAbrir, useBlocDaTela, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { criarPlanoBloc } from '#/features/planos/plano/criarPlanoBloc';
import { solicitacaoDoPlano } from '#/features/planos/plano/SolicitarAutorizacaoOuPrestacaoDeContasButton';
import type { Despesa } from '#/models/despesas';
import { Botao } from '#/ui/componentes/Botao';

interface AcoesDoItemDoPlanoProps {
  readonly idPlano: number;
  readonly despesa?: Despesa | undefined;
}

/** Under the card of something that belongs to a plan: the next step of that plan. */
export function AcoesDoItemDoPlano({ idPlano, despesa }: AcoesDoItemDoPlanoProps) {
  const bloc = useBlocDaTela((ler) => criarPlanoBloc(ler));
  const [{ plano }, enviar] = useEstado(bloc);
  useAoAbrir(() => enviar({ caso: 'CarregarPlanoEvent', idPlano }));
  const comDespesa = despesa !== undefined;
  const solicitacao =
    (plano?.temDespesaCriada || plano?.temPlanejamentoCriado) &&
    solicitacaoDoPlano({ plano, enviar, prestacaoDeContas: comDespesa, autorizacao: !comDespesa });
  return (
    <View style={estilos.acoes}>
      {despesa?.planoInvalido && (
        <Botao
          style={estilos.acao}
          onPress={() => abrirFormularioDeDespesa({ despesa, somenteTrocarPlano: true })}
        >
          {translate('trocar_plano')}
        </Botao>
      )}
      {solicitacao && (
        <Botao style={estilos.acao} onPress={solicitacao.aoTocar}>
          {solicitacao.rotulo}
        </Botao>
      )}
    </View>
  );
}

const estilos = StyleSheet.create({ acoes: { flexDirection: 'row' }, acao: { flex: 1 } });
