import { StyleSheet, View } from 'react-native';
import { useDoEscopo } from '#/base/react';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { abrirDespesa } from '#/features/planos/plano/abrirDespesa';
import { SolicitarAutorizacaoOuPrestacaoDeContasButton } from '#/features/planos/plano/SolicitarAutorizacaoOuPrestacaoDeContasButton';
import { Despesa } from '#/models/despesas';
import { Botao } from '#/ui/componentes/Botao';
import { abrirRota } from '#/ui/navegacao';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { ComprovanteDoItem } from './ComprovanteDoItem';
import type { ItemPlanoModalProps } from './ItemPlanoModal';

interface Acao {
  readonly rotulo: ChaveDeTraducao;
  readonly aoTocar: () => void;
}

/** The buttons in the sheet of an item. The plan's next step comes first. */
export function AcoesDoItem(props: ItemPlanoModalProps) {
  const { item, plano } = props;
  const planos = useDoEscopo(PlanoRepository);
  const fechar = useFechar();
  const temViagem = item.servico?.viagem !== undefined;
  const ehDespesa = item instanceof Despesa;
  return (
    <View style={estilos.acoes}>
      {(temViagem || !ehDespesa || !item.ehDespesaOffline) && (
        <SolicitarAutorizacaoOuPrestacaoDeContasButton
          plano={plano}
          item={item}
          permitePrestacaoDeContas={ehDespesa}
          permiteSolicitacaoDeAutorizacao={!ehDespesa || temViagem}
          aoAbrir={fechar}
        />
      )}
      {acoesDoItem(planos, props).map(({ rotulo, aoTocar }) => (
        <Botao
          key={rotulo}
          mode="outlined"
          onPress={() => {
            fechar();
            aoTocar();
          }}
        >
          {translate(rotulo)}
        </Botao>
      ))}
      {ehDespesa && item.comprovante && <ComprovanteDoItem despesa={item} idPlano={plano.id} />}
    </View>
  );
}

function acoesDoItem(planos: PlanoRepository, { item, plano, atalho }: ItemPlanoModalProps): readonly Acao[] {
  const acoes: Acao[] = [];
  const abrirPlano = () => void abrirRota('/plano', { idPlano: plano.id });
  if (item instanceof Despesa && item.status === 'Criado' && !item.servico) {
    acoes.push({ rotulo: 'editar_despesa', aoTocar: () => abrirDespesa(planos, item, plano.id) });
    const aoTocar = () =>
      void abrirFormularioDeDespesa({ despesa: item, idPlano: plano.id, somenteTrocarPlano: true });
    acoes.push({ rotulo: 'trocar_plano', aoTocar });
  }
  if (atalho === 'plano' && plano.id !== 0) acoes.push({ rotulo: 'plano', aoTocar: abrirPlano });
  const viagem = item.servico?.viagem;
  if (atalho === 'servico' && viagem) {
    const titulo = `${translate('servico')} ${viagem.id}`;
    const url = `expense.1/#/servico/${viagem.id}`;
    acoes.push({ rotulo: 'servico', aoTocar: () => abrirRota('/webview', { url, titulo }) });
  }
  if (atalho === 'plano' && item.idOffline !== undefined) {
    acoes.push({ rotulo: 'termina_de_preenhcer_informacoes', aoTocar: abrirPlano });
  }
  return acoes;
}

const estilos = StyleSheet.create({
  acoes: { gap: 12, paddingHorizontal: 24, paddingBottom: 8 },
});
