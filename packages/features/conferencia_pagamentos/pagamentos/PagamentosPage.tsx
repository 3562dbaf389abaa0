import { StyleSheet, View } from 'react-native';
import { criarFiltro } from '#/base/contemTexto';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { PlanoPendenteParaPagamento } from '#/models/pagamentos';
import { formatarData, formatarDataLonga, formatarNumero } from '#/ui/formatadores';
import { BarraDaLista } from '#/ui/listas/BarraDaLista';
import { ItensDaLista } from '#/ui/listas/ItensDaLista';
import { usePesquisaNaLista } from '#/ui/listas/usePesquisaNaLista';
import { useMensagens } from '#/ui/mensagens/mensagens';
import { usePaleta } from '#/ui/paleta';
import { PagamentosBloc } from './PagamentosBloc';
import { PagamentosDoPlano } from './PagamentosDoPlano';
import { PlanosPendentesParaPagamentoBloc } from './PlanosPendentesParaPagamentoBloc';

const comTexto = criarFiltro(({ id, favorecido, pendentes }: PlanoPendenteParaPagamento) =>
  [
    id,
    favorecido.nome,
    ...pendentes.flatMap(({ valor, status, referencia = '', dataPagamento }) => [
      formatarNumero(valor),
      status,
      referencia,
      dataPagamento ? formatarData(dataPagamento) : '',
    ]),
  ].join(' '),
);
const desenhar = (plano: PlanoPendenteParaPagamento) => <PagamentosDoPlano plano={plano} />;

/** What the company owes its travellers and what they owe it, for those who deal with it. */
export function PagamentosPage() {
  const bloc = useDoEscopo(PlanosPendentesParaPagamentoBloc);
  const { filtro, ...pesquisa } = usePesquisaNaLista();
  const { fundo } = usePaleta();
  useMensagens(useDoEscopo(PagamentosBloc), {
    AcertoFeito: ({ mensagem, dia }) => mensagem && ['sucesso', mensagem, dia ? formatarDataLonga(dia) : ''],
    // Its card, which would say it, is gone.
    FalhaNoAcerto: ({ mensagem }) => (mensagem === 'acerto_ja_resolvido' ? ['aviso', mensagem] : undefined),
  });
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDaLista
        bloc={bloc}
        titulo={translate('pagamentos')}
        texto={pesquisa.texto}
        mudar={pesquisa.mudar}
      />
      <ItensDaLista
        bloc={bloc}
        filtrar={(planos) => comTexto(planos, filtro)}
        desenhar={desenhar}
        vazia={{ imagem: 'pagamentos_vazio', texto: 'pagamentos_empty' }}
        falha="pagamentos_falha"
      />
    </View>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });
