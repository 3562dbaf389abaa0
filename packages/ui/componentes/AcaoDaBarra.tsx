import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { AppPalette } from '#/ui/paleta';
import { BotaoDeIcone } from './BotaoDeIcone';
import { IndicadorDeCarregamento } from './IndicadorDeCarregamento';
import { icone, type NomeDoIcone } from './icone';

interface AcaoDaBarraProps {
  readonly nome: NomeDoIcone;
  /** What it does, for screen readers. */
  readonly rotulo: string;
  readonly aoTocar: () => void;
  readonly cor?: string;
}

/** A sign in the app bar that does something. */
export const AcaoDaBarra = ({ nome, rotulo, aoTocar, cor = AppPalette.sobrePrimaria }: AcaoDaBarraProps) => (
  <BotaoDeIcone icon={icone(nome)} iconColor={cor} accessibilityLabel={rotulo} onPress={aoTocar} />
);

interface SincronizarProps {
  readonly sincronizando: boolean;
  readonly falhou: boolean;
  readonly aoTocar: () => void;
}

/** Asks for what is new, and shows whether the app is at it. No message needs to. */
export const Sincronizar = ({ sincronizando, falhou, aoTocar }: SincronizarProps) =>
  sincronizando ? (
    <Sincronizando />
  ) : (
    <AcaoDaBarra
      nome={falhou ? 'sync-problem' : 'sync'}
      rotulo={translate('sincronizar')}
      aoTocar={aoTocar}
    />
  );

export const Sincronizando = () => (
  <View style={estilos.sincronizando}>
    <IndicadorDeCarregamento cor={AppPalette.sobrePrimaria} tamanho={22} />
  </View>
);

const estilos = StyleSheet.create({ sincronizando: { width: 48, alignItems: 'center' } });
