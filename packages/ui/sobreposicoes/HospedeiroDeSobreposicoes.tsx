/*
 * Stacks what the app shows: the children at the bottom, then the layers in the order of the
 * store, then the tap shield. From the routes and the layers it works out one front layer,
 * `daFrente`; that decides what is hidden from screen readers, where a message goes and when the
 * shield starts anew.
 */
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

/** Shows its children, and over them whatever `mostrar` opens, and messages. The navigator must be inside it. */
export function HospedeiroDeSobreposicoes({ children }: { readonly children: ReactNode }) {
  const sobreposicoes = useSobreposicoes();
  const rotas = useRotas();
  const rota = rotas.at(-1);
  const movimentoReduzido = useMovimentoReduzido();
  // With routes `a` and `b`, a layer opened on `a` is covered and one on `b` isn't. A layer whose
  // route isn't in the list counts as uncovered.
  const estaCoberta = (uma: Sobreposicao) => rotas.includes(uma.rota) && uma.rota !== rota;
  // The last one in the list wins. A layer that is closing is passed over, so what lies below
  // becomes reachable at once.
  const daFrente = sobreposicoes.findLast((uma) => uma.aberta && !estaCoberta(uma));

  const ultimoToque = useRef<Lugar>(undefined);
  // Runs in the capture phase, before the children see the tap, and gives false so that they still
  // get it.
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
        <EscudoDeToques cena={`${rota} ${daFrente?.chave}`} ultimoToque={() => ultimoToque.current} />
      </View>
    </MovimentoReduzido>
  );
}

const estilos = StyleSheet.create({
  app: { flex: 1 },
  // Over a sheet there is no row for a message. It covers the sheet's end, and lets taps through.
  sobreFolha: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'none' },
});
