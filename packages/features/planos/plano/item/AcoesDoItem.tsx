import { StyleSheet, View } from 'react-native';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { abrirComprovante } from '#/features/planos/plano/portas/abrirComprovante';
import { abrirDespesa } from '#/features/planos/plano/portas/abrirDespesa';
import { SolicitarAutorizacaoOuPrestacaoDeContasButton } from '#/features/planos/plano/portas/SolicitarAutorizacaoOuPrestacaoDeContasButton';
import { Despesa } from '#/models/despesas';
import { Botao } from '#/ui/componentes/Botao';
import { abrirRota } from '#/ui/navegacao';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { ItemPlanoModalProps } from './ItemPlanoModal';

interface Acao {
  readonly rotulo: ChaveDeTraducao;
  readonly aoTocar: () => void;
  /** False for what people come back from, to the sheet. */
  readonly fecha?: false;
}

/** What can be done about an item of a plan: the plan's next step first. */
export function AcoesDoItem(props: ItemPlanoModalProps) {
  const { item, plano, enviar } = props;
  const fechar = useFechar();
  const temViagem = item.servico?.viagem !== undefined;
  const ehDespesa = item instanceof Despesa;
  return (
    <View style={estilos.acoes}>
      {(temViagem || !ehDespesa || !item.ehDespesaOffline) && (
        <SolicitarAutorizacaoOuPrestacaoDeContasButton
          plano={plano}
          enviar={enviar}
          prestacaoDeContas={ehDespesa}
          autorizacao={!ehDespesa || temViagem}
          aoAbrir={fechar}
        />
      )}
      {acoesDoItem(props).map(({ rotulo, aoTocar, fecha = true }) => (
        <Botao
          key={rotulo}
          mode="outlined"
          onPress={() => {
            if (fecha) fechar();
            aoTocar();
          }}
        >
          {translate(rotulo)}
        </Botao>
      ))}
    </View>
  );
}

function acoesDoItem({ item, plano, atalho, enviar }: ItemPlanoModalProps): readonly Acao[] {
  const acoes: Acao[] = [];
  const abrirPlano = () => void abrirRota('/plano', { idPlano: plano.id });
  if (item instanceof Despesa && item.status === 'Criado' && !item.servico) {
    acoes.push({ rotulo: 'editar_despesa', aoTocar: () => abrirDespesa(item, plano.id, enviar) });
  }
  if (atalho === 'plano' && plano.id !== 0) acoes.push({ rotulo: 'plano', aoTocar: abrirPlano });
  const viagem = item.servico?.viagem;
  if (atalho === 'servico' && viagem) {
    const titulo = `${translate('servico')} ${viagem.id}`;
    const url = `expense.1/#/servico/${viagem.id}`;
    acoes.push({ rotulo: 'servico', aoTocar: () => abrirRota('/webview', { url, titulo }) });
  }
  const comprovante = item instanceof Despesa ? item.comprovante : undefined;
  if (comprovante) {
    acoes.push({ rotulo: 'comprovante', aoTocar: () => abrirComprovante(comprovante), fecha: false });
  }
  if (atalho === 'plano' && item.idOffline !== undefined) {
    acoes.push({ rotulo: 'termina_de_preenhcer_informacoes', aoTocar: abrirPlano });
  }
  return acoes;
}

const estilos = StyleSheet.create({
  acoes: { gap: 12, paddingHorizontal: 24, paddingBottom: 8 },
});
