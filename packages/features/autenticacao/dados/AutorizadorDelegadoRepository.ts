import type { AutorizadorDelegado } from '#/models/usuarios';
import { PesquisaRepository } from './PesquisaRepository';

/** The approvers to whom somebody can hand over their approvals. */
export class AutorizadorDelegadoRepository extends PesquisaRepository<
  AutorizadorDelegado,
  [nome: string, idEmpresa: number]
> {
  readonly falhas = {
    pacote: 'autenticacao',
    texto: 'Erro no tratamento de erros em AutorizadorDelegado Repository',
  };

  protected textoDe({ nome }: AutorizadorDelegado): string {
    return nome;
  }
}
