import { useContext, useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';
import Svg, { Circle, G } from 'react-native-svg';
import { translate } from '#/core/i18n/traducoes';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { MovimentoReduzido } from '#/ui/sobreposicoes/useTransicao';
import type { Fatia } from './dadosDoGrafico';

/** A line as wide as its circle's diameter fills the circle, and its dashes are the slices. */
const RAIO = 25;
const VOLTA = 2 * Math.PI * RAIO;
/** Keeps slices of similar colours apart. */
const FRESTA = 1;

/** What was spent on what, as a pie. */
export function GraficoDeDespesas({ fatias }: { readonly fatias: readonly Fatia[] }) {
  const abertura = useAbertura();
  const soma = fatias.reduce((total, fatia) => total + fatia.total, 0);
  let inicio = 0;
  const partes = fatias.map(({ nome, total }, indice) => {
    const parte = { nome, inicio, fracao: total / soma, cor: AppPalette.graficos[indice] };
    inicio += parte.fracao;
    return parte;
  });
  const semFresta = (arco: number) => (partes.length > 1 ? arco - Math.min(FRESTA, arco / 2) : arco);
  const resumo = partes.map(({ nome, fracao }) => `${nome} ${porcentagem(fracao)}`).join(', ');
  return (
    <View role="img" aria-label={`${translate('despesa_por_categoria')}: ${resumo}`} style={estilos.grafico}>
      <Svg width={120} height={120} viewBox="0 0 100 100">
        {/* The largest slice begins at the top. */}
        <G rotation={-90} origin="50, 50">
          {partes.map(({ inicio, fracao, cor }) => (
            <Circle
              key={inicio}
              cx={50}
              cy={50}
              r={RAIO}
              fill="none"
              stroke={cor ?? 'none'}
              strokeWidth={2 * RAIO}
              strokeDasharray={[semFresta(VOLTA * fracao * abertura), VOLTA]}
              strokeDashoffset={-VOLTA * inicio * abertura}
            />
          ))}
        </G>
      </Svg>
      <View style={estilos.legenda}>
        {partes.map(({ nome, inicio, fracao, cor }) => (
          <View key={inicio} style={estilos.entrada}>
            <View style={[estilos.marca, { backgroundColor: cor }]} />
            <Text style={estilos.nome}>{nome}</Text>
            <Text style={estilos.fracao}>{porcentagem(fracao)}</Text>
          </View>
        ))}
      </View>
    </View>
  );
}

const porcentagem = (fracao: number): string => (fracao < 0.01 ? '<1%' : `${Math.round(fracao * 100)}%`);

/** From 0 to 1 as the pie opens. */
function useAbertura(): number {
  const parado = useContext(MovimentoReduzido);
  const [abertura, definir] = useState(0);
  useEffect(() => {
    const valor = new Animated.Value(0);
    valor.addListener(({ value }) => definir(value));
    const animacao = Animated.timing(valor, {
      toValue: 1,
      duration: 800,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: false,
    });
    animacao.start();
    return () => animacao.stop();
  }, []);
  return parado ? 1 : abertura;
}

const estilos = StyleSheet.create({
  grafico: { flexDirection: 'row', alignItems: 'center', gap: 32 },
  legenda: { flex: 1, gap: 10 },
  entrada: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  marca: { width: 12, height: 12, borderRadius: 6 },
  nome: { ...fonte(700), fontSize: 12, flex: 1, color: AppPalette.preto87 },
  fracao: { ...estilosDeTexto.bodyMedium, color: AppPalette.textoCinza },
});
