import { useBloc } from '#/base/react';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { podeCriarPlanos } from '#/features/planos/plano/direitos';
import { parametroLicenciadoAtivo } from '#/models/licenciado';

/** Whether people may create a plan where something needs one. The licensee must allow that, too. */
export function usePodeCriarPlano(): boolean {
  const [{ usuario, licenciado }] = useBloc(UsuarioBloc);
  if (!usuario || !podeCriarPlanos(usuario)) return false;
  return !licenciado || parametroLicenciadoAtivo(licenciado, 'CriaPlanoAPartirDeUmaDespesa');
}
