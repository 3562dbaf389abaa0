import { useDeferredValue } from 'react';
import { useBloc } from '#/base/react';
import { NoIdiomaAtual } from '#/core/i18n/NoIdiomaAtual';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { NotificacoesListener } from '#/features/notificacoes/NotificacoesListener';
import { LembretesDeVoo } from '#/features/viagens/lembretes/LembretesDeVoo';
import { PerguntaDoCheckIn } from '#/features/viagens/voo/PerguntaDoCheckIn';
import { AtalhosDoApp } from './AtalhosDoApp';

/** What runs beside the screens of a login. It waits until people have changed an expired password. */
export function ServicosDoLogin() {
  const [{ usuario }] = useBloc(UsuarioBloc);
  // The screens come first.
  const comTelas = useDeferredValue(true, false);
  if (usuario?.senhaExpirada || !comTelas) return null;
  return (
    <>
      <NotificacoesListener />
      {/* The phone stores the texts of these services, so another language has to make them anew. */}
      <NoIdiomaAtual>
        <LembretesDeVoo />
        <PerguntaDoCheckIn />
        <AtalhosDoApp />
      </NoIdiomaAtual>
    </>
  );
}
