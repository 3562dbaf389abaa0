/*
 * Connects the steps of the expense form to one bloc, whose state decides which step is shown. The
 * steps send events, and the screen reacts to some of the resulting states with a dialog, a
 * message or a call to its caller. If the default type for receipts doesn't fit the plan, the
 * answer from the dialog goes back to the bloc, which then selects the plan again.
 */
import { useAoAbrir, useAoMudar, useBlocDaTela, useDoEscopo, useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { TipoDeItemDePlanoBloc } from '#/features/despesas/tipos/TipoDeItemDePlanoBloc';
import { trocarTipoInvalido } from '#/features/despesas/tipos/trocarTipoInvalido';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { Etapas } from '#/ui/dialogos/Etapas';
import { EtapaDeTexto } from '#/ui/formularios/EtapaDeTexto';
import { usePerguntarAoFechar } from '#/ui/formularios/usePerguntarAoSair';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { EscolhaDePlanoDespesaPage } from './EscolhaDePlanoDespesaPage';
import { criarFormularioDespesaBloc, etapaAnterior, type ParaQualDespesa } from './FormularioDespesaBloc';
import { FormularioDespesaPage } from './FormularioDespesaPage';
import { InicioDaDespesaPage } from './InicioDaDespesaPage';
import { SalvarDespesaFeedback } from './SalvarDespesaFeedback';
import { useMensagensDoComprovante } from './useMensagensDoComprovante';
import { ValorDespesaInput } from './ValorDespesaInput';

/**
 * Callers pass the expense, plan or receipt directly as props. The screen takes out aoConcluir and
 * gives the rest to the bloc.
 */
export interface FormularioDespesaScreenProps extends ParaQualDespesa {
  /**
   * Called once when the expense is stored or its changes are saved. Use it to delete a receipt from
   * which the expense was made.
   */
  readonly aoConcluir?: (() => void) | undefined;
}

/** The form of an expense, in five steps. */
export function FormularioDespesaScreen({ aoConcluir, ...para }: FormularioDespesaScreenProps) {
  const bloc = useBlocDaTela((ler) => criarFormularioDespesaBloc(ler, para));
  const [state, enviar] = useEstado(bloc);
  const salvando = useEmCurso(bloc, ['ConfirmarDespesaEvent']);
  const tipos = useDoEscopo(TipoDeItemDePlanoBloc);
  const opcoes = useDoEscopo(OpcoesMostrarDialogoNovamenteRepository);
  usePerguntarAoFechar(bloc.formulario, salvando);

  // Without a default type, the bloc then skips the check when a plan is chosen. With one, it
  // checks regardless of this option.
  const naoOferecerTipoPadrao = () =>
    void opcoes.atualizarOpcoesMostrarDialogo({ deveOferecerTipoPadraoDeComprovante: false });
  // If people close the dialog while an unsuitable type is set, no event is sent and the form
  // stays at its step.
  async function trocarTipoPadrao(atual: TipoDeItemDePlano | undefined) {
    const tipo = await trocarTipoInvalido(tipos, {
      titulo: translate('plano_invalido_cadastrar_despesa_titulo'),
      descricao: translate('plano_invalido_cadastrar_despesa_descricao'),
      atual,
      aoAdiar: atual ? undefined : naoOferecerTipoPadrao,
    });
    // Read after the dialog, so that it is the plan the form has now.
    const { plano } = bloc.formulario.valores;
    // This doesn't ask again: the form already has this plan, and the bloc checks the type only
    // when the plan's id changes.
    if (tipo) enviar({ caso: 'DefinirTipoPadraoDeComprovanteEvent', tipo });
    // Only photographed receipts need a type, so people can go on without one.
    else if (!atual && plano) enviar({ caso: 'SelecionarPlanoDoFormularioEvent', plano });
  }
  useAoMudar(bloc, ({ caso, tipoPadrao }) => {
    if (caso === 'FormularioDespesaTipoPadraoForaDoPlano') void trocarTipoPadrao(tipoPadrao);
    if (caso === 'FormularioDespesaFalhaAoDefinirTipoPadrao')
      exibirSnackBarFalha(translate('erro_atualilzar_tipo_despesa'));
    // A failed save doesn't get here, so the receipt from which the expense is made isn't deleted
    // too early.
    if (caso === 'DespesaSalva') aoConcluir?.();
  });
  useMensagensDoComprovante(bloc);
  // A new expense has nothing to load: its bloc already starts at the choice of the plan.
  useAoAbrir(() => {
    if (para.despesa) enviar({ caso: 'CarregarDespesaDoFormularioEvent' });
  });

  // Going back is offered only if nothing is being saved and there is an earlier step. A new
  // expense at its first step, plano, has none; after a failed save, resultado leads back to the
  // step before it.
  return (
    <Etapas
      atual={state.etapa}
      etapas={{
        inicio: <InicioDaDespesaPage bloc={bloc} />,
        plano: <EscolhaDePlanoDespesaPage bloc={bloc} />,
        descricao: (
          <EtapaDeTexto
            titulo={translate('pergunta_descricao_despesa')}
            formulario={bloc.formulario}
            nome="nome"
            dica={translate('pedido_descricao_despesa')}
            aoAvancar={() => enviar({ caso: 'AvancarEvent' })}
          />
        ),
        valor: <ValorDespesaInput bloc={bloc} />,
        dados: <FormularioDespesaPage bloc={bloc} />,
        resultado: <SalvarDespesaFeedback bloc={bloc} />,
      }}
      aoVoltar={!salvando && etapaAnterior(state) ? () => enviar({ caso: 'VoltarEvent' }) : undefined}
    />
  );
}
