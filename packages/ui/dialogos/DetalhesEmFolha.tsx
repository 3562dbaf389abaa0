/*
 * Stacks a coloured header, the amount with its status chip, a list of facts and the caller's own
 * content. It holds no state and does no formatting: amount, status and facts arrive as finished
 * values and are drawn in the order given. Missing facts and a missing subtitle leave no gap,
 * because their elements aren't created at all.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { NomeDoIcone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { StatusChip } from '#/ui/status/StatusChip';
import { HeaderModalBottomSheetAndDialog } from './HeaderModalBottomSheetAndDialog';

interface DetalhesEmFolhaProps {
  /**
   * A finished element here, unlike the `icone` of a `Dado`, which is a name that this component
   * draws itself.
   */
  readonly icone: ReactNode;
  readonly titulo: string;
  /**
   * Only `undefined` leaves the line out; an empty string would still draw a `Text` and take up
   * room.
   */
  readonly subtitulo?: string | undefined;
  readonly quantia: string;
  /**
   * Handed to `StatusChip` as it is, so it must be a value which that component understands.
   */
  readonly status: string;
  readonly dados: readonly Dado[];
  /** Content below the details, mostly buttons. */
  readonly children: ReactNode;
}

interface Dado {
  /**
   * Also the React key of the line, so two facts in one sheet must not share an icon.
   */
  readonly icone: NomeDoIcone;
  /** The line isn't shown without a text. */
  readonly texto: string | undefined;
}

/** The contents of a sheet on something that costs money: its name, amount, status and further facts. */
export function DetalhesEmFolha({
  icone,
  titulo,
  subtitulo,
  quantia,
  status,
  dados,
  children,
}: DetalhesEmFolhaProps) {
  // Renamed to `color` so that `{ color }` can serve directly as a style for the header's texts.
  const { primaria, sobrePrimaria: color } = usePaleta();
  return (
    <View>
      <View style={estilos.cabecalho}>
        <HeaderModalBottomSheetAndDialog
          cor={primaria}
          inicio={<View style={estilos.icone}>{icone}</View>}
          meio={
            <View style={estilos.textos}>
              <Text role="heading" style={[estilos.titulo, { color }]}>
                {titulo}
              </Text>
              {subtitulo !== undefined && <Text style={[estilos.subtitulo, { color }]}>{subtitulo}</Text>}
            </View>
          }
        />
      </View>
      <View style={estilos.valor}>
        <Text style={estilos.quantia}>{quantia}</Text>
        <StatusChip status={status} />
      </View>
      <View style={estilos.dados}>
        {dados.map(
          ({ icone: nome, texto }) =>
            texto !== undefined && (
              <View key={nome} style={estilos.dado}>
                <MaterialIcons aria-hidden name={nome} size={24} color={AppPalette.textoCinza} />
                <Text style={estilos.texto}>{texto}</Text>
              </View>
            ),
        )}
      </View>
      {children}
    </View>
  );
}

/**
 * `flex: 1` on `texto` lets a long fact wrap in the room beside its icon instead of running past
 * the edge.
 */
const estilos = StyleSheet.create({
  cabecalho: { paddingHorizontal: 16 },
  icone: { alignSelf: 'center', paddingHorizontal: 16 },
  textos: { gap: 2, paddingVertical: 8 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(700), lineHeight: 20 },
  subtitulo: { ...estilosDeTexto.bodyMedium },
  valor: { alignItems: 'center', gap: 6, paddingTop: 20 },
  quantia: { ...estilosDeTexto.headlineMedium, ...fonte(700), color: AppPalette.preto87 },
  dados: { gap: 16, padding: 24 },
  dado: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  texto: { ...estilosDeTexto.bodyLarge, flex: 1, lineHeight: 20, color: AppPalette.preto87 },
});
