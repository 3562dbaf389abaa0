import { HttpStatusException } from '#/base/falhas';
import type { Resposta } from '#/core/http/Resposta';
import type { DespesaPorDistanciaRodadaErros } from '#/models/enumeracoes';

const MOTIVOS: Readonly<Record<number, DespesaPorDistanciaRodadaErros>> = {
  412: 'NaoExistePlanoValidoParaCriarDespesaPorKm',
  512: 'FalhaNaCriacaoDoMapaDaDespesa',
};

/** The back-end makes no expense of a recorded trip, and says why. */
export class DespesaPorKmRecusadaException extends HttpStatusException {
  override name = 'DespesaPorKmRecusadaException';
  readonly motivo: DespesaPorDistanciaRodadaErros;

  constructor({ status, message = '', corpo, pedido }: Resposta) {
    super(message, status, corpo, pedido.endereco);
    this.motivo = MOTIVOS[status] ?? 'FalhaAoCriarDespesa';
  }
}

/** Whatever the back-end refuses here has a reason that the traveller is told. */
export const recusaDaDespesaPorKm = (resposta: Resposta): DespesaPorKmRecusadaException =>
  new DespesaPorKmRecusadaException(resposta);
