/*
 * Lists the user's travel orders and opens the conversation of the one that is tapped. The page
 * only supplies what is special to it (title, search, tile, texts for an empty or failed list),
 * while PaginaDaLista works on the bloc taken from the scope. Each tile receives one order and
 * passes control on by changing the route, with the order's id as the conversation's id.
 */
import { criarFiltro } from '#/base/contemTexto';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { textoDoPedido } from '#/features/autorizacoes/travel/textosDoPedido';
import { servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import { MinhasViagensBloc } from '#/features/viagens/minhas_viagens/MinhasViagensBloc';
import { tituloDoPedido } from '#/features/viagens/pedido/textosDoPedido';
import type { Pedido } from '#/models/pedidos';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { formatarData } from '#/ui/formatadores';
import { TipoDeServicoTag } from '#/ui/icones/TipoDeServicoTag';
import { PaginaDaLista } from '#/ui/listas/PaginaDaLista';
import { substituirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';

/**
 * Searches title and text as one string; the line break keeps the last word of the one from
 * running into the first word of the other. Built once for the module, so every render passes the
 * same function.
 */
const comTexto = criarFiltro((pedido: Pedido) => `${tituloDoPedido(pedido)}\n${textoDoPedido(pedido)}`);

/** A list of travel orders, in which people choose one to write about. Each order has one conversation. */
export const NovaConversaPage = () => (
  <PaginaDaLista
    bloc={useDoEscopo(MinhasViagensBloc)}
    titulo={translate('nova_conversa')}
    comTexto={comTexto}
    desenhar={(pedido) => <OpcaoDeNovaConversaTile pedido={pedido} />}
    vazia={{ imagem: 'minhas_viagens_vazio', texto: 'nenhuma_viagem_encontrada' }}
    falha="falha_carregamento_servicos"
  />
);

function OpcaoDeNovaConversaTile({ pedido }: { readonly pedido: Pedido }) {
  // An order without services leaves `primeiro` undefined, and the filter below then drops the
  // date with its separator: "#12" instead of "#12 · " and a date.
  const [primeiro] = servicosDoPedido(pedido);
  return (
    <CardArredondado
      inicio={
        <TipoDeServicoTag
          tipoDeServico={pedido.tipoDeServico}
          corDoFundo={AppPalette.fundoClaro}
          tamanho={24}
        />
      }
      titulo={tituloDoPedido(pedido)}
      subtitulo={[`#${pedido.id}`, primeiro && formatarData(primeiro.dataInicio)].filter(Boolean).join(' · ')}
      // Replaces this screen, so that going back leads to the list of conversations.
      aoTocar={() => substituirRota('/chat', { idConversa: String(pedido.id) })}
    />
  );
}
