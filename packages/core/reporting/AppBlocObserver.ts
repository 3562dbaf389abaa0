import type { BlocObservado, BlocObserver, Caso } from '#/base/Bloc';
import { depurar } from '#/base/depurar';
import { nomeDoTipo, textoDaFalha } from '#/base/falhas';
import { textoParaLog } from '#/base/textoParaLog';
import { reportBlocFailure } from './reportBlocFailure';

/** Blocs whose every event is logged. Only the recording of trips: it runs for hours, far from any developer. */
const ehAcompanhado = (bloc: BlocObservado): boolean => nomeDoTipo(bloc) === 'TrackingBloc';

/** Sees all blocs of the app, and sends what goes wrong in them to crash reporting. */
export class AppBlocObserver implements BlocObserver {
  aoReceberEvento(bloc: BlocObservado, evento: Caso): void {
    if (ehAcompanhado(bloc)) depurar(`${nomeDoTipo(bloc)} ${textoParaLog(evento)}`);
  }

  aoMudarEstado(bloc: BlocObservado, anterior: Caso, novo: Caso): void {
    if (ehAcompanhado(bloc)) depurar(`${anterior.caso}:->>>> ${textoParaLog(novo)}`);
  }

  aoFalhar(bloc: BlocObservado, erro: unknown): void {
    depurar(`${nomeDoTipo(bloc)} ${textoDaFalha(erro)}\n${(erro instanceof Error && erro.stack) || ''}`);
    reportBlocFailure(erro, bloc);
  }
}
