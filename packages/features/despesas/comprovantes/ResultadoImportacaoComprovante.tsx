/*
 * Turns the state of an import into a progress, success or failure view. A failure offers to leave
 * or to send the import event again, which starts another attempt with the same bloc.
 */
import { useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { ImportacaoComprovanteBloc } from './ImportacaoComprovanteBloc';

export function ResultadoImportacaoComprovante({ bloc }: { readonly bloc: ImportacaoComprovanteBloc }) {
  const [{ caso, parte, motivo }, enviar] = useEstado(bloc);
  const fechar = useFechar();
  // A receipt stored for later counts as a success too, with a text of its own.
  if (caso === 'ComprovanteImportado' || caso === 'ComprovanteGuardadoOffline') {
    const texto =
      caso === 'ComprovanteImportado' ? 'despesa_adicionar_sucesso' : 'despesa_salvar_comprovante_sucesso';
    return <ResultadoContainer tipo="Sucesso" titulo={translate(texto)} />;
  }
  // Whatever is neither success nor failure shows as progress, including the initial state. A part
  // of 0.256 reads "25,6%"; at exactly 1 the text changes to processing.
  if (caso !== 'FalhaAoImportarComprovante') {
    // When the whole picture is uploaded, the back-end reads it.
    return parte < 1 ? (
      <ResultadoContainer
        tipo="Progresso"
        titulo={translate('despesa_comprovante_sendo_enviada')}
        subtitulo={`${(parte * 100).toFixed(1).replace('.', ',')}%`}
      />
    ) : (
      <ResultadoContainer
        tipo="Progresso"
        titulo={translate('despesa_comprovante_processamento_em_andamento')}
      />
    );
  }
  return (
    <ResultadoContainer
      tipo="Falha"
      titulo={translate('falha_adicionar_despesa')}
      subtitulo={motivo}
      outras={[{ rotulo: translate('sair'), aoTocar: () => fechar() }]}
      principal={{
        rotulo: translate('tentar_novamente'),
        aoTocar: () => enviar({ caso: 'ImportarComprovanteEvent' }),
      }}
    />
  );
}
