/*
 * Lists the plans that have open entries, makes them searchable, and tells people how the actions
 * on the cards ended. Outcomes come from one `PagamentosBloc` by two routes: `useMensagens` words
 * the ordinary ones for this page, while `avisarSeFalhar` listens to the bloc itself and keeps
 * listening after the page is left, until nothing is in progress. A change to one route must be
 * checked against the other, or an outcome is told twice or not at all.
 */
import { useEffect } from 'react';
import { criarFiltro } from '#/base/contemTexto';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { nomeDoAcerto } from '#/features/conferencia_pagamentos/detalhes/nomeDoAcerto';
import type { PlanoPendenteParaPagamento } from '#/models/pagamentos';
import { formatarData, formatarDataLonga, formatarNumero } from '#/ui/formatadores';
import { PaginaDaLista } from '#/ui/listas/PaginaDaLista';
import { exibirSnackBarAviso, exibirSnackBarFalha, useMensagens } from '#/ui/mensagens/mensagens';
import { estaNaFrente } from '#/ui/navegacao';
import { mensagemDoAcerto, PagamentosBloc, textoDoAcerto } from './PagamentosBloc';
import { PagamentosDoPlanoColumn } from './PagamentosDoPlanoColumn';
import { PlanosPendentesParaPagamentoBloc } from './PlanosPendentesParaPagamentoBloc';

/**
 * One text per plan, holding the words of all its entries. A missing reference or date adds an
 * empty string, so that a search for "undefined" doesn't find it.
 */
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

/**
 * Says what didn't work if no card does: the payment is settled, or people see another screen. The returned function is
 * for when they leave; what is under way then is still told.
 */
function avisarSeFalhar(pagamentos: PagamentosBloc): () => void {
  const emCurso = () => [...pagamentos.state.andamentos.values()].some(({ caso }) => caso === 'emCurso');
  let saiu = false;
  const parar = pagamentos.ouvir((andamento) => {
    // With two actions under way on leaving, the end of the first keeps the listener because the
    // second still runs; the end of the second removes it, and is itself still told below.
    if (saiu && !emCurso()) parar();
    if (andamento.caso === 'inicial' || andamento.caso === 'emCurso') return;
    const { idPlano, acerto } = andamento.caso === 'feito' ? andamento.resultado : andamento.evento;
    const mensagem = mensagemDoAcerto(andamento);
    const resolvido = mensagem === 'sucesso_sem_comprovante' || mensagem === 'acerto_ja_resolvido';
    // An ordinary success is left to the page, and a failure is dropped while `/pagamentos` is in
    // front. The two resolved messages pass on whichever screen is shown.
    if (!resolvido && (andamento.caso === 'feito' || estaNaFrente('/pagamentos'))) return;
    const exibir = resolvido ? exibirSnackBarAviso : exibirSnackBarFalha;
    const texto = textoDoAcerto(mensagem, andamento);
    exibir(`${nomeDoAcerto(acerto)}, ${translate('plano')} #${idPlano}: ${texto}`);
  });
  return () => {
    saiu = true;
    if (!emCurso()) parar();
  };
}

/** The unsettled payments and repayments between the company and its travellers, for the people who settle them. */
export function PagamentosPage() {
  const pagamentos = useDoEscopo(PagamentosBloc);
  useEffect(() => avisarSeFalhar(pagamentos), [pagamentos]);
  useMensagens(pagamentos, {
    feito: (feito) => {
      const { dia, semComprovante } = feito.resultado;
      if (semComprovante) return undefined;
      return ['sucesso', mensagemDoAcerto(feito), dia ? formatarDataLonga(dia) : ''];
    },
    semConexao: ['aviso', 'usuario_sem_internet'],
    // Its card says it. The success of another payment mustn't stand below.
    falha: null,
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
