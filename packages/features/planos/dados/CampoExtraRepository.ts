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
}

/** Adds the company's other additional fields to a plan. They are empty. */
export function comCamposDaEmpresa(plano: Plano, daEmpresa: readonly CampoExtra[]): Plano {
  const { id: idPlano, empresa, camposExtras } = plano;
  const faltam = daEmpresa.filter(({ id }) => !camposExtras.some((campo) => campo.id === id));
  if (faltam.length === 0) return plano;
  const vazios = faltam.map((campo) => campo.copyWith({ itens: [], empresa, idsPlanos: [idPlano] }));
  return plano.copyWith({ camposExtras: [...camposExtras, ...vazios] });
}
