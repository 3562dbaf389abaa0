/*
 * Chooses between three looks while nothing else can be shown. Someone who is logged in but whose
 * data haven't come gets a loading indicator when connected, or an error page with a logout button
 * when not; otherwise `AindaSemTela` stands here.
 */
import { StyleSheet, View } from 'react-native';
import { useStatusConexao } from '#/app/home/casca/useStatusConexao';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { AindaSemTela } from '#/platform/AindaSemTela';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { usePaleta } from '#/ui/paleta';
import { BotaoSair } from './BotaoSair';
import { PaginaDeErro } from './PaginaDeErro';

/** The screen while the user's data load. */
export function AguardeInicialPage() {
  const { fundo, primaria } = usePaleta();
  const [{ caso, statusAutenticacao }] = useBloc(UsuarioBloc);
  const conectado = useStatusConexao() === 'Conectado';
  // False while the login status is still 'desconhecido', so being offline shows no error before
  // it is known that somebody is logged in.
  const carregando = caso === 'inicial' && statusAutenticacao === 'autenticado';
  if (carregando && !conectado) {
    return (
      <PaginaDeErro texto={translate('usuario_sem_internet')}>
        <BotaoSair />
      </PaginaDeErro>
    );
  }
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      {carregando ? <IndicadorDeCarregamento cor={primaria} /> : <AindaSemTela />}
    </View>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1, justifyContent: 'center' } });
