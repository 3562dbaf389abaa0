/*
 * Supplies the inherited search of PesquisaRepository with the banks' remote source, their store
 * and the text of an entry.
 */
import { doLogin } from '#/base/Escopo';
import { PesquisaRepository } from '#/core/pesquisa/PesquisaRepository';
import { InstituicaoBancariaStore } from '#/core/store/caixas';
import type { InstituicaoBancaria } from '#/models/usuarios';
import { InstituicoesBancariasDataSource } from './InstituicoesBancariasDataSource';

export class InstituicaoBancariaRepository extends PesquisaRepository<InstituicaoBancaria> {
  static readonly receita = doLogin(
    (ler) =>
      new InstituicaoBancariaRepository(ler(InstituicoesBancariasDataSource), ler(InstituicaoBancariaStore)),
  );

  readonly falhas = {
    pacote: 'autenticacao',
    texto: 'Erro no tratamento de erros em InstituicaoBancaria Repository',
  };

  /**
   * An entry's text is its description, the same field that InstituicoesBancariasDataSource sends
   * as its search term.
   */
  readonly textoDe = ({ descricao }: InstituicaoBancaria) => descricao;
}
