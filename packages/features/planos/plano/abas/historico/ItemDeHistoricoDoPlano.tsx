/*
 * Draws one history entry as a card with the avatar, the user's name, the text of the operation
 * and the moment it happened. The layout depends on the day: an entry of today has its time beside
 * the name, while another one has its date there and its time beside the text. The sole state is
 * the number of text lines, which a tap switches.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { DataHora } from '#/base/DataHora';
import type { HistoricoDoPlano } from '#/models/planos';
import { AvatarUsuarioExpense } from '#/ui/avatares/AvatarUsuarioExpense';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarHora } from '#/ui/formatadores';
import { AppPalette } from '#/ui/paleta';
import { sombra } from '#/ui/sombra';
import { diaEMes } from './diaEMes';

/** An entry of the history. A tap shows the rest of a long text. */
export function ItemDeHistoricoDoPlano({ registro }: { readonly registro: HistoricoDoPlano }) {
  // Doubles as the open flag: 3 means closed and 5 means open, which `aria-expanded` relies on.
  // Change the numbers in all places together. Even an open entry is cut after five lines.
  const [linhas, definirLinhas] = useState(3);
  const { usuarioPlano, operacao } = registro;
  // The time, the date and the check for today all start from this one value, so they can't
  // disagree about the day.
  const data = registro.data.local;
  const hora = formatarHora(data);
  // Worked out while rendering, so an entry that is on screen at midnight keeps its layout until
  // the next render.
  const ehDeHoje = data.mesmoDia(DataHora.agora());
  return (
    <View style={estilos.item}>
      <View style={estilos.avatar}>
        <AvatarUsuarioExpense usuario={usuarioPlano} raio={20} />
      </View>
      <Pressable
        role="button"
        aria-expanded={linhas === 5}
        style={estilos.textos}
        onPress={() => definirLinhas(linhas === 3 ? 5 : 3)}
      >
        <View style={estilos.linha}>
          <Text numberOfLines={2} style={estilos.nome}>
            {usuarioPlano.nome}
          </Text>
          <Text style={estilos.momento}>{ehDeHoje ? hora : diaEMes(data)}</Text>
        </View>
        <View style={estilos.linha}>
          <Text numberOfLines={linhas} style={estilos.operacao}>
            {operacao}
          </Text>
          {!ehDeHoje && <Text style={estilos.momento}>{hora}</Text>}
        </View>
      </Pressable>
    </View>
  );
}

const { branco, preto12, preto87, textoCinza } = AppPalette;
const estilos = StyleSheet.create({
  item: {
    flexDirection: 'row',
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderColor: preto12,
    borderRadius: 12,
    backgroundColor: branco,
  },
  avatar: { alignSelf: 'flex-start', borderRadius: 100, boxShadow: sombra(2, 6, 0.2) },
  textos: { flex: 1, gap: 4, justifyContent: 'center' },
  linha: { flexDirection: 'row', gap: 12 },
  nome: { ...estilosDeTexto.titleMedium, ...fonte(500), flex: 1, color: preto87 },
  momento: { ...estilosDeTexto.bodyMedium, lineHeight: 18, color: textoCinza },
  operacao: { ...estilosDeTexto.bodyMedium, flex: 1, lineHeight: 18, color: textoCinza },
});
