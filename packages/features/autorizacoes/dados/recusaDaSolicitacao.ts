import { RecusaException } from '#/base/falhas';
import type { Resposta } from '#/core/http/Resposta';

/** The plan has an advance that wasn't paid yet. */
export class PagamentoAdiantamentoPendenteException extends RecusaException {
  override name = 'PagamentoAdiantamentoPendenteException';
}
/** The plan violates a policy, and nobody has justified that yet. */
export class PoliticaVioladaSemJustificativaException extends RecusaException {
  override name = 'PoliticaVioladaSemJustificativaException';
}
/** The plan violates a policy that blocks it until somebody unlocks it. */
export class PoliticaBloqueadaException extends RecusaException {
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

/** The reason why the back-end refuses a request for approval, if people can do something about it. */
export function recusaDaSolicitacao({ status, corpo }: Resposta): RecusaException | undefined {
  const recusa = RECUSAS.find(([codigo, texto]) => codigo === status && corpo.includes(PREFIXO + texto));
  return recusa && new recusa[2]();
}
