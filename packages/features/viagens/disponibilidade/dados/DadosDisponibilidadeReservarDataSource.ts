/*
 * Fetches the data needed to use the booking engine, including its users and company codes, and
 * validates the response before converting it to a model.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { DadosDisponibilidadeReservar } from '#/models/disponibilidade';

export class DadosDisponibilidadeReservarDataSource extends RemoteDataSource {
  protected readonly recurso = '/api.travel/api/DadosDisponibilidadeReservar/Mobile';

  async consultar(): Promise<DadosDisponibilidadeReservar> {
    return this.converterObjeto(DadosDisponibilidadeReservar, this.validarResposta(await this.executarGet()));
  }
}
