import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { fonte } from '#/ui/fontes';
import { useFechar } from '#/ui/sobreposicoes/contexto';

export interface RespostasDoDialogo<R> {
  /** What "yes" answers; true when not given. */
  readonly valor?: R | undefined;
  readonly sim?: string | undefined;
  readonly nao?: string | undefined;
}

/** The two answers at the end of a dialog. "No" answers false. */
export function DialogoSimNao<R>({
  valor,
  sim = translate('sim'),
  nao = translate('nao'),
}: RespostasDoDialogo<R>) {
  const fechar = useFechar();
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
  // Long answers stand one above the other.
  botoes: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 56 },
  texto: fonte(700),
});
