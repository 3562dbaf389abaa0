/*
 * Carries the refusal of a recorded drive as a reason the app knows. A 412 gives
 * 'NaoExistePlanoValidoParaCriarDespesaPorKm'; a status that isn't in the table, such as 500,
 * falls back to 'FalhaAoCriarDespesa', so `motivo` is never undefined.
 */
import { type ApiError, AppException } from '#/base/falhas';
import type { DespesaPorDistanciaRodadaErros } from '#/models/enumeracoes';

const MOTIVOS: Readonly<Record<number, DespesaPorDistanciaRodadaErros>> = {
  412: 'NaoExistePlanoValidoParaCriarDespesaPorKm',
  512: 'FalhaNaCriacaoDoMapaDaDespesa',
};

/** The back-end makes no expense of a recorded trip, and says why. */
export class DespesaPorKmRecusadaException extends AppException {
  override name = 'DespesaPorKmRecusadaException';
  readonly motivo: DespesaPorDistanciaRodadaErros;

  constructor({ status, message }: ApiError) {
    super(message);
    this.motivo = MOTIVOS[status] ?? 'FalhaAoCriarDespesa';
  }
}
