/*
 * Lays out the card that hotels and rented cars share: a head with picture, name, price and
 * status, then the caller's own rows, then traveller, company and plan. The callers supply name,
 * picture and rows, because these depend on the kind of service; the remaining values are read
 * from the order.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { statusDeExibicao } from '#/features/viagens/dados/regrasDoPedido';
import { precoDoPedido } from '#/features/viagens/pedido/textosDoPedido';
import type { Pedido } from '#/models/pedidos';
import { Cartao } from '#/ui/componentes/Cartao';
import { Dado } from '#/ui/componentes/Dado';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { StatusChip } from '#/ui/status/StatusChip';
import { useAgora } from '#/ui/useAgora';
import { ImagemDoFornecedor } from './ImagemDoFornecedor';

interface FichaDoFornecedorProps {
  readonly pedido: Pedido;
  readonly nome: string;
  /** The file name of the supplier's picture. */
  readonly imagem: string;
  /** Content that only this kind of service has. */
  readonly children: ReactNode;
}

/** The details of a hotel or a rented car that people need at the counter. */
export function FichaDoFornecedor({ pedido, nome, imagem, children }: FichaDoFornecedorProps) {
  // These may be missing or empty, which the rows below allow for.
  const { passageiros, empresa, idPlano } = pedido;
  // `children` stand between the head and the common rows. Only the first passenger is named, and
  // an empty list gives no value instead of an error. The plan's number gets a "#", so 12 becomes
  // "#12". `useAgora` is a hook within the markup: the chip can't become conditional without
  // moving that call up.
  return (
    <Cartao style={estilos.ficha}>
      <View style={estilos.cabecalho}>
        <ImagemDoFornecedor arquivo={imagem} largura={84} altura={64} />
        <View style={estilos.textos}>
          <Text role="heading" style={estilos.nome}>
            {nome}
          </Text>
          <View style={estilos.linha}>
            <Text style={estilos.preco}>{precoDoPedido(pedido)}</Text>
            <StatusChip status={statusDeExibicao(pedido, useAgora('minuto'))} />
          </View>
        </View>
      </View>
      {children}
      <Dado icone="person-outline" rotulo="viajante" valor={passageiros[0]?.nomeCompleto} />
      <Dado icone="business" rotulo="empresa" valor={empresa?.nome} />
      <Dado icone="list-alt" rotulo="plano" valor={idPlano ? `#${idPlano}` : undefined} />
    </Cartao>
  );
}

/**
 * In `nome` and `preco` the order of the spreads counts: the later font and the single values
 * replace what the text style sets. `textos` takes the width that the picture leaves, and `linha`
 * wraps, so a long price pushes the status onto the next line instead of out of the card.
 */
const estilos = StyleSheet.create({
  ficha: { gap: 16, padding: 16, borderColor: AppPalette.preto12 },
  cabecalho: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  textos: { flex: 1, gap: 6 },
  nome: { ...estilosDeTexto.headlineSmall, ...fonte(700), lineHeight: 24, color: AppPalette.preto87 },
  linha: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  preco: { ...estilosDeTexto.titleMedium, ...fonte(700), letterSpacing: 0, color: AppPalette.preto87 },
});
