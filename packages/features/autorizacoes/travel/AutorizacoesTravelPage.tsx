/*
 * Lists the pending travel orders with a text filter and draws one card for each. The licensee's
 * setting is read here and passed down, so the cards don't depend on the user's bloc.
 */
import { criarFiltro } from '#/base/contemTexto';
import { useBloc, useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { parametroLicenciadoAtivo } from '#/models/licenciado';
import { PaginaDaLista } from '#/ui/listas/PaginaDaLista';
import { AutorizacaoPedidoCard } from './AutorizacaoPedidoCard';
import { AutorizacoesTravelBloc } from './AutorizacoesTravelBloc';
import { textoDoPedido } from './textosDoPedido';

/**
 * Built once at module level, so the filter stays the same function across renders.
 */
const comTexto = criarFiltro(textoDoPedido);

/** The travel orders that wait for the user's approval. */
export function AutorizacoesTravelPage() {
  const [{ licenciado }] = useBloc(UsuarioBloc);
  // Decides for all cards whether approving happens in the app or on the order's web page.
  const autorizaComTokenNoApp = parametroLicenciadoAtivo(licenciado, 'UsaAutorizacaoDePedidosPorTokenNoApp');
  return (
    <PaginaDaLista
      bloc={useDoEscopo(AutorizacoesTravelBloc)}
      titulo={translate('autorizacoes')}
      comTexto={comTexto}
      desenhar={(pedido) => (
        <AutorizacaoPedidoCard pedido={pedido} autorizaComTokenNoApp={autorizaComTokenNoApp} />
      )}
      vazia={{ imagem: 'autorizacoes_travel_vazio', texto: 'autorizacoes_travel_vazio' }}
      falha="falha_sincronizar_autorizacoes"
    />
  );
}
