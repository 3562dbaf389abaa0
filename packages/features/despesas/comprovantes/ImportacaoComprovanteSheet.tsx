/*
 * Creates the import bloc for one picture or waiting receipt and lets its state choose the step to
 * show. The three steps share this bloc: the date and plan steps ask people for what is missing,
 * and the result step covers progress, success and failure. When a new attempt changes the state
 * to sending, the sheet returns to the result step by itself, so no step needs to navigate.
 */
import { useBlocDaTela, useEstado } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { DespesaComprovanteRepository } from '#/features/despesas/dados/DespesaComprovanteRepository';
import type { ArquivoDeImagem, Comprovante } from '#/models/despesas';
import { Etapas } from '#/ui/dialogos/Etapas';
import { DataDoComprovantePage } from './DataDoComprovantePage';
import { ImportacaoComprovanteBloc } from './ImportacaoComprovanteBloc';
import { ResultadoImportacaoComprovante } from './ResultadoImportacaoComprovante';
import { SemPlanoValidoPage } from './SemPlanoValidoPage';

interface ImportacaoComprovanteSheetProps {
  readonly foto: ArquivoDeImagem | Comprovante;
}

/** Shows how a picture becomes an expense, and asks for what the back-end can't find out. */
export function ImportacaoComprovanteSheet({ foto }: ImportacaoComprovanteSheetProps) {
  const bloc = useBlocDaTela(
    (ler) => new ImportacaoComprovanteBloc(ler(DespesaComprovanteRepository), ler(ConnectivityService), foto),
  );
  const [{ caso }] = useEstado(bloc);
  return (
    <Etapas
      atual={
        caso === 'DataDoComprovanteNaoLida'
          ? 'data'
          : caso === 'SemPlanoValidoParaComprovante'
            ? 'plano'
            : 'resultado'
      }
      etapas={{
        resultado: <ResultadoImportacaoComprovante bloc={bloc} />,
        data: <DataDoComprovantePage bloc={bloc} />,
        plano: <SemPlanoValidoPage bloc={bloc} />,
      }}
    />
  );
}
