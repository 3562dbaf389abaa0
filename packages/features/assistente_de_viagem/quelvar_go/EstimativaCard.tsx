/*
 * Shows one ride estimate as a card: provider and category, the time at which the car would
 * arrive, and the lowest price. The arrival is worked out from the current time when the card is
 * drawn, not taken from the estimate. A tap passes the estimate's link to `abrirProvedor`, which
 * shows a message if it can't be opened.
 */
import { StyleSheet, Text, View } from 'react-native';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { LogoDoProvedor } from '#/features/assistente_de_viagem/quelvar_go/LogoDoProvedor';
import type { EstimativaDeCorrida } from '#/models/corridas';
import { links } from '#/platform/links';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarHora, formatarValorComMoeda } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { AppPalette } from '#/ui/paleta';
import { useAgora } from '#/ui/useAgora';

/** The providers' own names for categories that the back-end names otherwise. */
const NOMES = new Map([
  ['99POP', '99Pop'],
  ['99TAXI', '99Táxi'],
  ['99COMFORT', '99Comfort'],
  ['99DELIVERY', '99Delivery'],
  ['UBERCOMFORT', 'Uber Comfort'],
  ['UBERX', 'UberX'],
]);

async function abrirProvedor(link: string): Promise<void> {
  // Only spaces are replaced, so "Rua A" becomes "Rua%20A" while escapes already in the link stay
  // as they are. Escaping the whole link would turn their "%" into "%25".
  if (!(await links.abrirUrlExterna(link.replaceAll(' ', '%20')))) {
    exibirSnackBarFalha(translate('falha_abrir_app_de_corrida'));
  }
}

/** The price of a ride with one provider, and the time until its car arrives. A tap opens the provider's app. */
export function EstimativaCard({ estimativa }: { readonly estimativa: EstimativaDeCorrida }) {
  // `tempo` and `deep_link` may be missing: the card then has no arrival line or doesn't react to
  // taps. A `tempo` of 0 still gets its line, as the check is for `undefined`.
  const { provedor = '', categoria = '', preco, tempo, deep_link } = estimativa;
  // At 14:50, a `tempo` of 12 gives an arrival at 15:02.
  const agora = useAgora('minuto');
  return (
    <CardArredondado
      inicio={<LogoDoProvedor provedor={provedor} />}
      titulo={
        <View style={estilos.linha}>
          <Text style={estilos.nome}>{NOMES.get(categoria) ?? categoria}</Text>
          <IconeTipoItem corrida tipo={categoria} tamanho={20} />
        </View>
      }
      subtitulo={
        tempo === undefined
          ? undefined
          : preencherParametros(translate('carro_chega_as'), [formatarHora(agora.mais({ minutos: tempo }))])
      }
      fim={
        <View style={estilos.fim}>
          <Text style={estilos.aPartirDe}>{translate('a_partir_de')}</Text>
          <Text style={estilos.preco}>{formatarValorComMoeda(preco.menor, preco.moeda)}</Text>
        </View>
      }
      aoTocar={deep_link ? () => void abrirProvedor(deep_link) : undefined}
    />
  );
}

const { preto87, textoCinza } = AppPalette;
/**
 * `nome` may shrink, so that a long category name leaves room for the icon beside it.
 */
const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  nome: { ...estilosDeTexto.titleMedium, ...fonte(500), flexShrink: 1, lineHeight: 19, color: preto87 },
  fim: { alignItems: 'flex-end' },
  aPartirDe: { ...estilosDeTexto.bodyMedium, color: textoCinza },
  preco: { ...estilosDeTexto.titleMedium, ...fonte(700), letterSpacing: 0, color: preto87 },
});
