/*
 * Turns a refusal by the back-end into a typed exception. The message is looked up in a fixed
 * table, and the short key beside it becomes motivo, so callers can tell cases apart without
 * comparing texts.
 */
import { RecusaException } from '#/base/falhas';
import type { Resposta } from '#/core/http/Resposta';

/** The back-end's messages, which must be compared exactly. */
const MOTIVOS = [
  ['ServicoJaExistente', 'Serviço já existente no Plano.'],
  [
    'ContasJaPrestadas',
    'Não é permitido adicionar Itens de Planejamento em um Plano para o qual já foi solicitado Prestação de Contas.',
  ],
  ['PlanoFechado', 'Não é permitido adicionar itens de planejamentos neste Plano.'],
  ['OutraEmpresa', 'Operation is not valid due to the current state of the object.'],
] as const;

/** The plan refuses this service. */
export class VinculoRecusadoException extends RecusaException {
  override name = 'VinculoRecusadoException';
  constructor(readonly motivo: (typeof MOTIVOS)[number][0]) {
    super(motivo);
  }
}

export function recusaDoVinculo({ message }: Resposta): VinculoRecusadoException | undefined {
  // "Serviço já existente no Plano." gives ServicoJaExistente; without its full stop it would
  // match nothing and give undefined.
  const recusa = MOTIVOS.find(([, texto]) => texto === message);
  return recusa && new VinculoRecusadoException(recusa[0]);
}
