import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { cidadeDe, precoDoPedido, tituloDoPedido } from '#/features/viagens/cartoes/textosDoPedido';
import { servicosDoPedido, statusDeExibicao } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarDataHora } from '#/ui/formatadores';
import { TipoDeServicoTag } from '#/ui/icones/TipoDeServicoTag';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useAgora } from '#/ui/useAgora';

interface PedidoListItemProps {
  readonly pedido: Pedido;
  readonly aoTocar: (pedido: Pedido) => void;
  /** Whether it is chosen; nothing where nothing can be. */
  readonly selecionado?: boolean | undefined;
  readonly aoSelecionar: (id: number) => void;
}

/** An order in the list of trips. It is drawn anew only when it has changed itself. */
export const PedidoListItem = memo(function PedidoListItem({
  pedido,
  aoTocar,
  selecionado,
  aoSelecionar,
}: PedidoListItemProps) {
  const { primaria } = usePaleta();
  const [primeiro] = servicosDoPedido(pedido);
  const titulo = tituloDoPedido(pedido);
  const quando = primeiro && `${cidadeDe(primeiro.origem)}\n${formatarDataHora(primeiro.dataInicio)}`;
  return (
    <View style={estilos.linha}>
      {selecionado !== undefined && (
        <Pressable
          role="checkbox"
          aria-checked={selecionado}
          aria-label={`${translate('vincular_a_plano')}: ${titulo}`}
          onPress={() => aoSelecionar(pedido.id)}
          style={estilos.caixa}
        >
          {icone(selecionado ? 'check-box' : 'check-box-outline-blank')({
            size: 24,
            color: selecionado ? primaria : AppPalette.textoCinza,
          })}
        </Pressable>
      )}
      <View style={estilos.cartao}>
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
      </View>
    </View>
  );
});

const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', alignItems: 'center' },
  // The cards' margin belongs to it.
  caixa: { width: 44, height: 48, marginLeft: -12, alignItems: 'center', justifyContent: 'center' },
  cartao: { flex: 1 },
  // Where and when somebody travels is never cut.
  detalhe: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, lineHeight: 17, color: AppPalette.textoCinza },
});
