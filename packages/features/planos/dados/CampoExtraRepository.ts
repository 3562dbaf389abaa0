import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import type { Empresa } from '#/models/empresas';
import type { CampoExtra, Plano } from '#/models/planos';
import { CamposExtrasDataSource } from './CamposExtrasDataSource';

/** The fields that companies add to their plans. */
export class CampoExtraRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de erros em Campo Extra Repository',
  };

  static readonly receita = doLogin((ler) => new CampoExtraRepository(ler(CamposExtrasDataSource)));

  constructor(private readonly campos: CamposExtrasDataSource) {}

  /** All fields of a company's plans. */
  consultarNoServidor(empresa: Empresa): Promise<readonly CampoExtra[]> {
    return comFalhasDe(this, 'consultarNoServidor', () => this.campos.consultar(empresa));
  }

  /** The fields of one plan: as they are filled in there, then, empty, those of its company that it lacks. */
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
