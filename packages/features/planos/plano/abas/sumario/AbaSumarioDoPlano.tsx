/*
 * Draws the summary of a plan as a scrolling column of cards: its main data, the planned and spent
 * totals, the policy counts, the categories and a pie chart. The plan and the category totals come
 * from estado, and everything else is derived from them on each render. Cards without content are
 * left out: the policies decide that for themselves, while the last two are checked here.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { ehViolada, politicasParaExibir } from '#/features/planos/plano/abas/politicas/politicasDoPlano';
import type { TotalDaCategoria } from '#/features/planos/plano/listasDoPlano';
import type { Plano } from '#/models/planos';
import { PaginaQueRola } from '#/ui/componentes/AcoesDaTela';
import { Cartao, ESPACO_ENTRE_CARTOES, MARGEM_DOS_CARTOES } from '#/ui/componentes/Cartao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarValorComMoeda } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette, corDeLetras, usePaleta } from '#/ui/paleta';
import { dadosDoGrafico } from './dadosDoGrafico';
import { GraficoDeDespesas } from './GraficoDeDespesas';
import { ResumoDoPlano } from './ResumoDoPlano';

/** The tab with the plan's data and totals. */
export function AbaSumarioDoPlano({ estado }: AbaDoPlanoProps) {
  const { plano, despesasPorCategoria } = estado;
  const { moeda } = plano;
  const { width } = useWindowDimensions();
  // Can be empty although there are categories, because those with a total of 0 get no slice. The
  // list is then shown without a chart, which also keeps the chart from dividing by a sum of 0.
  const fatias = dadosDoGrafico(despesasPorCategoria);
  // Both amounts are formatted before the size is chosen, as the longer text decides it for the
  // two. With a width of 360, 12 characters give 0.6 * 360 / 12 = 18; 10 characters would give
  // 21.6, which is capped at 20.
  const planejado = formatarValorComMoeda(plano.totalPlanejamento, moeda);
  const gasto = formatarValorComMoeda(plano.totalDespesas, moeda);
  // Small enough for each amount to fit on one line, in half the screen's width.
  const tamanho = Math.min(20, (0.6 * width) / Math.max(planejado.length, gasto.length));
  // The key of a category is taken out before the rest is spread, as Categoria doesn't accept it.
  // Rows after the first get a line above them, so that none appears under the title.
  return (
    <MolduraDaAba estado={estado}>
      <PaginaQueRola contentContainerStyle={estilos.conteudo}>
        <ResumoDoPlano plano={plano} />
        <View style={estilos.totais}>
          <Total rotulo={translate('total_planejamento')} valor={planejado} cor={azul} tamanho={tamanho} />
          <Total
            rotulo={`${translate('total_despesas')} (${moeda})`}
            valor={gasto}
            cor={vermelho}
            tamanho={tamanho}
          />
        </View>
        <Politicas plano={plano} />
        {despesasPorCategoria.length > 0 && (
          <Cartao style={[estilos.cartao, estilos.lista]}>
            <Titulo chave="despesa_por_categoria" />
            {despesasPorCategoria.map(({ chave, ...categoria }, indice) => (
              <View key={chave} style={[estilos.linha, indice > 0 && estilos.outra]}>
                <Categoria {...categoria} moeda={moeda} />
              </View>
            ))}
          </Cartao>
        )}
        {fatias.length > 0 && (
          <Cartao style={estilos.cartao}>
            <GraficoDeDespesas fatias={fatias} />
          </Cartao>
        )}
      </PaginaQueRola>
    </MolduraDaAba>
  );
}

const Titulo = ({ chave }: { readonly chave: ChaveDeTraducao }) => (
  <Text role="heading" style={estilos.titulo}>
    {translate(chave)}
  </Text>
);

