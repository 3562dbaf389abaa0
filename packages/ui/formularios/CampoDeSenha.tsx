/*
 * Wraps the validated text field with a button that switches between hidden and readable text. The
 * form's value doesn't pass through here, just the state of visibility.
 */
import { useState } from 'react';
import { translate } from '#/core/i18n/traducoes';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import { usePaleta } from '#/ui/paleta';
import { CampoValidado, type CampoValidadoProps } from './CampoValidado';

/** A password, hidden until people ask to see it. */
export function CampoDeSenha(props: CampoValidadoProps) {
  // Belongs to this one field and starts hidden again whenever the field is mounted anew.
  const [visivel, definirVisivel] = useState(false);
  const { primaria } = usePaleta();
  // The props come first, so callers can't override the settings after them.
  return (
    <CampoValidado
      {...props}
      secureTextEntry={!visivel}
      autoCapitalize="none"
      autoCorrect={false}
      left={icone('lock-outline')({ size: 20, color: primaria })}
      right={
        <BotaoDeIcone
          icon={icone(visivel ? 'visibility' : 'visibility-off')}
          iconColor={primaria}
          accessibilityLabel={`${translate(visivel ? 'ocultar' : 'mostrar')}: ${props.label}`}
          onPress={() => definirVisivel(!visivel)}
        />
      }
    />
  );
}
