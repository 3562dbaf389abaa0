import { StyleSheet } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import { usePaleta } from '#/ui/paleta';

interface BotaoFecharProps {
  readonly aoTocar: () => void;
  readonly tamanho?: number | undefined;
  readonly cor?: string | undefined;
  /** What it does, for screen readers, where it doesn't close. */
  readonly rotulo?: string | undefined;
}

/** A small cross with room for a thumb around it. */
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
