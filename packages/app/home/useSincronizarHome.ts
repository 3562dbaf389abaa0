import { useDoEscopo } from '#/base/react';
import { Carteiro } from '#/core/saida/Carteiro';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { PlanosBloc } from '#/features/planos/lista/PlanosBloc';
import { SINCRONIZACAO_DA_AGENDA, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { semPerfilAcesso } from '#/models/usuarios';
import { LogotipoBloc } from '#/ui/logotipo/LogotipoBloc';

/** Gives a function that fetches the agenda and all that belongs to it, unless that is under way. */
export function useSincronizarHome(): () => void {
  const tabela = useDoEscopo(TabelaDeEventosBloc);
  const planos = useDoEscopo(PlanosBloc);
  const logotipo = useDoEscopo(LogotipoBloc);
  const quem = useDoEscopo(UsuarioBloc);
  const carteiro = useDoEscopo(Carteiro);
  return () => {
    const { usuario } = quem.state;
    if (!usuario) return;
    if (semPerfilAcesso(usuario)) {
      // For people with plans, fetching the plans does both.
      quem.enviar({ caso: 'IdUsuarioPublicadoEvent' });
      carteiro.enviarEmSegundoPlano();
    } else planos.enviar({ caso: 'SincronizarPlanosEvent' });
    if (!tabela.emCurso(...SINCRONIZACAO_DA_AGENDA)) {
      tabela.enviar({ caso: 'SincronizarTabelaDeEventosEvent' });
    }
    logotipo.enviar({ caso: 'SincronizarLogotipoEvent' });
  };
}
