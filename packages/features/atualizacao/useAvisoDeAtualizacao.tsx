import { useEffect } from 'react';
import { StyleSheet, Text } from 'react-native';
import { useAoAbrir, useDoEscopo, useParteDoEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { convidarParaALoja } from '#/ui/dialogos/convidarParaALoja';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { AtualizacaoAppBloc } from './AtualizacaoAppBloc';

/** Tells people about a newer version of the app. Use it on the screens that the app may open with. */
export function useAvisoDeAtualizacao(): void {
  const bloc = useDoEscopo(AtualizacaoAppBloc);
  const haOutra = useParteDoEstado(bloc, ({ caso }) => caso === 'AppDesatualizado');
  useAoAbrir(() => bloc.enviar({ caso: 'VerificarAtualizacaoEvent' }));
  // If the answer comes while another screen covers this one, people are told when they come back.
  useEffect(() => {
    if (!haOutra) return;
    bloc.enviar({ caso: 'AvisoExibidoEvent' });
    void exibirAvisoAtualizacao();
  }, [bloc, haOutra]);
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
