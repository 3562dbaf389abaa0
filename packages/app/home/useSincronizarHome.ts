import { useDoEscopo } from '#/base/react';
import { estaSincronizando, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { LogotipoBloc } from '#/ui/logotipo/LogotipoBloc';
import { exibirSincronizando } from '#/ui/mensagens/mensagens';

/** Asks everybody behind the agenda for what is new, unless they are at it already. */
export function useSincronizarHome(): () => void {
  const tabela = useDoEscopo(TabelaDeEventosBloc);
  const logotipo = useDoEscopo(LogotipoBloc);
  return () => {
    if (!estaSincronizando(tabela.state)) {
      tabela.enviar({ tipo: 'SincronizarTabelaDeEventosEvent' });
      exibirSincronizando();
    }
    logotipo.enviar({ tipo: 'SincronizarLogotipoEvent' });
  };
}
