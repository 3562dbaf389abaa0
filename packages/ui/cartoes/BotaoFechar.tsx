import { StyleSheet } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import { usePaleta } from '#/ui/paleta';

interface BotaoFecharProps {
  readonly aoTocar: () => void;
  readonly tamanho?: number | undefined;
  readonly cor?: string | undefined;
  /** What the button does, for screen readers, if that isn't closing something. */
  readonly rotulo?: string | undefined;
}

/** A small cross that is easy to hit: the space around it belongs to the button. */
export function BotaoFechar({ aoTocar, tamanho = 16, cor, rotulo = translate('fechar') }: BotaoFecharProps) {
  const { textoCinza } = usePaleta();
  return (
    <BotaoDeIcone
      icon={icone('close')}
      size={tamanho}
      iconColor={cor ?? textoCinza}
      accessibilityLabel={rotulo}
      onPress={aoTocar}
      style={estilos.botao}
    />
  );
}

const estilos = StyleSheet.create({ botao: { margin: 0 } });
