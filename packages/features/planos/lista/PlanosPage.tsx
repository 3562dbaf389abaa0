/*
 * Shows the user's plans and lets people add one. The bloc belongs to this page: its states go
 * down to the bar and the list, and what people do comes back through `enviar` as events. On
 * opening, the page asks for the plans of the signed-in user; once they are loaded, it asks for a
 * synchronisation. The messages listen to the same bloc.
 */
import { StyleSheet, View } from 'react-native';
import { umMomento } from '#/base/aosPoucos';
import { useAoAbrir, useAoMudar, useBloc, useBlocDaTela, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { abrirAdicionarPlano } from '#/features/planos/criacao/abrirAdicionarPlano';
import { podeCriarPlanos } from '#/features/planos/plano/direitos';
import { AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { avisoDaLista, useMensagens } from '#/ui/mensagens/mensagens';
import { usePaleta } from '#/ui/paleta';
import { BarraDosPlanos } from './BarraDosPlanos';
import { ListaDePlanos } from './ListaDePlanos';
import { PlanosBloc } from './PlanosBloc';

/** The list of the user's plans. */
export function PlanosPage() {
  const bloc = useBlocDaTela(PlanosBloc);
  const [state, enviar] = useEstado(bloc);
  const [{ usuario }] = useBloc(UsuarioBloc);
  const { fundo } = usePaleta();
  useAoAbrir(() => {
    // The event needs the user's id, so nothing is loaded as long as there is no user.
    if (usuario) enviar({ caso: 'CarregarPlanosEvent', idUsuario: usuario.id, sincronizar: true });
  });
  useMensagens(
    bloc,
    {
      PlanosFalhaAoSincronizar: ({ planos }) => avisoDaLista(planos, 'falha', 'falha_sincronizar_planos'),
      PlanosSemConexao: ({ planos }) => avisoDaLista(planos, 'aviso', 'aplicativo_sem_conexao'),
      PlanosSincronizados: null,
    },
    { PlanosFalhaAoCarregarMais: ['falha', 'falha_carregar_mais_planos'], PlanosMaisCarregados: null },
    {
      PlanosFalhaNaPesquisa: ['falha', 'busca_universal_pesquisar_falha'],
      PlanosResultadoDaPesquisa: null,
      PlanosResultadoDaPesquisaOffline: null,
    },
  );
  useAoMudar(bloc, async ({ caso, planos }) => {
    // Without this check, a state such as 'PlanosSincronizando' would send the event below once
    // more.
    if (caso !== 'PlanosCarregados') return;
    // People see the stored plans before anything else happens.
    if (planos.length > 0) await umMomento();
    // An empty list gets here without the pause, as there is nothing to look at yet.
    enviar({ caso: 'SincronizarPlanosEvent' });
  });
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDosPlanos state={state} enviar={enviar} />
      <AcoesDaTela
        adicionar={
          usuario &&
          podeCriarPlanos(usuario) && {
            rotulo: translate('criar_plano'),
            aoTocar: () => abrirAdicionarPlano(),
          }
        }
      >
        <ListaDePlanos
          state={state}
          aoCarregarMais={() => enviar({ caso: 'CarregarMaisPlanosEvent' })}
          aoRepetir={() => enviar({ caso: 'SincronizarPlanosEvent' })}
        />
      </AcoesDaTela>
    </View>
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
});
