import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { icones } from '#/ui/icones';
import { usePaleta } from '#/ui/paleta';
import { DesenhoDoGlifo } from './DesenhoDoGlifo';
import { iconePorTipo } from './glifos';

const desenhos = new Map<string, ImageSourcePropType>(
  Object.entries({
    pagamento: icones.pagamento,
    devolucao: icones.pagamento,
    pagamentoTelaPagamentos: icones.pagamentoTelaPagamentos,
    devolucaoTelaPagamentos: icones.devolucaoTelaPagamentos,
    autorizacoesTravelValor: icones.autorizacoesTravelValor,
    google: icones.google,
    '99POP': icones.car99,
    UBERX: icones.carUber,
    '99TAXI': icones.carTaxi,
    'Táxi Comum': icones.carTaxi,
    '99COMFORT': icones.car99Comfort,
    UBERCOMFORT: icones.carUberComfort,
    '99DELIVERY': icones.car99,
    marcador_localizacao: icones.marcador_localizacao,
  }),
);

/** Pictures of a single colour, which take the colour of the text around them. */
const silhuetas = new Map<string, ImageSourcePropType>(
  Object.entries({
    saindoDeCasaIcon: icones.saindo_de_casa,
    voltandoPraCasaIcon: icones.voltando_pra_casa,
    highlightLinkIcon: icones.highlightLink,
  }),
);

interface IconeTipoItemProps {
  /** The back-end's word for an item, a service, a way to pay or a kind of ride. */
  readonly tipo: string;
  readonly tamanho?: number | undefined;
  readonly cor?: string | undefined;
  /** Turns the icon by 45 degrees to the left, as for a plane that takes off. */
  readonly girado?: boolean | undefined;
  /** Puts the icon into a circle of this colour. */
  readonly corDoFundo?: string | undefined;
  /** For rides: one without a category shows a car. */
  readonly corrida?: boolean | undefined;
}

/** The icon for a kind of item. Lists have many of them, so most are one view and a letter. */
export function IconeTipoItem({ tipo, tamanho = 30, cor, girado, corDoFundo, corrida }: IconeTipoItemProps) {
  const { textoCinza } = usePaleta();
  const silhueta = silhuetas.get(tipo);
  const desenho = silhueta ?? desenhos.get(tipo || (corrida ? '99POP' : ''));
  const emVolta = [corDoFundo && [estilos.disco, { backgroundColor: corDoFundo }], girado && estilos.girado];
  if (!desenho) {
    const glifo = iconePorTipo(tipo);
    return <DesenhoDoGlifo glifo={glifo} tamanho={tamanho} cor={cor ?? textoCinza} estilo={emVolta} />;
  }
  const imagem = (
    <Image
      aria-hidden
      source={desenho}
      resizeMode="contain"
      style={{ width: tamanho, height: tamanho }}
      {...(silhueta && { tintColor: cor ?? textoCinza })}
    />
  );
  return girado || corDoFundo ? <View style={emVolta}>{imagem}</View> : imagem;
}

const estilos = StyleSheet.create({
  disco: { boxSizing: 'content-box', padding: 8, borderRadius: 100, alignSelf: 'flex-start' },
  girado: { transform: [{ rotate: '-45deg' }] },
});
