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

/** What the company owes its travellers and what they owe it, for those who deal with it. */
export function PagamentosPage() {
  useMensagens(useDoEscopo(PagamentosBloc), {
    feito: (feito) => {
      const { dia } = feito.resultado;
      return ['sucesso', mensagemDoAcerto(feito), dia ? formatarDataLonga(dia) : ''];
    },
    // Its card, which would say it, is gone.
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
