/*
 * Lets people search for the plan that an expense goes into. The bloc supplies the plans and
 * receives the choice as an event; the form field `plano` is read here just to mark the current
 * one. If the list is empty, a picture and a text take its place, with a button to create a plan
 * where that is possible.
 */
import { translate } from '#/core/i18n/traducoes';
import { vigencia } from '#/features/planos/cartoes/PlanoCard';
import { abrirAdicionarPlano } from '#/features/planos/criacao/abrirAdicionarPlano';
import { usePodeCriarPlano } from '#/features/planos/criacao/usePodeCriarPlano';
import type { Plano } from '#/models/planos';
import { AvatarUsuarioExpense } from '#/ui/avatares/AvatarUsuarioExpense';
import { Botao } from '#/ui/componentes/Botao';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { Etapa } from '#/ui/dialogos/Etapas';
import { ListaComPesquisa } from '#/ui/dialogos/escolherPesquisando';
import { useCampo } from '#/ui/formularios/useCampo';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';

export function EscolhaDePlanoDespesaPage({ bloc }: { readonly bloc: FormularioDespesaBloc }) {
  // Two separate answers: `podeCriarPlano` selects the text for the empty list, `podeCriarAqui`
  // decides whether the button appears.
  const { podeCriarPlano, podeCriarAqui } = usePodeCriarPlano();
  const [escolhido] = useCampo(bloc.formulario, 'plano');
  // Also handed to the creation of a plan, so a new plan is selected in the same way as one from
  // the list.
  const escolher = (plano: Plano) => bloc.enviar({ caso: 'SelecionarPlanoDoFormularioEvent', plano });
  return (
    <Etapa titulo={translate('pergunta_plano_para_adicao_despesa')}>
      <ListaComPesquisa
        dica={translate('pesquisa_planos')}
        lugares={bloc.planos}
        chave={({ id }) => id}
        textoDe={({ titulo }) => titulo}
        detalheDe={vigencia}
        figura={({ favorecido }) => <AvatarUsuarioExpense usuario={favorecido} raio={20} />}
        atual={escolhido?.id}
        vazio={
          <ConteudoComImagem
            imagem="ausencia_de_plano_elegivel"
            titulo={translate(
              podeCriarPlano ? 'ausencia_planos_validos_despesa_offline' : 'nenhum_plano_aberto_para_despesa',
            )}
            rodape={
              podeCriarAqui && (
                <Botao mode="outlined" onPress={() => abrirAdicionarPlano({ aoCriarPlano: escolher })}>
                  {translate('criar_plano')}
                </Botao>
              )
            }
          />
        }
        aoEscolher={escolher}
      />
    </Etapa>
  );
}
