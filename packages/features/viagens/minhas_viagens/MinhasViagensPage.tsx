import { StyleSheet, View } from 'react-native';
import { useAoAbrir, useBloc, useDoEscopo, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { servicoParaVincular } from '#/features/viagens/vincular_servico/servicoParaVincular';
import { semPerfilAcesso } from '#/models/usuarios';
import { BarraDeAbas } from '#/ui/cartoes/BarraDeAbas';
import { AcaoDaBarra, Sincronizar } from '#/ui/componentes/AcaoDaBarra';
import { AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { BarraDoApp } from '#/ui/componentes/BarraDoApp';
import { LogotipoView } from '#/ui/logotipo/LogotipoView';
import { useMensagens } from '#/ui/mensagens/mensagens';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { MinhasViagensBloc } from './MinhasViagensBloc';
import { MinhasViagensList } from './MinhasViagensList';

interface MinhasViagensPageProps {
  /** Opens what people can add or book. */
  readonly aoAdicionar?: (() => void) | undefined;
}

/** A person's travel orders, and what of them still belongs to no plan. */
export function MinhasViagensPage({ aoAdicionar }: MinhasViagensPageProps) {
  const bloc = useDoEscopo(MinhasViagensBloc);
  const [state, enviar] = useEstado(bloc);
  const [{ usuario }] = useBloc(UsuarioBloc);
  const { fundo, primaria } = usePaleta();
  const { caso, pedidos, somenteSemPlano, selecionados } = state;
  useAoAbrir(() => enviar({ caso: 'CarregarMinhasViagensEvent' }));
  useMensagens(bloc, {
    // An empty list says it itself.
    FalhaAoSincronizarMinhasViagensState: ({ pedidos }) =>
      pedidos.length > 0 ? ['falha', 'falha_na_sincronizacao'] : undefined,
    SemConexaoState: ({ pedidos }) => (pedidos.length > 0 ? ['aviso', 'usuario_sem_internet'] : undefined),
    FalhaAoCarregarMaisViagensState: ['falha', 'falha_carregamento_servicos'],
  });
  const escolhidos = pedidos.filter(({ id }) => selecionados.includes(id));
  const vincular = () =>
    void abrirRota('/vincular_servico', { servicos: escolhidos.map(servicoParaVincular) });
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <View style={{ backgroundColor: primaria }}>
        <BarraDoApp style={estilos.barra}>
          <View style={estilos.logotipo}>
            <LogotipoView branco altura={32} largura={150} corDoErro={AppPalette.sobrePrimaria} />
          </View>
          {usuario && !semPerfilAcesso(usuario) && (
            <AcaoDaBarra
              nome={somenteSemPlano ? 'link' : 'link-off'}
              rotulo={translate(somenteSemPlano ? 'ver_todas_as_viagens' : 'ver_servicos_nao_vinculados')}
              aoTocar={() => enviar({ caso: 'AlternarSemPlanoVinculadoEvent' })}
            />
          )}
          <Sincronizar
            sincronizando={caso === 'SincronizandoMinhasViagensState'}
            falhou={caso === 'FalhaAoSincronizarMinhasViagensState' || caso === 'SemConexaoState'}
            aoTocar={() => enviar({ caso: 'SincronizarMinhasViagensEvent' })}
          />
        </BarraDoApp>
        <BarraDeAbas abas={[translate('minhas_viagens')]} selecionada={0} aoSelecionar={() => undefined} />
      </View>
      <AcoesDaTela
        principal={
          somenteSemPlano &&
          escolhidos.length > 0 && {
            rotulo: `${translate('vincular_a_plano')} (${escolhidos.length})`,
            aoTocar: vincular,
          }
        }
        adicionar={aoAdicionar && { rotulo: translate('adicionar'), aoTocar: aoAdicionar }}
      >
        <MinhasViagensList state={state} enviar={enviar} />
      </AcoesDaTela>
    </View>
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  // What follows belongs to the bar.
  barra: { elevation: 0 },
  logotipo: { flex: 1, alignItems: 'flex-start', paddingLeft: 12, marginBottom: -10 },
});
