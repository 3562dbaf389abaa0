import { DataHora } from '#/base/DataHora';
import { texto } from '#/base/modelo';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Resposta } from '#/core/http/Resposta';
import { PrevisaoDoTempo } from '#/models/assistencia';

const SEM_DADOS = /nenhuma (coordenada|previsão)/i;

/** The requests for the weather. If the service doesn't know a city, the result is empty. */
export class ClimasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/climas';

  /** The forecasts of a city, hour by hour from now on. */
  async consultarPrevisoesDaApi(cidade: string): Promise<readonly PrevisaoDoTempo[]> {
    const query = { cidade, dataParaConsulta: DataHora.agora().toJSON(), qtdDias: 5 };
    const resposta = await this.executarGet({ path: 'PrevisaoProximosDias', query });
    if (this.naoHaDados(resposta)) return [];
    const previsoes = this.converterLista(PrevisaoDoTempo, this.validarResposta(resposta));
    return previsoes.map((previsao) => previsao.copyWith({ cidade }));
  }

  /** Tips on what to pack, in a language such as "pt_BR". */
  async consultarDicasDaApi(
    cidadeOrigem: string,
    cidadeDestino: string,
    dataDoVoo: DataHora,
    idioma = 'pt_BR',
  ): Promise<readonly string[]> {
    const query = { cidadeOrigem, cidadeDestino, dataParaConsulta: dataDoVoo.toJSON(), idioma };
    const resposta = await this.executarGet({ path: 'DicasTempo', query });
    if (this.naoHaDados(resposta)) return [];
    return this.converterLista(texto(), this.validarResposta(resposta));
  }

  /** Whether the back-end refuses because there are no data. It says so in different parts of its answer. */
  private naoHaDados(resposta: Resposta): boolean {
    return (
      resposta.status === 400 && this.converter(resposta, (json) => SEM_DADOS.test(JSON.stringify(json)))
    );
  }
}
