import { useAoMudar, useBlocDaTela, useDoEscopo, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { TipoDeItemDePlanoBloc } from '#/features/despesas/tipos/TipoDeItemDePlanoBloc';
import { trocarTipoInvalido } from '#/features/despesas/tipos/trocarTipoInvalido';
import { PlanosBloc } from '#/features/planos/lista/PlanosBloc';
import type { Plano } from '#/models/planos';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { Etapa, Etapas } from '#/ui/dialogos/Etapas';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { abrirRota } from '#/ui/navegacao';
import { usePaleta } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { criarAdicionarPlanoBloc } from './AdicionarPlanoBloc';
import { InformacoesFinaisPage } from './InformacoesFinaisPage';
import { ResultadoAdicionarPlanoPage } from './ResultadoAdicionarPlanoPage';
import { TipoPlanoPage } from './TipoPlanoPage';
import { TituloPlanoPage } from './TituloPlanoPage';

export interface ParaQue {
  /** For a receipt that no plan takes: the new one must take expenses of its type. */
  readonly aPartirDeDespesa?: boolean;
  /** Runs once, as soon as the back-end has the plan: the place to link what it was created for. */
  readonly aoCriarPlano?: (plano: Plano) => void;
}

/** A new plan in four steps. */
export function AdicionarPlanoWizard({ aPartirDeDespesa, aoCriarPlano }: ParaQue) {
  const bloc = useBlocDaTela((ler) => criarAdicionarPlanoBloc(ler, aPartirDeDespesa));
  const [{ caso, etapa }, enviar] = useEstado(bloc);
  const tiposDeDespesa = useDoEscopo(TipoDeItemDePlanoBloc);
  const planos = useDoEscopo(PlanosBloc);
  const fechar = useFechar();
  const { primaria } = usePaleta();

  async function criarNaWeb() {
    planos.enviar({ caso: 'PausarSincronizacaoDosPlanosEvent' });
    await abrirRota('/webview', { url: 'expense.1/#/plano/new', titulo: translate('criar_plano') });
    planos.enviar({ caso: 'RetomarSincronizacaoDosPlanosEvent' });
    fechar();
  }
  async function trocarTipoDeDespesa(atual: TipoDeItemDePlano | undefined) {
    const tipoDeDespesa = await trocarTipoInvalido(tiposDeDespesa, {
      titulo: translate('tipo_plano_invalido_cadastrar_despesa_titulo'),
      descricao: translate('tipo_plano_invalido_cadastrar_despesa_descricao'),
      atual,
    });
    if (tipoDeDespesa) enviar({ caso: 'AtualizarTipoDeDespesaEvent', tipoDeDespesa });
  }
  useAoMudar(bloc, (state) => {
    if (state.caso === 'CriarPlanoNaWeb') void criarNaWeb();
    if (state.caso === 'TipoPlanoInvalidoParaDespesa') void trocarTipoDeDespesa(state.tipoDeDespesa);
    if (state.caso === 'FalhaValidarTipoPlano') exibirSnackBarFalha(translate('falha_inesperada'));
    if (state.caso === 'FalhaAtualizarTipoDeDespesa') {
      exibirSnackBarFalha(translate('erro_atualilzar_tipo_despesa'));
    }
    if (state.caso === 'PlanoCriado' && state.plano) aoCriarPlano?.(state.plano);
  });

  const temVolta = etapa === 'tipo' || etapa === 'informacoes' || caso === 'FalhaCriarPlano';
  return (
    <Etapas
      atual={etapa}
      etapas={{
        inicio: (
          <Etapa titulo={translate('criar_plano')}>
            <IndicadorDeCarregamento cor={primaria} />
          </Etapa>
        ),
        titulo: <TituloPlanoPage bloc={bloc} />,
        tipo: <TipoPlanoPage bloc={bloc} />,
        informacoes: <InformacoesFinaisPage bloc={bloc} />,
        resultado: <ResultadoAdicionarPlanoPage bloc={bloc} />,
      }}
      aoVoltar={temVolta ? () => enviar({ caso: 'VoltarEvent' }) : undefined}
    />
  );
}
