import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { fonte } from '#/ui/fontes';
import { usePaleta } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';

export interface RespostasDoDialogo<R> {
  /** The dialog's result for "yes"; true when not given. */
  readonly valor?: R | undefined;
  readonly sim?: string | undefined;
  readonly nao?: string | undefined;
  /** For a "yes" that loses something for good: its button is red and comes second. */
  readonly perigosa?: boolean | undefined;
}

/** The two buttons at the end of a dialog. The result of "no" is false. */
export function DialogoSimNao<R>({
  valor,
  sim = translate('sim'),
  nao = translate('nao'),
  perigosa = false,
}: RespostasDoDialogo<R>) {
  const fechar = useFechar();
  const { erro } = usePaleta();
  if (perigosa) {
    return (
      <View style={estilos.perigosa}>
        <Botao mode="outlined" labelStyle={estilos.resposta} onPress={() => fechar(false)}>
          {nao}
        </Botao>
        <Botao
          mode="contained"
          buttonColor={erro}
          labelStyle={estilos.resposta}
          onPress={() => fechar(valor ?? true)}
        >
          {sim}
        </Botao>
      </View>
    );
  }
  return (
    <View style={estilos.botoes}>
      <Botao labelStyle={estilos.texto} onPress={() => fechar(valor ?? true)}>
        {sim}
      </Botao>
      <Botao labelStyle={estilos.texto} onPress={() => fechar(false)}>
        {nao}
      </Botao>
    </View>
  );
}

const estilos = StyleSheet.create({
  // Two long labels stand one above the other.
  botoes: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 56 },
  perigosa: { gap: 12, marginTop: 12 },
  resposta: { ...fonte(700), fontSize: 15, letterSpacing: 0.5 },
  texto: fonte(700),
});
