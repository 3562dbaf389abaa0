/*
 * Takes an approval from the question to its outcome. autorizarPedido asks first, and only a yes
 * reaches enviar, which hands the bloc, the order and a function that draws the dialog to
 * acompanharAutorizacao. The dialog picks one view for the current progress: running, done,
 * changed, no longer waiting, in doubt or failed. Two paths lead back: a repeat sends the same
 * order at once, while a changed order goes through the question again.
 */
import type { Andamento } from '#/base/AndamentosBloc';
import { origemDaFalha } from '#/base/falhas';
import { MudouException, mensagemDaDuvida } from '#/core/http/decidirSobre';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import { acompanharAutorizacao } from '#/features/autorizacoes/andamento/acompanharAutorizacao';
import { OQueMudou } from '#/features/autorizacoes/andamento/OQueMudou';
import { podeEstarDesatualizado, porqueNaoFoi } from '#/features/autorizacoes/andamento/porqueNaoFoi';
import { TentarDeNovo } from '#/features/autorizacoes/andamento/TentarDeNovo';
import { IlegivelException, NaoEsperaMaisException } from '#/features/autorizacoes/dados/FonteDeAutorizacoes';
import type { Pedido } from '#/models/pedidos';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { abrirRota } from '#/ui/navegacao';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { AutorizarPedidoBloc } from './AutorizacoesTravelBloc';
import { linhasDoPedido, textoPassageiros, valorDoPedido } from './textosDoPedido';

/**
 * The id goes into both the address and the title. The result of abrirRota is discarded, so
 * callers can't wait for the page.
 */
export const abrirPedidoNaWeb = (id: number): void =>
  void abrirRota('/webview', {
    url: `empresa/Pedido.aspx?ID=${id}&backpage=2`,
    titulo: `${translate('pedido')} #${id}`,
    usaQToken: true,
  });

/** Asks people whether they really approve, says how much and for whom, and sends the approval. */
export async function autorizarPedido(bloc: AutorizarPedidoBloc, pedido: Pedido): Promise<void> {
  // An order without a booking has an empty price; `|| undefined` then passes no amount at all
  // instead of an empty text.
  const sim = await mostrarDialogoDescricao({
    titulo: preencherParametros(translate('confirmacao_autorizar_pedido'), [String(pedido.id)]),
    quantia: valorDoPedido(pedido) || undefined,
    descricao: textoPassageiros(pedido),
  });
  if (sim) enviar(bloc, pedido);
}

/**
 * aoRepetir passes true together with the very same order. aoPerguntar starts over at
 * autorizarPedido with the current order, so a send after a new confirmation counts as a first
 * attempt again.
 */
const enviar = (bloc: AutorizarPedidoBloc, pedido: Pedido, novaTentativa = false): void =>
  acompanharAutorizacao(bloc, pedido, (andamento) => (
    <AutorizandoPedidoDialog
      pedido={pedido}
      andamento={andamento}
      novaTentativa={novaTentativa}
      aoRepetir={() => enviar(bloc, pedido, true)}
      aoPerguntar={(atual) => void autorizarPedido(bloc, atual)}
    />
  ));

interface AndamentoDoPedidoProps {
  readonly pedido: Pedido;
  readonly andamento: Andamento<unknown, void>;
  /** Whether people have tried before. Then they know already that the app may be out of date. */
  readonly novaTentativa: boolean;
  /**
   * Sends the same order again without a new confirmation.
   */
  readonly aoRepetir: () => void;
  /** Asks people again, because the order has changed. */
  readonly aoPerguntar: (atual: Pedido) => void;
}

function AutorizandoPedidoDialog({
  pedido,
  andamento,
  novaTentativa,
  aoRepetir,
  aoPerguntar,
}: AndamentoDoPedidoProps) {
  const { id } = pedido;
  const fechar = useFechar();
  const com = (chave: ChaveDeTraducao) => preencherParametros(translate(chave), [String(id)]);
  if (andamento.caso === 'emCurso') {
    return <ResultadoContainer tipo="Progresso" titulo={com('autorizando_pedido')} />;
  }
  if (andamento.caso === 'feito') {
    return <ResultadoContainer tipo="Sucesso" titulo={com('pedido_autorizado_sucesso')} />;
  }
  // False, not an error, if the case isn't 'falha'; neither instanceof branch is then taken. The
  // special causes are checked first, because the view at the end takes whatever is left.
  const origem = andamento.caso === 'falha' && origemDaFalha(andamento.erro);
  if (origem instanceof MudouException) {
    // Both versions go through linhasDoPedido, so they can be compared line by line. Approving
    // from this view hands on atual, not pedido: people must confirm the values they have just
    // read, not the outdated ones.
    const atual = origem.atual as Pedido;
    return (
      <OQueMudou
        titulo={com('pedido_mudou')}
        antes={linhasDoPedido(pedido)}
        agora={linhasDoPedido(atual)}
        aoAutorizar={() => aoPerguntar(atual)}
      />
    );
  }
  if (origem instanceof NaoEsperaMaisException) {
    return <ResultadoContainer tipo="Alerta" titulo={com('pedido_nao_espera_mais')} />;
  }
  // The doubt serves twice, as the reason shown and to choose the title: 'sem_resposta' has a
  // title of its own, and other doubts share that of a plain failure.
  const duvida = mensagemDaDuvida(origem);
  if (duvida) {
    return (
      <TentarDeNovo
        titulo={com(duvida === 'sem_resposta' ? 'pedido_sem_resposta' : 'pedido_autorizado_falha_titulo')}
        motivo={duvida}
        aoRepetir={aoRepetir}
      />
    );
  }
  // Without an action it only closes the dialog, as the exit button needs. With aoRepetir, closing
  // comes first because the new send brings its own dialog.
  const aoSair = (acao?: () => void) => () => {
    fechar();
    acao?.();
  };
  // The hint about an outdated app is shown on a first attempt only. After an IlegivelException,
  // principal is false, which leaves people with exit and the web page but no retry.
  return (
    <ResultadoContainer
      tipo="Falha"
      titulo={com('pedido_autorizado_falha_titulo')}
      subtitulo={porqueNaoFoi(andamento)}
      avisoDeAtualizacao={podeEstarDesatualizado(origem) && !novaTentativa}
      outras={[
        { rotulo: translate('sair'), aoTocar: aoSair() },
        { rotulo: translate('autorizacao_via_web'), aoTocar: aoSair(() => abrirPedidoNaWeb(id)) },
      ]}
      principal={
        !(origem instanceof IlegivelException) && {
          rotulo: translate('tentar_novamente'),
          aoTocar: aoSair(aoRepetir),
        }
      }
    />
  );
}
