/*
 * Shows a scrollable help page in which translated paragraphs alternate with the real components
 * of the approvals list. The summary card and its three parts, shown one by one below it, read the
 * same constant, so their figures agree. The plan card appears three times, collapsed, expanded
 * and with one violated policy, and each is derived from the same sample plan.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import { CartaoDeAutorizacao } from '#/features/autorizacoes/lista/AutorizacaoPlanoCard';
import { confirmarAutorizacao } from '#/features/autorizacoes/lista/autorizarPlano';
import {
  CartaoDoResumo,
  Favorecidos,
  Itens,
  SaldoPendente,
} from '#/features/autorizacoes/lista/ResumoAutorizacoes';
import { Divisor } from '#/ui/cartoes/Divisor';
import { IniciaisEmCirculo } from '#/ui/cartoes/IniciaisEmCirculo';
import { Cartao } from '#/ui/componentes/Cartao';
import { TelaComTitulo } from '#/ui/componentes/TelaComTitulo';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { exibirSnackBar } from '#/ui/mensagens/mensagens';
import { AppPalette } from '#/ui/paleta';
import { planoDeExemplo } from './planoDeExemplo';

/**
 * `as const` makes each balance a pair of currency and amount; without it the pair would widen to
 * an array of strings or numbers.
 */
const RESUMO = { saldos: [['BRL', 500]], favorecidos: 4, itens: 5 } as const;

/** Explains the screen of approvals, using its own components with examples in them. */
export function AutorizacoesAjudaPage() {
  // The inset is added to the padding at the end of the content, so the last card can scroll clear
  // of the system's bar: an inset of 34 gives 58.
  const { bottom } = useSafeAreaInsets();
  return (
    <TelaComTitulo titulo={translate('ajuda_autorizacoes')}>
      <ScrollView contentContainerStyle={[estilos.conteudo, { paddingBottom: bottom + 24 }]}>
        <Text role="heading" style={estilos.cabecalho}>
          {translate('autorizacoes')}
        </Text>
        <CartaoDoResumo resumo={RESUMO} />
        <Paragrafo texto="explicacao_autorizacoes_part1" />
        <Secao titulo="saldo_pendente">
          <Cartao style={estilos.amostra}>
            <SaldoPendente saldos={RESUMO.saldos} />
          </Cartao>
          <Paragrafo texto="explicacao_autorizacoes_part2" />
        </Secao>
        <Secao titulo="favorecidos">
          <Paragrafo texto="explicacao_autorizacoes_part3" />
          <Cartao style={[estilos.amostra, estilos.comMargem]}>
            <Favorecidos numero={RESUMO.favorecidos} />
          </Cartao>
        </Secao>
        <Secao titulo="itens">
          <Paragrafo texto="explicacao_autorizacoes_part4" />
          <Cartao style={[estilos.amostra, estilos.comMargem]}>
            <Itens numero={RESUMO.itens} />
          </Cartao>
        </Secao>
        <Secao titulo="planos">
          <Paragrafo texto="explicacao_autorizacoes_part5" />
          <Paragrafo texto="explicacao_autorizacoes_part6" />
          <ExemploAutorizacaoPlanoCard />
          <Paragrafo texto="explicacao_autorizacoes_part7" />
          <ExemploAutorizacaoPlanoCard expandido />
        </Secao>
        <Secao titulo="explicacao_autorizacoes_part8">
          <Paragrafo texto="explicacao_autorizacoes_part9" />
          <ExemploAutorizacaoPlanoCard quantidadeViolada={1} />
        </Secao>
      </ScrollView>
    </TelaComTitulo>
  );
}

interface SecaoProps {
  /**
   * A translation key and not a text, so a key named like a paragraph can serve as a heading too.
   */
  readonly titulo: ChaveDeTraducao;
  readonly children: ReactNode;
}
/**
 * The fragment adds no view of its own, so divider, heading and content each become direct
 * children of the scroll content and get its gap of 16.
 */
const Secao = ({ titulo, children }: SecaoProps) => (
  <>
    <Divisor />
    <Text role="heading" style={estilos.titulo}>
      {translate(titulo)}
    </Text>
    {children}
  </>
);

const Paragrafo = ({ texto }: { readonly texto: ChaveDeTraducao }) => (
  <Text style={estilos.paragrafo}>{translate(texto)}</Text>
);

interface ExemploProps {
  readonly expandido?: boolean;
  /**
   * Changes the plan that the card draws; both button handlers go on using the sample itself.
   */
  readonly quantidadeViolada?: number;
}

/** An example of a card. Its buttons do nothing. */
const ExemploAutorizacaoPlanoCard = ({ expandido = false, quantidadeViolada = 0 }: ExemploProps) => (
  <CartaoDeAutorizacao
    plano={planoDeExemplo.copyWith({ quantidadePoliticasVioladas: quantidadeViolada })}
    expandidoInicialmente={expandido}
    avatar={<IniciaisEmCirculo {...planoDeExemplo.favorecido} />}
    autorizando={false}
    aoAutorizar={() => void confirmarAutorizacao(planoDeExemplo)}
    aoVerDetalhes={() =>
      exibirSnackBar(preencherParametros(translate('exemplo_detalhes'), [String(planoDeExemplo.id)]))
    }
  />
);

const { preto87 } = AppPalette;
/**
 * The order of the spreads matters: sizes 24 and 16 come after the shared text styles and so
 * replace theirs.
 */
const estilos = StyleSheet.create({
  conteudo: { gap: 16, padding: 16 },
  cabecalho: { ...estilosDeTexto.headlineMedium, ...fonte(700), fontSize: 24, color: preto87 },
  titulo: { ...estilosDeTexto.titleLarge, ...fonte(700), fontSize: 16, color: preto87 },
  paragrafo: { ...estilosDeTexto.bodyLarge, lineHeight: 22, color: preto87 },
  amostra: { overflow: 'hidden' },
  comMargem: { padding: 12 },
});
