import { StyleSheet, Text, View } from 'react-native';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';

/** Says why a plan can't be cancelled. */
export function exibirImpedimentos(motivos: readonly ChaveDeTraducao[]): Promise<undefined> {
  const titulo = translate('nao_e_possivel_excluir_plano');
  return mostrar(
    <View style={estilos.dialogo}>
      <Text role="heading" style={estilos.titulo}>
        {titulo}
      </Text>
      {motivos.map((motivo, indice) => (
        <Text key={motivo} style={[estilos.motivo, indice > 0 && estilos.seguinte]}>
          {translate(motivo)}
        </Text>
      ))}
    </View>,
    { tipo: 'dialogo', rotulo: titulo },
  );
}

const estilos = StyleSheet.create({
  dialogo: { gap: 12 },
  titulo: {
    ...estilosDeTexto.titleLarge,
    ...fonte(700),
    lineHeight: 24,
    color: AppPalette.preto87,
    textAlign: 'center',
  },
  motivo: { ...estilosDeTexto.bodyLarge, lineHeight: 21, color: AppPalette.textoCinza },
  seguinte: { paddingTop: 12, borderTopWidth: StyleSheet.hairlineWidth, borderColor: AppPalette.preto12 },
});
