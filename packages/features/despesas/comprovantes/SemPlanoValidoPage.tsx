/*
 * Warns that the receipt has no plan and always offers a button to leave. The title and the main
 * button follow separate flags: podeCriarPlano picks the wording, while podeCriarAqui decides
 * whether the form for a new plan can be opened, so the two needn't agree.
 */
import { translate } from '#/core/i18n/traducoes';
import { abrirAdicionarPlano } from '#/features/planos/criacao/abrirAdicionarPlano';
import { usePodeCriarPlano } from '#/features/planos/criacao/usePodeCriarPlano';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { ImportacaoComprovanteBloc } from './ImportacaoComprovanteBloc';

/** Shown if no plan accepts the receipt. People who may create a plan can do so here, and then go on. */
export function SemPlanoValidoPage({ bloc }: { readonly bloc: ImportacaoComprovanteBloc }) {
  const { podeCriarPlano, podeCriarAqui } = usePodeCriarPlano();
  const fechar = useFechar();
  const criarPlano = () =>
    abrirAdicionarPlano({
      aPartirDeDespesa: true,
      // Opening the form sends nothing. The bloc gets its import event only from this callback.
      aoCriarPlano: () => bloc.enviar({ caso: 'ImportarComprovanteEvent' }),
    });
  return (
    <ResultadoContainer
      tipo="Alerta"
      titulo={translate(
        podeCriarPlano ? 'nao_existe_plano_valido_despesa_comprovante' : 'nenhum_plano_aberto_para_despesa',
      )}
      outras={[{ rotulo: translate('sair'), aoTocar: () => fechar() }]}
      principal={podeCriarAqui && { rotulo: translate('criar_plano'), aoTocar: criarPlano }}
    />
  );
}
