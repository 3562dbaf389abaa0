import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { valorDoItem } from '#/features/planos/cartoes/valorDoItem';
import type { PlanoEvent } from '#/features/planos/plano/PlanoBloc';
import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import type { NomeDoIcone } from '#/ui/componentes/icone';
import { HeaderModalBottomSheetAndDialog } from '#/ui/dialogos/HeaderModalBottomSheetAndDialog';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarData } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { StatusChip } from '#/ui/status/StatusChip';
import { AcoesDoItem } from './AcoesDoItem';

export interface ItemPlanoModalProps {
  readonly item: ItemDePlano;
  readonly plano: Plano;
  /** What the sheet leads on to: the plan where it isn't on screen, the trip of a travel service. */
  readonly atalho?: 'plano' | 'servico' | undefined;
  /** Of the plan's bloc, where one shows the plan. */
  readonly enviar?: ((evento: PlanoEvent) => void) | undefined;
}

export function ItemPlanoModal(props: ItemPlanoModalProps) {
  const { item, plano, atalho } = props;
  const { primaria, sobrePrimaria } = usePaleta();
  const icone = (atalho === 'servico' ? item.servico?.tipo : item.tipo?.categoria) ?? '';
  return (
    <View>
      <View style={estilos.cabecalho}>
        <HeaderModalBottomSheetAndDialog
          cor={primaria}
          inicio={
            <View style={estilos.icone}>
              <IconeTipoItem tipo={icone} tamanho={28} cor={sobrePrimaria} />
            </View>
          }
          meio={
            <View style={estilos.textos}>
              <Text role="heading" style={[estilos.nome, { color: sobrePrimaria }]}>
                {item.nome}
              </Text>
              {item.tipo && <Text style={[estilos.tipo, { color: sobrePrimaria }]}>{item.tipo.nome}</Text>}
            </View>
          }
        />
      </View>
      <View style={estilos.valor}>
        <Text style={estilos.quantia}>{valorDoItem(item)}</Text>
        <StatusChip status={item.status} />
      </View>
      <View style={estilos.dados}>
        <Dado icone="event" texto={periodoDe(item)} />
        <Dado icone="list-alt" texto={`${translate('plano')} - #${item.idPlano ?? plano.id}`} />
        <Dado icone="person-outline" texto={plano.favorecido.nome} />
      </View>
      <AcoesDoItem {...props} />
    </View>
  );
}

function periodoDe({ data, dataFim = data }: ItemDePlano): string {
  const [de, ate] = [formatarData(data), formatarData(dataFim)];
  return de === ate ? de : `${de} - ${ate}`;
}

const Dado = ({ icone, texto }: { readonly icone: NomeDoIcone; readonly texto: string }) => (
  <View style={estilos.dado}>
    <MaterialIcons aria-hidden name={icone} size={24} color={AppPalette.textoCinza} />
    <Text style={estilos.texto}>{texto}</Text>
  </View>
);

const estilos = StyleSheet.create({
  cabecalho: { paddingHorizontal: 16 },
  icone: { alignSelf: 'center', paddingHorizontal: 16 },
  textos: { gap: 2, paddingVertical: 8 },
  nome: { ...estilosDeTexto.titleMedium, ...fonte(700), lineHeight: 20 },
  tipo: { ...estilosDeTexto.bodyMedium },
  valor: { alignItems: 'center', gap: 6, paddingTop: 20 },
  quantia: { ...estilosDeTexto.headlineMedium, ...fonte(700), color: AppPalette.preto87 },
  dados: { gap: 16, padding: 24 },
  dado: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  texto: { ...estilosDeTexto.bodyLarge, flex: 1, lineHeight: 20, color: AppPalette.preto87 },
});
