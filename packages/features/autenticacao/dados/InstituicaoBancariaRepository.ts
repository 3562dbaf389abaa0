import type { InstituicaoBancaria } from '#/models/usuarios';
import { PesquisaRepository } from './PesquisaRepository';

export class InstituicaoBancariaRepository extends PesquisaRepository<InstituicaoBancaria> {
  readonly falhas = {
    pacote: 'autenticacao',
    texto: 'Erro no tratamento de erros em InstituicaoBancaria Repository',
  };

  protected textoDe({ descricao }: InstituicaoBancaria): string {
    return descricao;
  }
}
