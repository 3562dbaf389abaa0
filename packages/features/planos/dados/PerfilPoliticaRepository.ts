import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import type { PerfilDePolitica, TipoDeItemDePlano } from '#/models/politicas';
import { PerfisPoliticaDataSource } from './PerfisPoliticaDataSource';

/** Profiles, which are the sets of policies that hold for a person, a company or a type of plan. */
export class PerfilPoliticaRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro ao tratar erros em perfil poplítica',
  };

  static readonly receita = doLogin((ler) => new PerfilPoliticaRepository(ler(PerfisPoliticaDataSource)));

  constructor(private readonly perfis: PerfisPoliticaDataSource) {}

  consultarPerfilPoliticaPorId(id: number): Promise<PerfilDePolitica> {
    return comFalhasDe(this, 'consultar por id', () => this.perfis.consultar(id));
  }

  /** The types of expenses that a profile allows. Nothing if it doesn't block other types. */
  async consultarTiposPermitidos(id: number): Promise<readonly TipoDeItemDePlano[] | undefined> {
    const perfil = await this.consultarPerfilPoliticaPorId(id);
    return perfil.bloqueiaItemSemPoliticaAssociada ? perfil.tiposDeItemDePlano : undefined;
  }
}
