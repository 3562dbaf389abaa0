import { translate } from '#/core/i18n/traducoes';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';
import type { NomeDoIcone } from '#/ui/componentes/icone';

export type NomeDaAba = 'home' | 'planos' | 'servicos' | 'token' | 'mais';

interface Aba {
  readonly nome: NomeDaAba;
  readonly rotulo: string;
  readonly icone: NomeDoIcone;
}

/**
 * The tabs for a user. People without an access profile have no plans; their tab shows codes for the web pages instead.
 */
export function abasDe(usuario: Usuario): readonly Aba[] {
  const semPerfil = semPerfilAcesso(usuario);
  const abas: readonly (Aba | false)[] = [
    { nome: 'home', rotulo: translate('home'), icone: 'home' },
    !semPerfil && { nome: 'planos', rotulo: translate('planos'), icone: 'receipt-long' },
    !usuario.usuarioAgencia && { nome: 'servicos', rotulo: translate('servicos'), icone: 'luggage' },
    semPerfil && { nome: 'token', rotulo: 'QToken', icone: 'vpn-key' },
    { nome: 'mais', rotulo: translate('mais'), icone: 'menu' },
  ];
  return abas.filter((aba) => aba !== false);
}
