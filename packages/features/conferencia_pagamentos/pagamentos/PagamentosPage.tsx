import { criarFiltro } from '#/base/contemTexto';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { nomeDoAcerto } from '#/features/conferencia_pagamentos/detalhes/nomeDoAcerto';
import type { PlanoPendenteParaPagamento } from '#/models/pagamentos';
import { formatarData, formatarDataLonga, formatarNumero } from '#/ui/formatadores';
import { PaginaDaLista } from '#/ui/listas/PaginaDaLista';
import { useMensagens } from '#/ui/mensagens/mensagens';
import { mensagemDoAcerto, PagamentosBloc } from './PagamentosBloc';
import { PagamentosDoPlanoColumn } from './PagamentosDoPlanoColumn';
import { PlanosPendentesParaPagamentoBloc } from './PlanosPendentesParaPagamentoBloc';

const comTexto = criarFiltro(({ id, favorecido, pendentes }: PlanoPendenteParaPagamento) =>
  [
    id,
    favorecido.nome,
    ...pendentes.flatMap((acerto) => [
      nomeDoAcerto(acerto),
      formatarNumero(acerto.valor),
      acerto.status,
      acerto.referencia ?? '',
      acerto.dataPagamento ? formatarData(acerto.dataPagamento) : '',
    ]),
  ].join(' '),
);
const desenhar = (plano: PlanoPendenteParaPagamento) => <PagamentosDoPlanoColumn plano={plano} />;

/** The unsettled payments and repayments between the company and its travellers, for the people who settle them. */
export function PagamentosPage() {
  useMensagens(useDoEscopo(PagamentosBloc), {
    feito: (feito) => {
      const { dia } = feito.resultado;
      return ['sucesso', mensagemDoAcerto(feito), dia ? formatarDataLonga(dia) : ''];
    },
    // The card has disappeared, so the message must say it.
    falha: (falha) =>
      mensagemDoAcerto(falha) === 'acerto_ja_resolvido' ? ['aviso', 'acerto_ja_resolvido'] : undefined,
  });
  return (
    <PaginaDaLista
      bloc={useDoEscopo(PlanosPendentesParaPagamentoBloc)}
      titulo={translate('pagamentos')}
      comTexto={comTexto}
      desenhar={desenhar}
      vazia={{ imagem: 'pagamentos_vazio', texto: 'pagamentos_empty' }}
      falha="pagamentos_falha"
    />
  );
}
