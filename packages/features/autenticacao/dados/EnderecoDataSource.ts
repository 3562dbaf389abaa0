import { dentroDe } from '#/base/modelo';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Endereco } from '#/models/usuarios';
import { cidadeDaDescricao } from './cidadeDaDescricao';

/** Searches for addresses. */
export class EnderecoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/googleapi';

  /** The addresses that match a text. The search only tells their text, city and `placeId`. */
  async pesquisar(local: string): Promise<readonly Endereco[]> {
    const resposta = await this.executarGet({ query: { local } });
    return this.converter(this.validarResposta(resposta), lerPrevisoes);
  }

  async consultar(placeId: string): Promise<Endereco> {
    const resposta = await this.executarGet({ query: { place_id: placeId } });
    return this.converterObjeto(Endereco, this.validarResposta(resposta));
  }
}

/** Reads the addresses. Those without an id or a text are left out: nobody could choose them. */
function lerPrevisoes(json: unknown): readonly Endereco[] {
  const previsoes = dentroDe('predictions')(Object(json));
  if (!Array.isArray(previsoes)) return [];
  return previsoes.flatMap((previsao) => {
    const { place_id: placeId, description: enderecoCompleto } = Object(previsao);
    if (typeof placeId !== 'string' || typeof enderecoCompleto !== 'string') return [];
    return new Endereco({ placeId, enderecoCompleto, cidade: cidadeDaDescricao(enderecoCompleto) });
  });
}
