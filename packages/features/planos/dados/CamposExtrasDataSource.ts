/*
 * Fetches a company's additional fields from the back-end and converts them to `CampoExtra`
 * models.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Empresa } from '#/models/empresas';
import { CampoExtra } from '#/models/planos';

/**
 * The parts are joined as they are, so each part but the last must end with a comma, or two names
 * would merge into one.
 */
const CAMPOS =
  'id,nome,permiteRateio,obrigatorio,usadoNasRegrasDosDadosCobranca,ehTextoLivre,bloqueiaAposAutorizacao,' +
  'maxCharCampoLivre,minCaractereCampoLivre,vincularComOutroCampo,vinculoComOutroCampo,camposExtrasItens,itens';

export class CamposExtrasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/camposextras';

  /** The parameter is called "select" here, without the "$" that other resources have. */
  async consultar({ id, grupo }: Empresa): Promise<readonly CampoExtra[]> {
    // For a company without a group, `idGrupo` is undefined.
    const resposta = await this.executarGet({
      query: { idEmpresa: id, idGrupo: grupo?.id, campoExtraPertence: 0, select: CAMPOS },
    });
    return this.converterLista(CampoExtra, this.validarResposta(resposta));
  }
}
