import type { Nacionalidade } from '#/models/usuarios';
import { PesquisaRepository } from './PesquisaRepository';

export class NacionalidadeRepository extends PesquisaRepository<Nacionalidade> {
  readonly falhas = {
    pacote: 'autenticacao',
    texto: 'Erro no tratamento de erros em Nacionalidade Repository',
  };

  protected textoDe({ nome }: Nacionalidade): string {
    return nome;
  }
}
