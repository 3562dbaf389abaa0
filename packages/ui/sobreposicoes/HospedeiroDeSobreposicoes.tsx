import { type ReactNode, useRef } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { FaixaDeMensagem } from '#/ui/mensagens/FaixaDeMensagem';
import { useMensagemAtual } from '#/ui/mensagens/mensagens';
import { CamadaModal } from './CamadaModal';
import { EscudoDeToques, type Lugar } from './EscudoDeToques';
import { escondidoSe } from './escondidoSe';
import { type Sobreposicao, useSobreposicoes } from './sobreposicoes';
import { useRotas } from './useRotas';
import { MovimentoReduzido, useMovimentoReduzido } from './useTransicao';

/** Shows what `mostrar` is given, and messages, over its children: the navigator stands in it. */
export function HospedeiroDeSobreposicoes({ children }: { readonly children: ReactNode }) {
  const sobreposicoes = useSobreposicoes();
  const rotas = useRotas();
  const rota = rotas.at(-1);
  const movimentoReduzido = useMovimentoReduzido();
  const estaCoberta = (uma: Sobreposicao) => rotas.includes(uma.rota) && uma.rota !== rota;
  const daFrente = sobreposicoes.findLast((uma) => uma.aberta && !estaCoberta(uma));

  const ultimoToque = useRef<Lugar>(undefined);
  const anotar = ({ nativeEvent: { pageX: x, pageY: y } }: GestureResponderEvent) => {
    ultimoToque.current = { x, y };
    return false;
  };

  const { bottom } = useSafeAreaInsets();
  const mensagem = useMensagemAtual();
  const faixa = mensagem && <FaixaDeMensagem mensagem={mensagem} margem={bottom} />;
  return (
    <MovimentoReduzido value={movimentoReduzido}>
      <View style={estilos.app} onStartShouldSetResponderCapture={anotar}>
        <View style={estilos.app} {...escondidoSe(daFrente !== undefined)}>
          <View style={estilos.app}>{children}</View>
          {mensagem?.lugar === rota && !mensagem?.naTela && faixa}
        </View>
        {sobreposicoes.map((uma) => (
          <CamadaModal
            key={uma.chave}
            sobreposicao={uma}
            naFrente={uma === daFrente}
            coberta={estaCoberta(uma)}
          />
        ))}
        {daFrente && mensagem?.lugar === daFrente.chave && !mensagem.naTela && (
          <View style={estilos.sobreFolha}>{faixa}</View>
        )}
        <EscudoDeToques cena={`${rota} ${daFrente?.chave}`} ultimoToque={ultimoToque} />
      </View>
    </MovimentoReduzido>
  );
}

const estilos = StyleSheet.create({
  app: { flex: 1 },
  // It has no room there; taps go through to what it covers.
  sobreFolha: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'none' },
});
