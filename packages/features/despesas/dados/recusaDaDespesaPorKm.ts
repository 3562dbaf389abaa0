import { HttpStatusException } from '#/base/falhas';
import type { Resposta } from '#/core/http/Resposta';
import type { DespesaPorDistanciaRodadaErros } from '#/models/enumeracoes';

const MOTIVOS: Readonly<Record<number, DespesaPorDistanciaRodadaErros>> = {
  412: 'NaoExistePlanoValidoParaCriarDespesaPorKm',
  512: 'FalhaNaCriacaoDoMapaDaDespesa',
};

/** The back-end refuses a recorded drive, for the reason `motivo`. */
export class DespesaPorKmRecusadaException extends HttpStatusException {
  override name = 'DespesaPorKmRecusadaException';
  readonly motivo: DespesaPorDistanciaRodadaErros;

  constructor({ status, message = '', corpo, pedido }: Resposta) {
    super(message, status, corpo, pedido.endereco);
    this.motivo = MOTIVOS[status] ?? 'FalhaAoCriarDespesa';
  }
}

/** Every refusal here gets a reason that the traveller can be told. */
export const recusaDaDespesaPorKm = (resposta: Resposta): DespesaPorKmRecusadaException =>
  new DespesaPorKmRecusadaException(resposta);
