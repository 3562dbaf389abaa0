import { type ReactNode, useEffect, useRef, useState } from 'react';
import { DataHora } from '#/base/DataHora';
import type { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo, useAoAbrir, useAoMudar, useDoEscopo } from '#/base/react';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { criarEscopoDoLogin } from './escopos';
import { sincronizarAposLogin } from './sincronizarAposLogin';

interface LoginProps {
  readonly escopoDoApp: Escopo;
  readonly children: ReactNode;
}

/** Everything of one login, for as long as it lasts: its scope, and what runs beside its screens. */
export function Login({ escopoDoApp, children }: LoginProps) {
  const [escopo] = useState(() => criarEscopoDoLogin(escopoDoApp));
  const usuario = useDoEscopo(UsuarioBloc);

  useAoAbrir(() => sincronizarAposLogin(escopo.ler, usuario.state));
  useAoMudar(usuario, (novo, anterior) => {
    if (novo.caso === 'carregado' && anterior.caso !== 'carregado') sincronizarAposLogin(escopo.ler, novo);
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
  const fechamento = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    // After the screens have let go of it. Hot reload takes effects away and puts them back at once.
    clearTimeout(fechamento.current);
    return () => {
      fechamento.current = setTimeout(() => escopo.fechar());
    };
  }, [escopo]);
  return <ProvedorDeEscopo escopo={escopo}>{children}</ProvedorDeEscopo>;
}
