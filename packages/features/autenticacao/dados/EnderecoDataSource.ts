import { dentroDe } from '#/base/modelo';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Endereco } from '#/models/usuarios';
import { cidadeDaDescricao } from './cidadeDaDescricao';

/** The search for addresses. */
export class EnderecoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/googleapi';

  /** Of what it finds, only the text, the place and the city are known. */
  async pesquisar(local: string): Promise<readonly Endereco[]> {
    const resposta = await this.executarGet({ query: { local } });
    return this.converter(this.validarResposta(resposta), lerPrevisoes);
  }

  async consultar(placeId: string): Promise<Endereco> {
    const resposta = await this.executarGet({ query: { place_id: placeId } });
    return this.converterObjeto(Endereco, this.validarResposta(resposta));
  }
}

/** Leaves out what has no place or no text, and can't be chosen. */
function lerPrevisoes(json: unknown): readonly Endereco[] {
  const previsoes = dentroDe('predictions')(Object(json));
  if (!Array.isArray(previsoes)) return [];
  return previsoes.flatMap((previsao) => {
    const { place_id: placeId, description: enderecoCompleto } = Object(previsao);
    if (typeof placeId !== 'string' || typeof enderecoCompleto !== 'string') return [];
    return new Endereco({ placeId, enderecoCompleto, cidade: cidadeDaDescricao(enderecoCompleto) });
  });
}
