import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import type { Andamento } from '#/features/autorizacoes/andamento/AutorizacaoBloc';
import { acompanharAutorizacao } from '#/features/autorizacoes/andamento/acompanharAutorizacao';
import type { Pedido } from '#/models/pedidos';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { abrirRota } from '#/ui/navegacao';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { AutorizarPedidoBloc } from './AutorizacoesTravelBloc';
import { textoPassageiros, valorDoPedido } from './textosDoPedido';

export const abrirPedidoNaWeb = (id: number): void =>
  void abrirRota('/webview', {
    url: `empresa/Pedido.aspx?ID=${id}&backpage=2`,
    titulo: `${translate('pedido')} #${id}`,
    usaQToken: true,
  });

/** Money moves when somebody approves: asks first, and says how much and for whom. */
export async function autorizarPedido(bloc: AutorizarPedidoBloc, pedido: Pedido): Promise<void> {
  const sim = await mostrarDialogoDescricao({
    titulo: preencherParametros(translate('confirmacao_autorizar_pedido'), [String(pedido.id)]),
    descricao: [valorDoPedido(pedido), textoPassageiros(pedido)].filter(Boolean).join('\n'),
  });
  if (sim) enviar(bloc, pedido.id);
}

const enviar = (bloc: AutorizarPedidoBloc, id: number, novaTentativa = false): void =>
  acompanharAutorizacao(bloc, id, (andamento) => (
    <AndamentoDoPedido
      id={id}
      andamento={andamento}
      novaTentativa={novaTentativa}
      aoRepetir={() => enviar(bloc, id, true)}
    />
  ));

interface AndamentoDoPedidoProps {
  readonly id: number;
  readonly andamento: Andamento<void>;
  /** Who tries again has seen that the app may be old. */
  readonly novaTentativa: boolean;
  readonly aoRepetir: () => void;
}

function AndamentoDoPedido({ id, andamento, novaTentativa, aoRepetir }: AndamentoDoPedidoProps) {
  const fechar = useFechar();
  const com = (chave: ChaveDeTraducao) => preencherParametros(translate(chave), [String(id)]);
  if (andamento.caso === 'autorizando') {
    return <ResultadoContainer tipo="Progresso" titulo={com('autorizando_pedido')} />;
  }
  if (andamento.caso === 'autorizado') {
    return <ResultadoContainer tipo="Sucesso" titulo={com('pedido_autorizado_sucesso')} />;
  }
  const semConexao = andamento.caso === 'semConexao';
  const aoSair = (acao?: () => void) => () => {
    fechar();
    acao?.();
  };
  return (
    <ResultadoContainer
      tipo="Falha"
      titulo={com('pedido_autorizado_falha_titulo')}
      subtitulo={translate(semConexao ? 'usuario_sem_internet' : 'pedido_autorizado_falha_descricao')}
      semAvisoDeAtualizacao={semConexao || novaTentativa}
      outras={[
        { rotulo: translate('sair'), aoTocar: aoSair() },
        { rotulo: translate('autorizacao_via_web'), aoTocar: aoSair(() => abrirPedidoNaWeb(id)) },
      ]}
      principal={{ rotulo: translate('tentar_novamente'), aoTocar: aoSair(aoRepetir) }}
    />
  );
}
