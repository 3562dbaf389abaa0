import { Pressable, StyleSheet, Text } from 'react-native';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import {
  podeVincularAPlano,
  servicoParaVincular,
} from '#/features/viagens/vincular_servico/servicoParaVincular';
import type { Pedido } from '#/models/pedidos';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';

/** Under a card, as long as no plan has the order. */
export function VincularAPlanoButton({ pedido }: { readonly pedido: Pedido }) {
  const [{ usuario }] = useBloc(UsuarioBloc);
  const { primaria } = usePaleta();
  if (!usuario || !podeVincularAPlano(pedido, usuario)) return null;
  return (
    <Pressable
      role="button"
      onPress={() => void abrirRota('/vincular_servico', { servicos: [servicoParaVincular(pedido)] })}
      style={({ pressed }) => [estilos.botao, pressed && estilos.tocado]}
    >
      {icone('link')({ size: 20, color: primaria })}
      <Text style={[estilos.texto, { color: primaria }]}>{translate('vincular_a_plano')}</Text>
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  botao: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 44,
    borderTopWidth: 1,
    borderColor: AppPalette.preto12,
  },
  tocado: { backgroundColor: AppPalette.preto12 },
  texto: { ...estilosDeTexto.titleMedium, ...fonte(500) },
});
