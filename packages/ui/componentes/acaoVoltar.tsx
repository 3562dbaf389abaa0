import { Appbar } from 'react-native-paper';
import { translate } from '#/core/i18n/traducoes';
import { voltar } from '#/ui/navegacao';
import { icone } from './icone';

/** The way back at the start of a `BarraDoApp`. A function, since the bar looks at the kind of its children. */
export const acaoVoltar = (aoTocar: () => void = voltar, cor?: string) => (
  <Appbar.Action
    icon={icone('arrow-back')}
    {...(cor && { color: cor })}
    accessibilityLabel={translate('voltar')}
    onPress={() => aoTocar()}
  />
);
