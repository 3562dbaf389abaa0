import { useState } from 'react';
import { TextInput } from 'react-native-paper';
import { translate } from '#/core/i18n/traducoes';
import { icone } from '#/ui/componentes/icone';
import { usePaleta } from '#/ui/paleta';
import { CampoValidado, type CampoValidadoProps } from './CampoValidado';

/** A password, hidden until people ask to see it. */
export function CampoDeSenha(props: CampoValidadoProps) {
  const [visivel, definirVisivel] = useState(false);
  const { primaria } = usePaleta();
  return (
    <CampoValidado
      {...props}
      secureTextEntry={!visivel}
      autoCapitalize="none"
      autoCorrect={false}
      left={<TextInput.Icon icon={icone('lock-outline')} size={20} color={primaria} aria-hidden />}
      right={
        <TextInput.Icon
          icon={icone(visivel ? 'visibility' : 'visibility-off')}
          color={primaria}
          accessibilityLabel={translate(visivel ? 'ocultar_senha' : 'mostrar_senha')}
          forceTextInputFocus={false}
          onPress={() => definirVisivel(!visivel)}
        />
      }
    />
  );
}
