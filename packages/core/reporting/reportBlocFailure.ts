import type { BlocObservado } from '#/base/Bloc';
import {
  AppException,
  BlocException,
  causaDaExcecao,
  causaDoErro,
  GenericBlocFailure,
  nomeDoTipo,
  textoDaFalha,
} from '#/base/falhas';
import { relatorios } from '#/platform/relatorios';

/** Sends a bloc's failure to crash reporting, with the bloc's name and state. Only errors are reported. */
export function reportBlocFailure(erro: unknown, bloc: BlocObservado): void {
  const falha = falhaDoBloc(erro, bloc);
  if (!falha || !relatorios.coletaAtiva) return;
  relatorios.registrarLinha(textoDaFalha(falha));
  relatorios.registrarLinha(falha.detalhes.join(', '));
  relatorios.definirChave('area', falha.area ?? '');
  relatorios.registrarErro(falha, {
    motivo: falha.acao,
    fatal: falha instanceof BlocException || falha.fatal,
  });
}

function falhaDoBloc(erro: unknown, bloc: BlocObservado): BlocException | GenericBlocFailure | undefined {
  const local = { acao: 'String', area: nomeDoTipo(bloc), package: '' };
  if (erro instanceof AppException) return new BlocException({ ...local, cause: causaDaExcecao(erro) }, bloc);
  if (erro instanceof Error)
    return new GenericBlocFailure({ ...local, cause: causaDoErro(erro, local) }, bloc.state);
  return undefined;
}
