import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { voltar } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { BotaoDeIcone } from './BotaoDeIcone';
import { IndicadorDeCarregamento } from './IndicadorDeCarregamento';
import { icone, type NomeDoIcone } from './icone';

interface AcaoDaBarraProps {
  readonly nome: NomeDoIcone;
  /** What the button does, for screen readers. */
  readonly rotulo: string;
  readonly aoTocar: () => void;
}

/** A button with an icon in the app bar. */
export const AcaoDaBarra = ({ nome, rotulo, aoTocar }: AcaoDaBarraProps) => (
  <BotaoDeIcone
    icon={icone(nome)}
    iconColor={AppPalette.sobrePrimaria}
    accessibilityLabel={rotulo}
    onPress={aoTocar}
  />
);

/** The back button at the left end of the app bar. */
export const AcaoVoltar = ({ aoTocar = voltar }: { readonly aoTocar?: (() => void) | undefined }) => (
  <View style={estilos.voltar}>
    <AcaoDaBarra nome="arrow-back" rotulo={translate('voltar')} aoTocar={() => aoTocar()} />
  </View>
);

interface SincronizarProps {
  readonly sincronizando: boolean;
  readonly falhou: boolean;
  readonly aoTocar: () => void;
}

/**
 * The button that fetches news. It also shows that they are being fetched, or that this has
 * failed, so no message has to.
 */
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

const estilos = StyleSheet.create({
  voltar: { marginLeft: -12 },
  sincronizando: { width: 48, alignItems: 'center' },
});
