import type { BlocObservado } from '#/base/Bloc';
import {
  AppException,
  BlocException,
  causaDaExcecao,
  causaDoErro,
  GenericBlocFailure,
  nomeDoTipo,
} from '#/base/falhas';
import { relatarCamadas } from './relatarCamadas';

/** Sends a bloc's failure to crash reporting, with the bloc's name and state. Only errors are reported. */
export function reportBlocFailure(erro: unknown, bloc: BlocObservado): void {
  const local = { acao: 'String', area: nomeDoTipo(bloc), package: '' };
  if (erro instanceof AppException) {
    relatarCamadas(new BlocException({ ...local, cause: causaDaExcecao(erro) }, bloc));
  } else if (erro instanceof Error) {
    relatarCamadas(new GenericBlocFailure({ ...local, cause: causaDoErro(erro, local) }, bloc.state));
  }
}
