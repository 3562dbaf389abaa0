import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { icone } from '#/ui/componentes/icone';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';

/** The same word in every language. */
const OK = 'Ok';

interface Resposta {
  readonly mostrarDeNovo: boolean;
}

/** Says what the position is needed for, before the system asks. Nothing when people go back. */
export const explicarPermissaoDeLocalizacao = (): Promise<Resposta | undefined> =>
  mostrar<Resposta>((fechar) => <Explicacao aoContinuar={fechar} />, {
    tipo: 'dialogo',
    rotulo: translate('quelvar_precisa_da_localizacao_permissao_modal'),
    dispensavel: false,
  });

function Explicacao({ aoContinuar }: { readonly aoContinuar: (resposta: Resposta) => void }) {
  const [mostrarDeNovo, definirMostrarDeNovo] = useState(true);
  const { primaria } = usePaleta();
  return (
    <View>
      <ConteudoComImagem
        imagem="localizacao"
        titulo={
          <Text style={estilos.texto}>
            {`${translate('quelvar_precisa_da_localizacao_permissao_modal')} `}
            <Text style={estilos.destaque}>{`"${translate('permitir_durante_o_uso')}"`}</Text>
            {` ${translate('para_funcionalidade_tracking')}`}
          </Text>
        }
      />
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

const { preto87 } = AppPalette;
const estilos = StyleSheet.create({
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 21, paddingVertical: 16, color: preto87 },
  destaque: fonte(700),
  acoes: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  opcao: { flexDirection: 'row', flexGrow: 1, alignItems: 'center', gap: 8, minHeight: 48 },
  rotulo: { ...estilosDeTexto.bodyMedium, color: preto87 },
});
