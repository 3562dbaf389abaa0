import { memo, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ItemDePlano } from '#/models/despesas';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarData, formatarValorComMoeda } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette, usePaleta } from '#/ui/paleta';

interface LinhaDoItemProps {
  readonly item: ItemDePlano;
  /** For `IconeTipoItem`. */
  readonly icone: string;
  /** The plan's currency. */
  readonly moeda: string;
  readonly tipo?: string | undefined;
  /** Under the dates. */
  readonly rodape?: ReactNode;
  readonly aoTocar: (item: ItemDePlano) => void;
}

/** Something planned or booked, with what it comes to in the plan's currency. */
export const LinhaDoItem = memo(function LinhaDoItem({
  item,
  icone,
  moeda,
  tipo,
  rodape,
  aoTocar,
}: LinhaDoItemProps) {
  const { secundaria } = usePaleta();
  const { valorBase, totalConvertido = valorBase } = item.valor;
  return (
    <Pressable role="button" onPress={() => aoTocar(item)}>
      <CardArredondado
        inicio={<IconeTipoItem tipo={icone} tamanho={24} cor={secundaria} />}
        titulo={
          <View style={estilos.textos}>
            <Text numberOfLines={2} style={estilos.nome}>
              {item.nome || '<Não Identificado>'}
            </Text>
            {tipo && <Text style={estilos.detalhe}>{tipo}</Text>}
            <Text style={estilos.detalhe}>{periodoDe(item)}</Text>
            {rodape}
          </View>
        }
        fim={<Text style={estilos.valor}>{formatarValorComMoeda(totalConvertido, moeda)}</Text>}
      />
    </Pressable>
  );
});

const periodoDe = ({ data, dataFim }: ItemDePlano): string =>
  formatarData(data) + (dataFim ? ` a ${formatarData(dataFim)}` : '');

const { preto87, textoCinza } = AppPalette;
const estilos = StyleSheet.create({
  textos: { gap: 4 },
  nome: { ...estilosDeTexto.titleMedium, lineHeight: 19, color: preto87 },
  detalhe: { ...estilosDeTexto.bodyMedium, lineHeight: 16, color: textoCinza },
  valor: { ...estilosDeTexto.titleMedium, ...fonte(500), color: preto87, textAlign: 'right' },
});
