/*
 * Supplies the inherited search of PesquisaRepository with a remote source, a store, the names for
 * failures and the text of an entry. The two ids in the type arguments go with a search beside its
 * text, and either may be undefined.
 */
import { doLogin } from '#/base/Escopo';
import { PesquisaRepository } from '#/core/pesquisa/PesquisaRepository';
import { AutorizadorDelegadoStore } from '#/core/store/caixas';
import type { AutorizadorDelegado } from '#/models/usuarios';
import { UsuariosDataSource } from './UsuariosDataSource';

/** Searches for people who can approve in somebody's place. */
export class AutorizadorDelegadoRepository extends PesquisaRepository<
  AutorizadorDelegado,
  [idEmpresa: number | undefined, idUsuario: number | undefined]
> {
  static readonly receita = doLogin(
    (ler) => new AutorizadorDelegadoRepository(ler(UsuariosDataSource), ler(AutorizadorDelegadoStore)),
  );

  readonly falhas = {
    pacote: 'autenticacao',
    texto: 'Erro no tratamento de erros em AutorizadorDelegado Repository',
  };

  readonly textoDe = ({ nome }: AutorizadorDelegado) => nome;
}
