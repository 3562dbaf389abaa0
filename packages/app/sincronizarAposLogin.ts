import type { Ler } from '#/base/Escopo';
import { InternacionalizacaoBloc } from '#/core/i18n/InternacionalizacaoBloc';
import type { UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';

/**
 * Fetches what people may open next, as soon as they are in: who may see it, who fetches it. Nothing here
 * waits; each bloc goes its own way and deals with its own failures.
 */
export function sincronizarAposLogin(ler: Ler, { usuario }: UsuarioState): void {
  if (!usuario) return;
  ler(InternacionalizacaoBloc).enviar({ tipo: 'AlterarIdiomaEvent', codigo: usuario.idioma });
}
