/*
 * Draws a result container in four states, progress, success, failure and warning, each in its own
 * panel.
 */
import { StyleSheet, View } from 'react-native';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';

/**
 * Both buttons of the failure sample need a handler, and this one leaves the sample as it is.
 */
const nada = () => undefined;

export const AmostraDeResultados = () => (
  <>
    <View style={estilos.painel}>
      <ResultadoContainer tipo="Progresso" titulo="Salvando a despesa" />
    </View>
    <View style={estilos.painel}>
      <ResultadoContainer tipo="Sucesso" titulo="Despesa salva" subtitulo="Plano 4821" />
    </View>
    <View style={estilos.painel}>
      <ResultadoContainer
        tipo="Falha"
        titulo="Não conseguimos salvar a despesa"
        outras={[{ rotulo: 'Sair', aoTocar: nada }]}
        principal={{ rotulo: 'Tentar novamente', aoTocar: nada }}
      />
    </View>
    <View style={estilos.painel}>
      <ResultadoContainer tipo="Alerta" titulo="Nenhum plano vale para esta data" />
    </View>
  </>
);

/**
 * Each panel has a fixed height, and whatever goes beyond its rounded corners is cut off.
 */
const estilos = StyleSheet.create({
  painel: { height: 400, borderRadius: 12, overflow: 'hidden' },
});
