import { StyleSheet, View } from 'react-native';
import { useAoAbrir, useBlocDaTela, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { criarPlanoBloc } from '#/features/planos/plano/criarPlanoBloc';
import { abrirTrocaDePlano } from '#/features/planos/plano/portas/abrirTrocaDePlano';
import { SolicitarAutorizacaoOuPrestacaoDeContasButton } from '#/features/planos/plano/portas/SolicitarAutorizacaoOuPrestacaoDeContasButton';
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
  if (!plano) return null;
  const pendente = plano.temDespesaCriada || plano.temPlanejamentoCriado;
  return (
    <View style={estilos.acoes}>
      {despesa?.planoInvalido && (
        <Botao style={estilos.acao} onPress={() => abrirTrocaDePlano(despesa)}>
          {translate('trocar_plano')}
        </Botao>
      )}
      {pendente && (
        <SolicitarAutorizacaoOuPrestacaoDeContasButton
          plano={plano}
          enviar={enviar}
          prestacaoDeContas={despesa !== undefined}
          autorizacao={despesa === undefined}
          desenhar={(rotulo, aoTocar) => (
            <Botao style={estilos.acao} onPress={aoTocar}>
              {rotulo}
            </Botao>
          )}
        />
      )}
    </View>
  );
}

const estilos = StyleSheet.create({ acoes: { flexDirection: 'row' }, acao: { flex: 1 } });
