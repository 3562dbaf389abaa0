import { doApp } from '#/base/Escopo';
import { HttpStatusException } from '#/base/falhas';
import { modelo, opcional, texto } from '#/base/modelo';
import type { Query } from '#/core/http/buildRequestUri';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import type { ClienteHttp } from '#/core/http/ClienteHttp';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Resposta } from '#/core/http/Resposta';
import { ajustes } from '#/platform/ajustes';
import type { Ajustes } from '#/platform/ajustes.tipos';

class Situacao extends modelo('Situacao', {
  status: opcional(texto()),
  error_message: opcional(texto()),
}) {}

const RESPONDIDO = ['OK', 'ZERO_RESULTS', undefined];

/** A web service of Google Maps Platform. It has its own host, and takes a key instead of a session. */
export abstract class GoogleMapsDataSource extends RemoteDataSource {
  static override readonly receita = doApp(
    (ler, Classe: new (cliente: ClienteHttp, com: Ajustes) => object) =>
      new Classe(ler(ClienteAberto), ajustes),
  );

  constructor(
    cliente: ClienteHttp,
    private readonly ajustes: Pick<Ajustes, 'enderecoDosMapas' | 'chaveApiMapas'>,
  ) {
    super(cliente);
  }

  protected override get baseUrl(): string {
    return this.ajustes.enderecoDosMapas + this.recurso;
  }

  protected async consultar(query: Query): Promise<Resposta> {
    const key = this.ajustes.chaveApiMapas;
    const resposta = await this.executarGet({ path: 'json', query: { ...query, language: 'pt_BR', key } });
    // A refused key or a used-up quota comes with status 200 and an empty list, so look at the status in the answer.
    const { status, error_message } = this.converterObjeto(Situacao, this.validarResposta(resposta));
    if (RESPONDIDO.includes(status)) return resposta;
    const motivo = [status, error_message].filter(Boolean).join(': ');
    throw new HttpStatusException(motivo, resposta.status, resposta.corpo, this.baseUrl);
  }
}
