import { type ReactNode, useEffect, useState } from 'react';
import { DataHora } from '#/base/DataHora';
import { iguais } from '#/base/igualdade';
import { ProvedorDeEscopo, useAoAbrir, useAoMudar, useDoEscopo } from '#/base/react';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { escopoDoLogin } from './escopos';
import { sincronizarAposLogin } from './sincronizarAposLogin';

interface LoginProps {
  readonly login: string;
  readonly children: ReactNode;
}

/** The scope of one login, and what runs beside its screens. */
export function Login({ login, children }: LoginProps) {
  const [escopo] = useState(() => escopoDoLogin(login));
  const usuario = useDoEscopo(UsuarioBloc);

  useAoAbrir(() => void sincronizarAposLogin(escopo.ler, usuario.state));
  useAoMudar(usuario, (novo, anterior) => {
    // Whoever was merely asked for once more is mostly the same, and has all of it.
    const soConferido = anterior.caso === 'salvaUltimoAcesso' && iguais(novo.usuario, anterior.usuario);
    if (novo.caso === 'carregado' && anterior.caso !== 'carregado' && !soConferido) {
      void sincronizarAposLogin(escopo.ler, novo);
    }
    // They have been away for a while.
    if (novo.caso === 'salvaUltimoAcesso' && anterior.ultimoAcesso) {
      escopo.ler(TabelaDeEventosBloc).enviar({ caso: 'SincronizarTabelaDeEventosEvent' });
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
