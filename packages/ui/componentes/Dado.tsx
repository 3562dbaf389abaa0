import { StyleSheet, Text, View } from 'react-native';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { BotaoCopiar } from '#/ui/componentes/BotaoCopiar';
import type { NomeDoIcone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';
import { AppPalette } from '#/ui/paleta';

interface DadoProps {
  readonly icone: NomeDoIcone;
  readonly rotulo: ChaveDeTraducao;
  readonly valor: string | undefined;
  /** Adds a button to copy the value, if people need it in another app, such as a map. */
  readonly copiavel?: boolean;
}

/** One fact about a trip, with its label; nothing if the value isn't known. */
export const Dado = ({ icone, rotulo, valor, copiavel = false }: DadoProps) =>
  valor ? (
    <View style={estilos.dado}>
      <MaterialIcons aria-hidden name={icone} size={24} color={AppPalette.textoCinza} />
      <View style={estilos.textos}>
        <Text style={estilos.rotulo}>{translate(rotulo)}</Text>
        <Text selectable style={estilos.valor}>
          {valor}
        </Text>
      </View>
      {copiavel && <BotaoCopiar texto={valor} />}
    </View>
  ) : null;

const estilos = StyleSheet.create({
  dado: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  textos: { flex: 1, gap: 1 },
  rotulo: { ...estilosDeTexto.bodyMedium, color: AppPalette.textoCinza },
  valor: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: AppPalette.preto87 },
});
