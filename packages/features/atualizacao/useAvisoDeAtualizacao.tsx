import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet, Text } from 'react-native';
import { useAoAbrir, useDoEscopo, useParteDoEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { convidarParaALoja } from '#/ui/dialogos/convidarParaALoja';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useTelaLivre } from '#/ui/sobreposicoes/sobreposicoes';
import { useDigitando } from '#/ui/useDigitando';
import { AtualizacaoAppBloc } from './AtualizacaoAppBloc';

/** Milliseconds for which nothing may happen on the screen before people are interrupted. */
const SOSSEGO = 1000;

/**
 * Tells people about a newer version of the app, as soon as their screen is free and they don't type. Use it on the
 * screens that the app may open with. `ocupada` says that the screen is about to make way for another one.
 */
export function useAvisoDeAtualizacao(ocupada = false): void {
  const bloc = useDoEscopo(AtualizacaoAppBloc);
  const haOutra = useParteDoEstado(bloc, ({ caso }) => caso === 'AppDesatualizado');
  const naFrente = useIsFocused();
  const telaLivre = useTelaLivre();
  const digitando = useDigitando();
  const livre = naFrente && telaLivre && !digitando && !ocupada;
  useAoAbrir(() => bloc.enviar({ caso: 'VerificarAtualizacaoEvent' }));
  useEffect(() => {
    if (!haOutra || !livre) return;
    const relogio = setTimeout(() => {
      bloc.enviar({ caso: 'AvisoExibidoEvent' });
      void exibirAvisoAtualizacao();
    }, SOSSEGO);
    return () => clearTimeout(relogio);
  }, [bloc, haOutra, livre]);
}

const exibirAvisoAtualizacao = () =>
  convidarParaALoja({
    titulo: translate('nova_versao_do_app_disponivel'),
    imagem: 'pagamentos_falha',
    texto: (
      <Text style={estilos.texto}>
        {`${translate('explicacao_necessidade_atualizar_app_inicio')} `}
        <Text style={fonte(700)}>{`“${translate('atualizar').toLowerCase()}”`}</Text>
        {` ${translate('explicacao_necessidade_atualizar_app_fim')}`}
      </Text>
    ),
    sim: translate('atualizar'),
    nao: translate('cancelar'),
  });

const estilos = StyleSheet.create({
  texto: {
    ...estilosDeTexto.bodyLarge,
    lineHeight: 21,
    paddingVertical: 16,
    color: AppPalette.textoCinza,
    textAlign: 'center',
  },
});
