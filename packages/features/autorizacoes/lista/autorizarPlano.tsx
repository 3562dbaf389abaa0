/*
 * Takes the user through approving a plan: a confirmation first, then a view that follows the
 * progress which the bloc reports. That view picks what to show from the state and, after a
 * failure, from its cause. Repeating starts again at the confirmation, with either the same plan
 * or its newer version. The plan's id appears in the messages, so people know which one they are
 * about.
 */
import type { Andamento } from '#/base/AndamentosBloc';
import { origemDaFalha } from '#/base/falhas';
import { MudouException, mensagemDaDuvida } from '#/core/http/decidirSobre';
import { type ChaveDeTraducao, idiomaEmUso, preencherParametros, translate } from '#/core/i18n/traducoes';
import { acompanharAutorizacao } from '#/features/autorizacoes/andamento/acompanharAutorizacao';
import { OQueMudou } from '#/features/autorizacoes/andamento/OQueMudou';
import { podeEstarDesatualizado, porqueNaoFoi } from '#/features/autorizacoes/andamento/porqueNaoFoi';
import { TentarDeNovo } from '#/features/autorizacoes/andamento/TentarDeNovo';
import { SemTokenDeAutorizacaoException } from '#/features/autorizacoes/dados/AutorizacoesRepository';
import { NaoEsperaMaisException } from '#/features/autorizacoes/dados/FonteDeAutorizacoes';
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
import { linhasDoPlano } from './textoDoPlano';

/** Asks people whether they really approve, and says how much and for whom. */
export function confirmarAutorizacao(plano: Plano): Promise<boolean | undefined> {
  // The amount below covers only the items that wait for approval, not the whole plan.
  const pergunta = translate('confirmacao_seguir_autorizacao_plano');
  return mostrarDialogoDescricao({
    titulo: preencherParametros(pergunta, [String(plano.id)]),
    quantia: formatarValorComMoeda(totalDosItens(itensQueEsperam(plano)), plano.moeda),
    descricao: plano.favorecido.nome,
  });
}

export async function autorizarPlano(bloc: AutorizarPlanoBloc, plano: Plano): Promise<void> {
  // Nothing is sent unless the answer is true. A dialog that gives false or undefined ends here.
  if (!(await confirmarAutorizacao(plano))) return;
  acompanharAutorizacao(bloc, plano, (andamento) => (
    <AndamentoDoPlano
      plano={plano}
      andamento={andamento}
      aoRepetir={(atual) => void autorizarPlano(bloc, atual)}
    />
  ));
}

interface AndamentoDoPlanoProps {
  readonly plano: Plano;
  readonly andamento: Andamento<unknown, ResultadoAutorizacaoPlano>;
  /**
   * Gets the plan to approve next. It must be the newer version if the plan has changed, or the
   * same outdated data would be sent again.
   */
  readonly aoRepetir: (atual: Plano) => void;
}

function AndamentoDoPlano({ plano, andamento, aoRepetir }: AndamentoDoPlanoProps) {
  const idPlano = plano.id;
  const fechar = useFechar();
  const sugerirAvaliacao = useSugerirAvaliacao();
  switch (andamento.caso) {
    case 'emCurso':
      return <ResultadoContainer tipo="Progresso" titulo={`${translate('autorizando_plano')} #${idPlano}`} />;
    case 'feito':
      return (
        <ResultadoContainer
          tipo="Sucesso"
          titulo={textoDoSucesso(andamento.resultado)}
          aoFechar={() => void sugerirAvaliacao()}
        />
      );
    // Everything that is neither running nor done lands here, including a missing connection. The
    // checks go from specific causes to the general failure, and the first match returns.
    default: {
      // Only a failure has an error to look into. In the other cases this is false, so none of the
      // instanceof checks below match.
      const origem = andamento.caso === 'falha' && origemDaFalha(andamento.erro);
      const com = (chave: ChaveDeTraducao) => preencherParametros(translate(chave), [String(idPlano)]);
      if (origem instanceof MudouException) {
        // The exception carries the plan as it is now. Its type there is wider, hence the cast.
        const atual = origem.atual as Plano;
        // Approving from here asks for confirmation again, with the amount of the changed plan.
        return (
          <OQueMudou
            titulo={com('plano_mudou')}
            antes={linhasDoPlano(plano)}
            agora={linhasDoPlano(atual)}
            aoAutorizar={() => aoRepetir(atual)}
          />
        );
      }
      if (origem instanceof NaoEsperaMaisException) {
        return <ResultadoContainer tipo="Alerta" titulo={com('plano_nao_espera_mais')} />;
      }
      // Only the case in which somebody else must approve ends here. A missing token for another
      // reason goes on to the general failure, which has its own title for it and can offer the
      // web page.
      if (origem instanceof SemTokenDeAutorizacaoException && origem.esperaOutraPessoa) {
        const titulo = com('falha_autorizar_plano_com_autorizador_invalido');
        return <ResultadoContainer tipo="Alerta" titulo={titulo} />;
      }
      // Gives a text key if the outcome is in doubt. Then people may repeat with the plan as they
      // saw it, instead of being told that it failed for good.
      const duvida = mensagemDaDuvida(origem);
      if (duvida) {
        return (
          <TentarDeNovo
            titulo={com(duvida === 'sem_resposta' ? 'plano_sem_resposta' : 'falha_autorizar_plano')}
            motivo={duvida}
            aoRepetir={() => aoRepetir(plano)}
          />
        );
      }
      const abrirNaWeb = () => {
        // Closes this view first, so that it doesn't stay over the web page.
        fechar();
        void abrirRota('/webview', {
          url: `expense.1/#/plano/${idPlano}/autorizacao`,
          titulo: `${translate('autorizacao')} - #${idPlano}`,
        });
      };
      // Without a connection the web page couldn't load either, so its button is left out.
      const semConexao = andamento.caso === 'semConexao';
      return (
        <ResultadoContainer
          tipo="Falha"
          titulo={com(
            origem instanceof SemTokenDeAutorizacaoException
              ? 'falha_autorizar_plano_sem_token_ou_invalido'
              : 'falha_autorizar_plano',
          )}
          subtitulo={porqueNaoFoi(andamento)}
          avisoDeAtualizacao={podeEstarDesatualizado(origem)}
          principal={!semConexao && { rotulo: translate('autorizacao_web'), aoTocar: abrirNaWeb }}
        />
      );
    }
  }
}

function textoDoSucesso({ idPlano, nomePlano, sexo, favorecidoPlano }: ResultadoAutorizacaoPlano): string {
  // The back-end's word between the two names is only right in Portuguese.
  const de = idiomaEmUso() === 'pt-br' ? sexo : translate('plano_de');
  return `${translate('o_plano')} #${idPlano} - ${nomePlano} ${de} ${favorecidoPlano} ${translate('foi_autorizado_com_sucesso')}`;
}
