import { useBloc } from '#/base/react';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { podeCriarPlanos } from '#/features/planos/plano/direitos';
import { parametroLicenciadoAtivo } from '#/models/licenciado';

/**
 * Whether people may create plans, and whether they can do so right where something needs one: licensees can turn that
 * off.
 */
export function usePodeCriarPlano(): { readonly podeCriarPlano: boolean; readonly podeCriarAqui: boolean } {
  const [{ usuario, licenciado }] = useBloc(UsuarioBloc);
  const podeCriarPlano = usuario !== undefined && podeCriarPlanos(usuario);
  const desligado = licenciado && !parametroLicenciadoAtivo(licenciado, 'CriaPlanoAPartirDeUmaDespesa');
  return { podeCriarPlano, podeCriarAqui: podeCriarPlano && !desligado };
}
