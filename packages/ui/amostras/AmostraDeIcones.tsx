/*
 * Draws the app's icons, service tags and status chips next to each other. The glyphs and the
 * statuses are read from the tables the app itself uses, so a new entry there shows up without a
 * change here; the other names are listed by hand.
 */
import { StyleSheet, Text, View } from 'react-native';
import { estilosDeTexto } from '#/ui/fontes';
import { glifos } from '#/ui/icones/glifos';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { TipoDeServicoTag } from '#/ui/icones/TipoDeServicoTag';
import { usePaleta } from '#/ui/paleta';
import { EtiquetaColorida } from '#/ui/status/EtiquetaColorida';
import { StatusChip } from '#/ui/status/StatusChip';

/**
 * Each name is also a React key and so must be unique. These icons get the primary colour, whereas
 * those in the grid above them get no colour.
 */
const DESENHOS = [
  'pagamento',
  'pagamentoTelaPagamentos',
  'devolucaoTelaPagamentos',
  'autorizacoesTravelValor',
  'google',
  '99POP',
  'UBERX',
  '99TAXI',
  '99COMFORT',
  'UBERCOMFORT',
  'marcador_localizacao',
  'saindoDeCasaIcon',
  'voltandoPraCasaIcon',
  'highlightLinkIcon',
];
const SERVICOS = ['Aereo', 'Hotel', 'Carro', 'Rodoviario', 'Taxi', 'Seguro', 'Plano', 'Despesa'];

/**
 * The grid adds "Despesa" to the names from `glifos`. The label under each icon is the very name
 * to pass to `IconeTipoItem`.
 */
export function AmostraDeIcones() {
  const { primaria, status, fundoClaro, material } = usePaleta();
  return (
    <>
      <View style={estilos.grade}>
        {[...Object.keys(glifos), 'Despesa'].map((tipo) => (
          <View key={tipo} style={estilos.icone}>
            <IconeTipoItem tipo={tipo} />
            <Text numberOfLines={1} style={estilosDeTexto.labelSmall}>
              {tipo}
            </Text>
          </View>
        ))}
      </View>
      <View style={estilos.linha}>
        {DESENHOS.map((tipo) => (
          <IconeTipoItem key={tipo} tipo={tipo} cor={primaria} />
        ))}
      </View>
      <View style={estilos.linha}>
        {SERVICOS.map((tipo) => (
          <TipoDeServicoTag key={tipo} tipoDeServico={tipo} tamanho={20} corDoFundo={fundoClaro} />
        ))}
      </View>
      <View style={estilos.linha}>
        {Object.keys(status).map((palavra) => (
          <StatusChip key={palavra} status={palavra} />
        ))}
        <EtiquetaColorida texto="Sem política" cor={material.vermelho} />
      </View>
    </>
  );
}

/**
 * A width of 20% puts five icons in a row. The grid therefore has only a `rowGap`: a gap between
 * columns would push the sum past 100% and wrap the fifth icon. The padding inside each cell keeps
 * the labels apart.
 */
const estilos = StyleSheet.create({
  grade: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 16 },
  icone: { width: '20%', alignItems: 'center', gap: 4, paddingHorizontal: 2 },
  linha: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
});
