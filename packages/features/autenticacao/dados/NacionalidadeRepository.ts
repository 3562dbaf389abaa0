/*
 * Supplies the inherited search of PesquisaRepository with countries as nationalities, their store
 * and the text of an entry.
 */
import { doLogin } from '#/base/Escopo';
import { PesquisaRepository } from '#/core/pesquisa/PesquisaRepository';
import { NacionalidadeStore } from '#/core/store/caixas';
import type { Nacionalidade } from '#/models/usuarios';
import { PaisesDataSource } from './PaisesDataSource';

export class NacionalidadeRepository extends PesquisaRepository<Nacionalidade> {
  static readonly receita = doLogin(
    (ler) => new NacionalidadeRepository(ler(PaisesDataSource), ler(NacionalidadeStore)),
  );

  readonly falhas = {
    pacote: 'autenticacao',
    texto: 'Erro no tratamento de erros em Nacionalidade Repository',
  };

  /**
   * An entry's text is its name, which is also what PaisesDataSource sends as its search term.
   */
  readonly textoDe = ({ nome }: Nacionalidade) => nome;
}
