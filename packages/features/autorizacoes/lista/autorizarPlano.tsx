import { origemDaFalha } from '#/base/falhas';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import type { Andamento } from '#/features/autorizacoes/andamento/AutorizacaoBloc';
import { acompanharAutorizacao } from '#/features/autorizacoes/andamento/acompanharAutorizacao';
import { SemTokenDeAutorizacaoException } from '#/features/autorizacoes/dados/AutorizacoesRepository';
import { itensQueEsperam, totalDosItens } from '#/features/autorizacoes/dados/itensQueEsperam';
import { useSugerirAvaliacao } from '#/features/avaliacao/useSugerirAvaliacao';
import type { ResultadoAutorizacaoPlano } from '#/models/autorizacoes';
import type { Plano } from '#/models/planos';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { formatarValorComMoeda } from '#/ui/formatadores';
import { abrirRota } from '#/ui/navegacao';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { AutorizarPlanoBloc } from './AutorizacoesBloc';

/** Money moves when somebody approves: says how much, and for whom. */
export function confirmarAutorizacao(plano: Plano): Promise<boolean | undefined> {
  const valor = formatarValorComMoeda(totalDosItens(itensQueEsperam(plano)), plano.moeda);
  const pergunta = translate('confirmacao_seguir_autorizacao_plano');
  return mostrarDialogoDescricao({
    titulo: preencherParametros(pergunta, [String(plano.id)]),
    descricao: `${valor}\n${plano.favorecido.nome}`,
  });
}

export async function autorizarPlano(bloc: AutorizarPlanoBloc, plano: Plano): Promise<void> {
  if (!(await confirmarAutorizacao(plano))) return;
  acompanharAutorizacao(bloc, plano.id, (andamento) => (
    <AndamentoDoPlano idPlano={plano.id} andamento={andamento} />
  ));
}

interface AndamentoDoPlanoProps {
  readonly idPlano: number;
  readonly andamento: Andamento<ResultadoAutorizacaoPlano>;
}

function AndamentoDoPlano({ idPlano, andamento }: AndamentoDoPlanoProps) {
  const fechar = useFechar();
  const sugerirAvaliacao = useSugerirAvaliacao();
  switch (andamento.caso) {
    case 'autorizando':
      return <ResultadoContainer tipo="Progresso" titulo={`${translate('autorizando_plano')} #${idPlano}`} />;
    case 'autorizado':
      return (
        <ResultadoContainer
          tipo="Sucesso"
          titulo={textoDoSucesso(andamento.resultado)}
          aoFechar={() => void sugerirAvaliacao()}
        />
      );
    default: {
      const abrirNaWeb = () => {
        fechar();
        void abrirRota('/webview', {
          url: `expense.1/#/plano/${idPlano}/autorizacao`,
          titulo: `${translate('autorizacao')} - #${idPlano}`,
        });
      };
      const semConexao = andamento.caso === 'semConexao';
      return (
        <ResultadoContainer
          tipo="Falha"
          titulo={preencherParametros(translate(motivoDaFalha(andamento)), [String(idPlano)])}
          subtitulo={translate(semConexao ? 'usuario_sem_internet' : 'pedido_autorizado_falha_descricao')}
          semAvisoDeAtualizacao={semConexao}
          principal={!semConexao && { rotulo: translate('autorizacao_web'), aoTocar: abrirNaWeb }}
        />
      );
    }
  }
}

const textoDoSucesso = ({ idPlano, nomePlano, sexo, favorecidoPlano }: ResultadoAutorizacaoPlano): string =>
  `${translate('o_plano')} #${idPlano} - ${nomePlano} ${sexo} ${favorecidoPlano} ${translate('foi_autorizado_com_sucesso')}`;

function motivoDaFalha(andamento: Andamento<unknown>) {
  const origem = andamento.caso === 'falha' && origemDaFalha(andamento.erro);
  if (!(origem instanceof SemTokenDeAutorizacaoException)) return 'falha_autorizar_plano';
  return origem.esperaOutraPessoa
    ? 'falha_autorizar_plano_com_autorizador_invalido'
    : 'falha_autorizar_plano_sem_token_ou_invalido';
}
