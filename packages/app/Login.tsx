import { type ReactNode, useEffect, useState } from 'react';
import { DataHora } from '#/base/DataHora';
import { iguais } from '#/base/igualdade';
import { ProvedorDeEscopo, useAoAbrir, useAoMudar, useDoEscopo } from '#/base/react';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { PlanosBloc } from '#/features/planos/lista/PlanosBloc';
import { TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { semPerfilAcesso } from '#/models/usuarios';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { escopoDoLogin } from './escopos';
import { sincronizarAposLogin } from './sincronizarAposLogin';

interface LoginProps {
  readonly login: string;
  readonly children: ReactNode;
}

/** Provides the scope of a login to its screens, and runs its services beside them. */
export function Login({ login, children }: LoginProps) {
  const [escopo] = useState(() => escopoDoLogin(login));
  const usuario = useDoEscopo(UsuarioBloc);

  useAoAbrir(() => void sincronizarAposLogin(escopo.ler, usuario.state));
  useAoMudar(usuario, (novo, anterior) => {
    // If the user was only fetched again after a pause, and hasn't changed, all their data are there already.
    const soConferido = anterior.caso === 'salvaUltimoAcesso' && iguais(novo.usuario, anterior.usuario);
    if (novo.caso === 'carregado' && anterior.caso !== 'carregado' && !soConferido) {
      void sincronizarAposLogin(escopo.ler, novo);
    }
    // People come back after a while, so fetch the agenda anew, and what others have made of their plans.
    if (novo.caso === 'salvaUltimoAcesso' && anterior.ultimoAcesso) {
      escopo.ler(TabelaDeEventosBloc).enviar({ caso: 'SincronizarTabelaDeEventosEvent' });
      if (novo.usuario && !semPerfilAcesso(novo.usuario)) {
        escopo.ler(PlanosBloc).enviar({ caso: 'SincronizarPlanosEvent' });
      }
    }
  });
  useEffect(
    () =>
      cicloDeVida.ouvir((emSegundoPlano) => {
        if (emSegundoPlano) return;
        usuario.enviar({ caso: 'SalvarUltimoAcessoEvent', momento: DataHora.agora() });
      }),
    [usuario],
  );
  return <ProvedorDeEscopo escopo={escopo}>{children}</ProvedorDeEscopo>;
}
