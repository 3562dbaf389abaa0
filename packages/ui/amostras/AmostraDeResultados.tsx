import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';

export const AmostraDeResultados = () => (
  <>
    <View style={estilos.painel}>
      <ResultadoContainer tipo="Progresso" titulo="Salvando a despesa" />
    </View>
    <View style={estilos.painel}>
      <ResultadoContainer tipo="Sucesso" titulo="Despesa salva" subtitulo="Plano 4821">
        <Botao labelStyle={estilos.texto}>{translate('confirmar')}</Botao>
      </ResultadoContainer>
    </View>
    <View style={estilos.painel}>
      <ResultadoContainer tipo="Falha" titulo="Não conseguimos salvar a despesa" semAvisoDeAtualizacao />
    </View>
    <View style={estilos.painel}>
      <ResultadoContainer tipo="Alerta" titulo="Nenhum plano vale para esta data" />
    </View>
  </>
);

const estilos = StyleSheet.create({
  painel: { height: 400, borderRadius: 12, overflow: 'hidden' },
  texto: { color: 'white' },
});
