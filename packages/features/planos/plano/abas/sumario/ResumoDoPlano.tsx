/*
 * Draws the card at the top of the summary, which is one large button. Its only state is aberto,
 * which a tap flips; it sets the title's line limit, the arrow and the Sanfona that holds the
 * details. The start and end dates stay visible in both states.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { Plano } from '#/models/planos';
import { Cartao } from '#/ui/componentes/Cartao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { comInicialMaiuscula, formatarData } from '#/ui/formatadores';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { StatusChip } from '#/ui/status/StatusChip';
import { DetalhesDoPlano } from './DetalhesDoPlano';
import { RotuloValor } from './RotuloValor';
import { Sanfona } from './Sanfona';

/** The plan's title and days. A tap shows all other data. */
export function ResumoDoPlano({ plano }: { readonly plano: Plano }) {
  const [aberto, definirAberto] = useState(false);
  const { secundaria, primaria } = usePaleta();
  // A line limit of 0 means no limit, so an open card shows the full title. A missing creation
  // date skips formatarData and reaches RotuloValor as it is, which then draws nothing. The
  // details lie inside the Pressable, so a tap on them closes the card too. The arrow is hidden
  // from screen readers, as aria-expanded already tells them the state.
  return (
    <Cartao>
      <Pressable
        role="button"
        aria-expanded={aberto}
        onPress={() => definirAberto(!aberto)}
        style={estilos.resumo}
      >
        <View style={estilos.cabecalho}>
          <View style={estilos.textos}>
            <Text numberOfLines={aberto ? 0 : 2} style={[estilos.titulo, { color: secundaria }]}>
              {comInicialMaiuscula(plano.titulo)}
            </Text>
            <View style={estilos.linha}>
              <RotuloValor rotulo="criado_em" valor={plano.dataCriacao && formatarData(plano.dataCriacao)} />
              <View style={estilos.status}>
                <Text style={estilos.rotulo}>{translate('status')}:</Text>
                <StatusChip status={plano.status} />
              </View>
            </View>
          </View>
          <MaterialIcons
            aria-hidden
            name={aberto ? 'expand-less' : 'expand-more'}
            size={28}
            color={primaria}
          />
        </View>
        <Sanfona aberta={aberto}>
          <DetalhesDoPlano plano={plano} />
        </Sanfona>
        <View style={estilos.linha}>
          <RotuloValor rotulo="inicio_vigencia" valor={formatarData(plano.inicio)} />
          <RotuloValor rotulo="fim_vigencia" valor={formatarData(plano.fim)} />
        </View>
      </Pressable>
    </Cartao>
  );
}

/**
 * The title needs flex from textos, or a long one would push the arrow out of the row.
 */
const estilos = StyleSheet.create({
  resumo: { padding: 16 },
  cabecalho: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingBottom: 12 },
  textos: { flex: 1, gap: 8 },
  titulo: { ...estilosDeTexto.titleLarge, ...fonte(700) },
  linha: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 20, rowGap: 6 },
  status: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  rotulo: { ...estilosDeTexto.bodyMedium, ...fonte(700), color: AppPalette.preto87 },
});