interface TotalProps {
  readonly rotulo: string;
  /**
   * Already formatted, since the caller needs its length to choose tamanho.
   */
  readonly valor: string;
  readonly cor: string;
  readonly tamanho: number;
}
function Total({ rotulo, valor, cor, tamanho }: TotalProps) {
  const { fontScale } = useWindowDimensions();
  // The basis grows with the letters: at a scale of 1 both cards and their gap need 140 + 140 + 10
  // = 290, at 1.5 they need 430 and wrap on a narrower row. The padding of 12 replaces the 16 of
  // estilos.cartao because it comes later in the list.
  return (
    <Cartao style={[estilos.cartao, estilos.total, { flexBasis: MENOR_LARGURA_DO_TOTAL * fontScale }]}>
      <Text style={estilos.rotulo}>{rotulo}</Text>
      <Text style={[estilos.valor, { color: corDeLetras(cor), fontSize: tamanho }]}>{valor}</Text>
    </Cartao>
  );
}

/** If a total would be narrower than this, as with large letters, the second one goes below the first. */
const MENOR_LARGURA_DO_TOTAL = 140;

/**
 * Counts the same policies that politicasParaExibir selects for display. The subtraction is right
 * because that filter lets through just 'Cumprida' and 'Violada'; a third status would be counted
 * as fulfilled. Blocked policies are among the violated ones, as ehViolada looks at the status
 * alone.
 */
function Politicas({ plano }: { readonly plano: Plano }) {
  const politicas = politicasParaExibir(plano);
  const violadas = politicas.filter(ehViolada).length;
  const cumpridas = politicas.length - violadas;
  if (politicas.length === 0) return null;
  return (
    <Cartao style={[estilos.cartao, estilos.lista]}>
      <Titulo chave="politicas" />
      {violadas > 0 && (
        <View style={estilos.linha}>
          <IconeTipoItem tipo="PoliticaViolada" tamanho={16} cor={branco} corDoFundo={erro} />
          <Text style={estilos.nome}>
            {violadas} {translate(violadas === 1 ? 'politica_violada' : 'politicas_violadas').toLowerCase()}
          </Text>
        </View>
      )}
      {cumpridas > 0 && (
        <View style={estilos.linha}>
          <IconeTipoItem tipo="PoliticaCumprida" tamanho={16} cor={branco} corDoFundo={verde} />
          <Text style={estilos.nome}>
            {cumpridas}{' '}
            {translate(cumpridas === 1 ? 'politica_cumprida' : 'politicas_cumpridas').toLowerCase()}
          </Text>
        </View>
      )}
    </Cartao>
  );
}

/**
 * Returns a fragment, so the row around it must lay out the three parts. The name takes the free
 * space and is cut to one line, which leaves room for the amount.
 */
function Categoria({
  nome,
  icone,
  total,
  moeda,
}: Omit<TotalDaCategoria, 'chave'> & { readonly moeda: string }) {
  const { primaria } = usePaleta();
  return (
    <>
      <IconeTipoItem tipo={icone} tamanho={20} corDoFundo={AppPalette.fundoClaro} />
      <Text numberOfLines={1} style={estilos.nome}>
        {nome || '-'}
      </Text>
      <Text style={[estilos.totalDaCategoria, { color: primaria }]}>
        {formatarValorComMoeda(total, moeda)}
      </Text>
    </>
  );
}

/**
 * The components above can use these colours because they run only after the whole module has
 * loaded.
 */
const { branco, erro, preto12, preto87, textoCinza, material } = AppPalette;
const { azul, vermelho, verde } = material;
/**
 * The bottom padding of 8 in lista and the 8 below the last row add up to the 16 that the other
 * sides have.
 */
const estilos = StyleSheet.create({
  conteudo: { gap: ESPACO_ENTRE_CARTOES, padding: MARGEM_DOS_CARTOES },
  cartao: { padding: 16 },
  lista: { paddingBottom: 8 },
  totais: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  // Aligns both amounts, even if the text above one of them is longer.
  total: { flexGrow: 1, justifyContent: 'space-between', padding: 12 },
  rotulo: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, lineHeight: 17, color: textoCinza },
  valor: { ...fonte(700), lineHeight: 28 },
  titulo: { ...estilosDeTexto.titleLarge, paddingBottom: 8, color: preto87 },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 8 },
  outra: { borderTopWidth: 1, borderColor: preto12 },
  nome: { ...estilosDeTexto.titleMedium, flex: 1, color: preto87 },
  totalDaCategoria: { ...estilosDeTexto.titleMedium, ...fonte(700) },
});
