import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import type { Empresa } from '#/models/empresas';
import type { CampoExtra, Plano } from '#/models/planos';
import { CamposExtrasDataSource } from './CamposExtrasDataSource';

/** The additional fields that companies want in their plans. */
export class CampoExtraRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de erros em Campo Extra Repository',
  };

  static readonly receita = doLogin((ler) => new CampoExtraRepository(ler(CamposExtrasDataSource)));

  constructor(private readonly campos: CamposExtrasDataSource) {}

  /** Fetches all additional fields of a company. */
  consultarNoServidor(empresa: Empresa): Promise<readonly CampoExtra[]> {
    return comFalhasDe(this, 'consultarNoServidor', () => this.campos.consultar(empresa));
  }

  /**
   * The additional fields of a plan: first those that are filled in, then the company's other ones, which are empty.
   */
  consultar({ id, empresa, camposExtras }: Plano): Promise<readonly CampoExtra[]> {
    return comFalhasDe(this, 'consultar', async () => {
      const preenchidos = new Set(camposExtras.map((campo) => campo.id));
      const daEmpresa = await this.campos.consultar(empresa);
      return [
        ...camposExtras,
        ...daEmpresa
          .filter((campo) => !preenchidos.has(campo.id))
          .map((campo) => campo.copyWith({ itens: [], empresa, idsPlanos: [id] })),
      ];
    });
  }
}
