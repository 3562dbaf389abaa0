import { useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { useHomeEventos } from '#/app/home/contexto';
import { translate } from '#/core/i18n/traducoes';
import type { BuscaUniversalBloc } from '#/features/busca/BuscaUniversalBloc';
import { BarraDoApp } from '#/ui/componentes/BarraDoApp';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { semContorno } from '#/ui/semContorno';
import { useBotaoVoltar } from '#/ui/useBotaoVoltar';

/** Shorter texts would find nearly everything. */
const MINIMO_DE_LETRAS = 4;

/** Takes the place of the home's bar while people search. */
export function HomeCampoDePesquisa({ busca }: { readonly busca: BuscaUniversalBloc }) {
  const { enviar } = useHomeEventos();
  const [texto, definirTexto] = useState('');
  const mudar = (novo: string) => {
    definirTexto(novo);
    if (novo === '') busca.enviar({ caso: 'ReiniciarBuscaUniversalEvent' });
    if (novo.length >= MINIMO_DE_LETRAS) busca.enviar({ caso: 'PesquisarBuscaUniversalEvent', texto: novo });
  };
  const fechar = () => {
    busca.enviar({ caso: 'ReiniciarBuscaUniversalEvent' });
    enviar({ caso: 'FecharPesquisaEvent' });
  };
  useBotaoVoltar(true, fechar);
  return (
    <BarraDoApp>
      <BotaoDeIcone
        icon={icone('arrow-back')}
        iconColor={AppPalette.branco}
        accessibilityLabel={translate('voltar')}
        onPress={fechar}
      />
      <View style={estilos.campo}>
        <TextInput
          autoFocus
          value={texto}
          onChangeText={mudar}
          placeholder={translate('pesquisar_home')}
          placeholderTextColor={AppPalette.branco70}
          cursorColor={AppPalette.branco}
          returnKeyType="search"
          aria-label={translate('pesquisar')}
          style={estilos.texto}
        />
        {texto !== '' && (
          <BotaoDeIcone
            icon={icone('close')}
            size={20}
            iconColor={AppPalette.branco}
            accessibilityLabel={translate('limpar')}
            onPress={() => mudar('')}
            style={estilos.limpar}
          />
        )}
      </View>
    </BarraDoApp>
  );
}

const estilos = StyleSheet.create({
  campo: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    height: 44,
    marginRight: 8,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: AppPalette.neutras.quaseBranco,
  },
  texto: {
    ...estilosDeTexto.bodyLarge,
    flex: 1,
    ...semContorno,
    height: '100%',
    paddingHorizontal: 12,
    color: AppPalette.branco,
  },
  limpar: { margin: 0 },
});
