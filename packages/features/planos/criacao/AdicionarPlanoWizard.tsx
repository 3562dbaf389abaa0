/*
 * Shows the sheet in which people enter a new plan, and carries out what its bloc can't do itself:
 * open the web page, ask for another type of expense and show failures. The bloc holds the current
 * step and the form. The pages send it events, and each new state picks the step to draw or starts
 * one of those side effects, whose outcome returns to the bloc as another event.
 */
import { useAoMudar, useBlocDaTela, useDoEscopo, useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { TipoDeItemDePlanoBloc } from '#/features/despesas/tipos/TipoDeItemDePlanoBloc';
import { trocarTipoInvalido } from '#/features/despesas/tipos/trocarTipoInvalido';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { Etapa, Etapas } from '#/ui/dialogos/Etapas';
import { EtapaDeTexto } from '#/ui/formularios/EtapaDeTexto';
import { usePerguntarAoFechar } from '#/ui/formularios/usePerguntarAoSair';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { abrirRota } from '#/ui/navegacao';
import { usePaleta } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { criarAdicionarPlanoBloc, type ParaQue } from './AdicionarPlanoBloc';
import { InformacoesFinaisPage } from './InformacoesFinaisPage';
import { ResultadoAdicionarPlanoPage } from './ResultadoAdicionarPlanoPage';
import { TipoPlanoPage } from './TipoPlanoPage';

/** The form for a new plan, in four steps. */
export function AdicionarPlanoWizard(paraQue: ParaQue) {
  // The bloc starts to check the company in its constructor, so no event has to be sent here to
  // leave the step 'inicio'.
  const bloc = useBlocDaTela((ler) => criarAdicionarPlanoBloc(ler, paraQue));
  const [{ caso, etapa }, enviar] = useEstado(bloc);
  const tiposDeDespesa = useDoEscopo(TipoDeItemDePlanoBloc);
  const planos = useDoEscopo(PlanoRepository);
  const fechar = useFechar();
  const { primaria } = usePaleta();
  usePerguntarAoFechar(bloc.formulario, useEmCurso(bloc, ['CriarPlanoEvent']));

  async function criarNaWeb() {
    planos.pausarSincronizacaoDosPlanos();
    await abrirRota('/webview', { url: 'expense.1/#/plano/new', titulo: translate('criar_plano') });
    planos.retomarSincronizacaoDosPlanos();
    // The bloc compares the user's newest plan with the one from before the page was opened, so
    // this must follow the visit to the page. A higher id counts as a plan created there.
    enviar({ caso: 'PaginaWebFechadaEvent' });
    fechar();
  }
  async function trocarTipoDeDespesa(atual: TipoDeItemDePlano | undefined) {
    const tipoDeDespesa = await trocarTipoInvalido(tiposDeDespesa, {
      titulo: translate('tipo_plano_invalido_cadastrar_despesa_titulo'),
      descricao: translate('tipo_plano_invalido_cadastrar_despesa_descricao'),
      atual,
    });
    // The bloc saves the type, then selects the same type of plan again. If that doesn't accept
    // the new type either, this question returns. Without a choice nothing is sent, and the step
    // stays as it is.
    if (tipoDeDespesa) enviar({ caso: 'AtualizarTipoDeDespesaEvent', tipoDeDespesa });
  }
  useAoMudar(bloc, (state) => {
    if (state.caso === 'CriarPlanoNaWeb') void criarNaWeb();
    if (state.caso === 'TipoPlanoInvalidoParaDespesa') void trocarTipoDeDespesa(state.tipoDeDespesa);
    if (state.caso === 'FalhaValidarTipoPlano') exibirSnackBarFalha(translate('falha_inesperada'));
    if (state.caso === 'FalhaAtualizarTipoDeDespesa') {
      exibirSnackBarFalha(translate('erro_atualilzar_tipo_despesa'));
    }
  });

  // A failed creation stays in the step 'resultado', so the step alone doesn't tell whether people
  // may go back to correct the data.
  const falhou = caso === 'FalhaCriarPlano' || caso === 'CriarPlanoSemConexao';
  // There is no way back from 'titulo', because the step before it shows only the loading
  // indicator.
  const temVolta = etapa === 'tipo' || etapa === 'informacoes' || falhou;
  return (
    <Etapas
      atual={etapa}
      etapas={{
        inicio: (
          <Etapa titulo={translate('criar_plano')}>
            <IndicadorDeCarregamento cor={primaria} />
          </Etapa>
        ),
        titulo: (
          <EtapaDeTexto
            titulo={translate('pergunta_titulo_plano')}
            formulario={bloc.formulario}
            nome="titulo"
            dica={translate('pedido_digite_titulo_plano')}
            aoAvancar={() => enviar({ caso: 'AvancarEvent' })}
          />
        ),
        tipo: <TipoPlanoPage bloc={bloc} />,
        informacoes: <InformacoesFinaisPage bloc={bloc} />,
        resultado: <ResultadoAdicionarPlanoPage bloc={bloc} />,
      }}
      aoVoltar={temVolta ? () => enviar({ caso: 'VoltarEvent' }) : undefined}
    />
  );
}
