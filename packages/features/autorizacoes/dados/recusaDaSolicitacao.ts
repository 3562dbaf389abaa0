import { AppException } from '#/base/falhas';
import type { Resposta } from '#/core/http/Resposta';

/** An advance for the plan is still to be paid. */
export class PagamentoAdiantamentoPendenteException extends AppException {
  override name = 'PagamentoAdiantamentoPendenteException';
}
/** A broken policy still waits for its justification. */
export class PoliticaVioladaSemJustificativaException extends AppException {
  override name = 'PoliticaVioladaSemJustificativaException';
}
/** A broken policy lets nothing pass until somebody unlocks it. */
export class PoliticaBloqueadaException extends AppException {
  override name = 'PoliticaBloqueadaException';
}

const PREFIXO = 'Não é possível realizar esta operação ';
const RECUSAS = [
  [400, 'pois há Pagamentos de Adiantamento Pendentes', PagamentoAdiantamentoPendenteException],
  [
    422,
    'com alguma política violada com pendência de justificativa',
    PoliticaVioladaSemJustificativaException,
  ],
  [422, 'com alguma política com bloqueio por violação', PoliticaBloqueadaException],
] as const;

/** Why the back-end takes no request for approval and no accounts, where people can do something about it. */
export function recusaDaSolicitacao({ status, corpo }: Resposta): AppException | undefined {
  const recusa = RECUSAS.find(([codigo, texto]) => codigo === status && corpo.includes(PREFIXO + texto));
  return recusa && new recusa[2]();
}
