/*
 * Sends changes of plans, and justifications for their bookings, to the back-end. Each method adds
 * its own path to a short common base, because plans are under `expense` and bookings under
 * `travel`. Responses are validated before they are converted, and nothing is stored here: that is
 * left to `PlanoAcoesRepository`.
 */
import { dentroDe } from '#/base/modelo';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Justificativa, PoliticaDoPlano } from '#/models/politicas';

/** The requests that change a plan. */
export class PlanoAcoesDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1';

  async mudarStatus(idPlano: number, status: 'Aberto' | 'Fechado'): Promise<void> {
    const path = `expense/planos/${idPlano}/status`;
    this.validarResposta(await this.executarPost({ path, body: { idPlano, status } }));
  }

  async cancelar(idPlano: number): Promise<void> {
    this.validarExclusao(await this.executarDelete({ path: `expense/planos/${idPlano}` }));
  }

  /** Gives the changed policy. */
  async justificarPolitica(idPlano: number, idPolitica: number, Descricao: string): Promise<PoliticaDoPlano> {
    // The parameter `Descricao` has a capital letter because its name becomes the key in the
    // request's body.
    const path = `expense/planos/${idPlano}/politicas/${idPolitica}/Justificativa`;
    const resposta = await this.executarPost({ path, body: { Descricao } });
    return this.converterObjeto(PoliticaDoPlano, this.validarResposta(resposta));
  }

  /** Gives the justification as the back-end has stored it. */
  async justificarPedido(idViagem: number, tipo: string, body: Justificativa): Promise<Justificativa> {
    const path = `travel/pedidos/${idViagem}/${tipo}/justificativa`;
    const resposta = await this.executarPost({ path, body });
    // The justification is nested in the response under `justificativa`. `Object(json)` turns null
    // into an empty object, so `dentroDe` gets an object even then.
    return this.converter(this.validarResposta(resposta), (json) =>
      Justificativa.fromJson(dentroDe('justificativa')(Object(json))),
    );
  }
}
