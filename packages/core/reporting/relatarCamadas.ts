import { ErrorFailure, type ExceptionFailure, WrappedError, WrappedException } from '#/base/falhas';
import { textoParaLog } from '#/base/textoParaLog';
import { relatorios } from '#/platform/relatorios';

type Falha = ExceptionFailure | ErrorFailure;

/** Sends a failure to crash reporting, with each layer that passed it on. */
export function relatarCamadas(falha: Falha): void {
  if (!relatorios.coletaAtiva) return;
  relatorios.registrarLinha(JSON.stringify(camadas(falha)));
  relatorios.registrarLinha(JSON.stringify(falha.detalhes));
  relatorios.definirChave('area', falha.area ?? '');
  relatorios.definirChave('package', falha.package ?? '');
  // Grouped by its first cause: the stacks of the failures around it are always the same.
  if (falha instanceof ErrorFailure) {
    relatorios.registrarErro(falha.rootError ?? falha, { motivo: falha.acao, fatal: falha.fatal });
  } else {
    relatorios.registrarErro(falha.rootException ?? falha, { motivo: falha.acao, fatal: true });
    relatorios.enviarPendentes();
  }
}

/** Each layer that passed the failure on, down to what began it. */
function camadas(falha: Falha): object[] {
  const { package: pacote, area, acao, cause } = falha;
  const origem =
    falha instanceof WrappedException
      ? falha.exception
      : falha instanceof WrappedError
        ? falha.error
        : undefined;
  const camada = { package: pacote, area, acao, error: origem && textoParaLog(origem) };
  return [camada, ...(cause ? camadas(cause) : [])];
}
