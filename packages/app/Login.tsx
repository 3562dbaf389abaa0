import { type ReactNode, useEffect, useState } from 'react';
import { DataHora } from '#/base/DataHora';
import { iguais } from '#/base/igualdade';
import {
  ProvedorDeEscopo,
  useAoAbrir,
  useAoMudar,
  useDoEscopo,
  useOuvir,
  useParteDoEstado,
} from '#/base/react';
import { InternacionalizacaoBloc } from '#/core/i18n/InternacionalizacaoBloc';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { AindaSemTela } from '#/platform/AindaSemTela';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { LogotipoBloc } from '#/ui/logotipo/LogotipoBloc';
import { navegador } from '#/ui/navegacao';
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

  // At the start, the launch picture stays until the agenda is being read: most often, the home is then drawn with its
  // events, and not once without them. Later, the screens take the place of the login page at once.
  const [comTelas, definirComTelas] = useState(() => navegador.isReady());
  useAoAbrir(() => {
    // A login deletes the stored logos with whatever else an earlier one has left.
    if (comTelas) escopo.ler(LogotipoBloc).enviar({ caso: 'SincronizarLogotipoEvent' });
    void sincronizarAposLogin(escopo.ler, usuario.state);
    definirComTelas(true);
  });
  useAoMudar(usuario, (novo, anterior) => {
    // If the user was only fetched again after a pause, and hasn't changed, all their data are there already.
    const soConferido = anterior.caso === 'salvaUltimoAcesso' && iguais(novo.usuario, anterior.usuario);
    if (novo.caso === 'carregado' && anterior.caso !== 'carregado' && !soConferido) {
      void sincronizarAposLogin(escopo.ler, novo);
    }
  });
  const idiomas = useDoEscopo(InternacionalizacaoBloc);
  const idioma = useParteDoEstado(usuario, (state) => state.usuario?.idioma);
  useEffect(() => {
    if (idioma) idiomas.enviar({ caso: 'AlterarIdiomaEvent', codigo: idioma });
  }, [idiomas, idioma]);
  useOuvir(cicloDeVida.ouvir, (emSegundoPlano) => {
    if (!emSegundoPlano) usuario.enviar({ caso: 'SalvarUltimoAcessoEvent', momento: DataHora.agora() });
  });
  return <ProvedorDeEscopo escopo={escopo}>{comTelas ? children : <AindaSemTela />}</ProvedorDeEscopo>;
}
