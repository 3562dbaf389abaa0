/*
 * Reports how the saving of an expense goes, out of two sources: the bloc's state tells the
 * result, and a running ConfirmarDespesaEvent tells that it isn't there yet. Success is checked
 * first, then progress, and what remains is drawn as a failure or, without an answer, as a
 * warning. The buttons of that last view close the form, go back or confirm again.
 */
import { useEmCurso, useEstado } from '#/base/react';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';

const TEXTOS = {
  nova: {
    salvando: 'adicionando_despesa',
    salva: 'despesa_adicionada_com_sucesso',
    falha: 'falha_adicionar_despesa',
  },
  alterada: {
    salvando: 'salvando_informacoes',
    salva: 'salvar_alteracoes_sucesso',
    falha: 'falha_ao_salva_alteracoes',
  },
} as const;

export function SalvarDespesaFeedback({ bloc }: { readonly bloc: FormularioDespesaBloc }) {
  const [{ caso, despesa, motivo, mensagem, esperaConexao }, enviar] = useEstado(bloc);
  // Don't ask the state: it may speak of a receipt that is being saved at the same time.
  const salvando = useEmCurso(bloc, ['ConfirmarDespesaEvent']);
  const fechar = useFechar();
  const textos = TEXTOS[despesa ? 'alterada' : 'nova'];
  const { nome } = bloc.formulario.valores;
  const escrever = (texto: ChaveDeTraducao) => preencherParametros(translate(texto), [nome.trim()]);
  // Comes before the check of salvando, so that a saved expense shows as such even if its event is
  // still being handled.
  if (caso === 'DespesaSalva') {
    return (
      <ResultadoContainer
        tipo="Sucesso"
        titulo={escrever(textos.salva)}
        subtitulo={esperaConexao ? translate('despesa_enviada_com_conexao') : undefined}
      />
    );
  }
  if (salvando) {
    return <ResultadoContainer tipo="Progresso" titulo={escrever(textos.salvando)} />;
  }
  const semConexao = caso === 'SalvarDespesaSemConexao';
  const chave = semConexao ? 'usuario_sem_internet' : motivo;
  // A key is translated, while mensagem is shown as it is, and may be missing. Offline, the key is
  // 'usuario_sem_internet' whatever motivo says.
  const porque = chave ? translate(chave) : mensagem;
  // Without an answer, nobody knows whether it has failed.
  const falha =
    motivo === 'sem_resposta'
      ? ({ tipo: 'Alerta', titulo: nome.trim() } as const)
      : ({ tipo: 'Falha', titulo: escrever(textos.falha) } as const);
  return (
    <ResultadoContainer
      {...falha}
      subtitulo={porque}
      outras={[
        { rotulo: translate('sair'), aoTocar: () => fechar() },
        { rotulo: translate('voltar'), aoTocar: () => enviar({ caso: 'VoltarEvent' }) },
      ]}
      principal={{
        rotulo: translate('tentar_novamente'),
        // This is the event that salvando watches, so trying again brings the progress back.
        aoTocar: () => enviar({ caso: 'ConfirmarDespesaEvent' }),
      }}
    />
  );
}
