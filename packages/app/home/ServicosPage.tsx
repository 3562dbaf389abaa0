import { useBloc } from '#/base/react';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { MinhasViagensPage } from '#/features/viagens/minhas_viagens/MinhasViagensPage';
import { abrirMenuAdicionar } from './adicionar/abrirMenuAdicionar';

/** The trips, with all that people can add from the home. */
export function ServicosPage() {
  const [{ usuario }] = useBloc(UsuarioBloc);
  return (
    <MinhasViagensPage
      aoAdicionar={usuario && !usuario.usuarioAgencia ? () => abrirMenuAdicionar(usuario) : undefined}
    />
  );
}
