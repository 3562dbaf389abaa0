import { StyleSheet, View } from 'react-native';
import { useAoAbrir, useAoMudar, useBloc, useBlocDaTela, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { abrirAdicionarPlano } from '#/features/planos/criacao/abrirAdicionarPlano';
import type { Usuario } from '#/models/usuarios';
import { BotaoFlutuante } from '#/ui/componentes/BotaoFlutuante';
import { icone } from '#/ui/componentes/icone';
import { useMensagens } from '#/ui/mensagens/mensagens';
import { usePaleta } from '#/ui/paleta';
import { BarraDosPlanos } from './BarraDosPlanos';
import { ListaDePlanos } from './ListaDePlanos';
import { PlanosBloc } from './PlanosBloc';

/** The plans of who is logged in. */
export function PlanosPage() {
  const bloc = useBlocDaTela(PlanosBloc);
  const [state, enviar] = useEstado(bloc);
  const [{ usuario }] = useBloc(UsuarioBloc);
  const { fundo } = usePaleta();
  useAoAbrir(() => {
    if (usuario) enviar({ caso: 'CarregarPlanosEvent', idUsuario: usuario.id, sincronizar: true });
  });
  useMensagens(bloc, {
    PlanosFalhaAoSincronizar: ['falha', 'falha_sincronizar_planos'],
    PlanosFalhaAoCarregarMais: ['falha', 'falha_carregar_mais_planos'],
    PlanosFalhaNaPesquisa: ['falha', 'busca_universal_pesquisar_falha'],
    PlanosSemConexao: ['aviso', 'usuario_sem_internet'],
  });
  useAoMudar(bloc, ({ caso }) => {
    if (caso === 'PlanosCarregados') enviar({ caso: 'SincronizarPlanosEvent' });
  });

  async function criarPlano() {
    enviar({ caso: 'PausarSincronizacaoDosPlanosEvent' });
    await abrirAdicionarPlano();
    enviar({ caso: 'RetomarSincronizacaoDosPlanosEvent' });
  }
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDosPlanos state={state} enviar={enviar} />
      <ListaDePlanos state={state} aoCarregarMais={() => enviar({ caso: 'CarregarMaisPlanosEvent' })} />
      {usuario && podeCriarPlanos(usuario) && (
        <BotaoFlutuante
          icon={icone('add')}
          accessibilityLabel={translate('criar_plano')}
          onPress={criarPlano}
          style={estilos.adicionar}
        />
      )}
    </View>
  );
}

const podeCriarPlanos = ({ expense, criaPlano }: Usuario): boolean =>
  Boolean(expense?.financeiro || (expense?.solicitante && criaPlano));

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  adicionar: { position: 'absolute', right: 16, bottom: 16 },
});
