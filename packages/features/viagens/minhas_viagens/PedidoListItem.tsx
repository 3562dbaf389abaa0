import { memo } from 'react';
import { StyleSheet, Text } from 'react-native';
import { primeiraParte, servicosDoPedido, statusDeExibicao } from '#/features/viagens/dados/regrasDoPedido';
import { precoDoPedido, tituloDoPedido } from '#/features/viagens/pedido/textosDoPedido';
import type { Pedido } from '#/models/pedidos';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarDataHora } from '#/ui/formatadores';
import { TipoDeServicoTag } from '#/ui/icones/TipoDeServicoTag';
import { AppPalette } from '#/ui/paleta';
import { useAgora } from '#/ui/useAgora';
import { ItemSelecionavel } from './ItemSelecionavel';

interface PedidoListItemProps {
  readonly pedido: Pedido;
  readonly aoTocar: (pedido: Pedido) => void;
  /** Whether the order is selected; undefined while people can't select any. */
  readonly selecionado: boolean | undefined;
  readonly aoSelecionar: (id: number) => void;
}

/** An order in the list of trips. It is only drawn anew if it has changed itself. */
export const PedidoListItem = memo(function PedidoListItem({
  pedido,
  aoTocar,
  selecionado,
  aoSelecionar,
}: PedidoListItemProps) {
  const [primeiro] = servicosDoPedido(pedido);
  const titulo = tituloDoPedido(pedido);
  const quando = primeiro && `${primeiraParte(primeiro.origem)}\n${formatarDataHora(primeiro.dataInicio)}`;
  return (
    <ItemSelecionavel titulo={titulo} selecionado={selecionado} aoSelecionar={() => aoSelecionar(pedido.id)}>
      <CardArredondado
        inicio={
          <TipoDeServicoTag
            tipoDeServico={pedido.tipoDeServico}
            corDoFundo={AppPalette.fundoClaro}
            tamanho={24}
          />
        }
        titulo={titulo}
        subtitulo={
          <Text style={estilos.detalhe}>{[`#${pedido.id}`, quando].filter(Boolean).join(' · ')}</Text>
        }
        fim={precoDoPedido(pedido)}
        status={statusDeExibicao(pedido, useAgora('minuto'))}
        aoTocar={() => aoTocar(pedido)}
      />
    </ItemSelecionavel>
  );
});

const estilos = StyleSheet.create({
  // This text is never cut: people need to read all of it.
  detalhe: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, lineHeight: 17, color: AppPalette.textoCinza },
});
