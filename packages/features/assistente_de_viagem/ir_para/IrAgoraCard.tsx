import { useBloc } from '#/base/react';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { Botao } from '#/ui/componentes/Botao';
import { abrirMenuIrPara } from './abrirMenuIrPara';
import type { Ida } from './irAoServico';

/** Leads people to a place with another app. It isn't shown to agencies, which look after other people's trips. */
export function IrAgoraCard({ ida }: { readonly ida: Ida | undefined }) {
  const [{ usuario }] = useBloc(UsuarioBloc);
  if (!ida || !usuario || usuario.usuarioAgencia) return null;
  return (
    <Botao mode="outlined" icon="directions-car" onPress={() => void abrirMenuIrPara(ida, usuario)}>
      {ida.titulo}
    </Botao>
  );
}
