import { useEffect } from 'react';
import { criarFiltro } from '#/base/contemTexto';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { nomeDoAcerto } from '#/features/conferencia_pagamentos/detalhes/nomeDoAcerto';
import type { PlanoPendenteParaPagamento } from '#/models/pagamentos';
import { formatarData, formatarDataLonga, formatarNumero } from '#/ui/formatadores';
import { PaginaDaLista } from '#/ui/listas/PaginaDaLista';
import { exibirSnackBarFalha, useMensagens } from '#/ui/mensagens/mensagens';
import { estaNaFrente } from '#/ui/navegacao';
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

/** For people who leave during a payment: what didn't work must not wait until they come back. */
function avisarSeFalhar(pagamentos: PagamentosBloc): void {
  const emCurso = () => [...pagamentos.state.andamentos.values()].some(({ caso }) => caso === 'emCurso');
  if (!emCurso()) return;
  const parar = pagamentos.ouvir((andamento) => {
    if (!emCurso()) parar();
    if (andamento.caso === 'inicial' || andamento.caso === 'emCurso' || estaNaFrente('/pagamentos')) return;
    if (andamento.caso === 'feito' && !andamento.resultado.semComprovante) return;
    exibirSnackBarFalha(`${translate('pagamentos')}: ${translate(mensagemDoAcerto(andamento))}`);
  });
}

/** The unsettled payments and repayments between the company and its travellers, for the people who settle them. */
export function PagamentosPage() {
  const pagamentos = useDoEscopo(PagamentosBloc);
  useEffect(() => () => avisarSeFalhar(pagamentos), [pagamentos]);
  useMensagens(
    pagamentos,
    {
      feito: (feito) => {
        const { dia, semComprovante } = feito.resultado;
        const tipo = semComprovante ? 'aviso' : 'sucesso';
        return [tipo, mensagemDoAcerto(feito), dia ? formatarDataLonga(dia) : ''];
      },
      semConexao: ['aviso', 'usuario_sem_internet'],
      // Its card says it. The success of another payment mustn't stand below.
      falha: null,
    },
    {
      // The card has disappeared, so the message must say it.
      falha: (falha) =>
        mensagemDoAcerto(falha) === 'acerto_ja_resolvido' ? ['aviso', 'acerto_ja_resolvido'] : undefined,
    },
  );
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
