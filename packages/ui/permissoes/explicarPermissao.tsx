/*
 * Shows a dialog with a picture, a reason and a box to tick against seeing it again, and gives the
 * state of that box once people press the button. The state lives in the component while the
 * dialog is open, and `fechar` carries it to the caller's promise. Nothing here remembers the
 * choice or asks the system for the permission: both are left to the caller.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { Botao } from '#/ui/componentes/Botao';
import { icone } from '#/ui/componentes/icone';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';

/** The same in all languages. */
const OK = 'Ok';

interface Motivo {
  readonly imagem: NomeDaImagem;
  /** The dialog's name, for screen readers. */
  readonly rotulo: string;
  /**
   * Drawn inside a `Text`, so it can be a plain text or have parts in other styles.
   */
  readonly texto: ReactNode;
}

/**
 * False if the box was ticked. Going back gives no answer at all, even if the box was ticked
 * before.
 */
interface Resposta {
  readonly mostrarDeNovo: boolean;
}

/** Explains why the app needs a permission, before the system asks for it. Gives nothing if people go back. */
export const explicarPermissao = (motivo: Motivo): Promise<Resposta | undefined> =>
  mostrar<Resposta>((fechar) => <Explicacao {...motivo} aoContinuar={fechar} />, {
    tipo: 'dialogo',
    rotulo: motivo.rotulo,
    dispensavel: false,
  });

interface ExplicacaoProps extends Motivo {
  readonly aoContinuar: (resposta: Resposta) => void;
}

function Explicacao({ imagem, texto, aoContinuar }: ExplicacaoProps) {
  // The box shows the opposite of this value: it starts empty with true, and a tick makes it
  // false.
  const [mostrarDeNovo, definirMostrarDeNovo] = useState(true);
  const { primaria } = usePaleta();
  return (
    <View>
      <ConteudoComImagem imagem={imagem} titulo={<Text style={estilos.texto}>{texto}</Text>} />
      <View style={estilos.acoes}>
        <Pressable
          role="checkbox"
          aria-checked={!mostrarDeNovo}
          onPress={() => definirMostrarDeNovo(!mostrarDeNovo)}
          style={estilos.opcao}
        >
          {icone(mostrarDeNovo ? 'check-box-outline-blank' : 'check-box')({ size: 24, color: primaria })}
          <Text style={estilos.rotulo}>{translate('nao_mostrar_novamente')}</Text>
        </Pressable>
        <Botao mode="contained" onPress={() => aoContinuar({ mostrarDeNovo })}>
          {OK}
        </Botao>
      </View>
    </View>
  );
}

/**
 * Read once, when the module loads, which is enough for a colour that no palette changes.
 * `primaria` depends on the licensee and therefore comes from `usePaleta`.
 */
const { preto87 } = AppPalette;
const estilos = StyleSheet.create({
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 21, paddingVertical: 16, color: preto87 },
  acoes: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  opcao: { flexDirection: 'row', flexGrow: 1, flexShrink: 1, alignItems: 'center', gap: 8, minHeight: 48 },
  rotulo: { ...estilosDeTexto.bodyMedium, flexShrink: 1, color: preto87 },
});
