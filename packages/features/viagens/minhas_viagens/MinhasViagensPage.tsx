import { StyleSheet, Text, View } from 'react-native';
import { useBloc, useDoEscopo, useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { abrirDetalhesDoPedido } from '#/features/viagens/detalhes/abrirDetalhesDoPedido';
import { servicoParaVincular } from '#/features/viagens/vincular_servico/servicoParaVincular';
import type { Pedido } from '#/models/pedidos';
import { semPerfilAcesso } from '#/models/usuarios';
import { BarraDeAbas } from '#/ui/cartoes/BarraDeAbas';
import { AcaoDaBarra, Sincronizar } from '#/ui/componentes/AcaoDaBarra';
import { AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { BarraDoApp } from '#/ui/componentes/BarraDoApp';
import { estilosDeTexto } from '#/ui/fontes';
import { ItensDaLista } from '#/ui/listas/ItensDaLista';
import { LogotipoView } from '#/ui/logotipo/LogotipoView';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { MinhasViagensBloc } from './MinhasViagensBloc';
import { PedidoListItem } from './PedidoListItem';
import { SelecaoParaVincularBloc } from './SelecaoParaVincularBloc';

interface MinhasViagensPageProps {
  /** Opens what people can add or book. */
  readonly aoAdicionar?: (() => void) | undefined;
}

const abrir = (pedido: Pedido): void => abrirDetalhesDoPedido(pedido);
const semPlano = (pedidos: readonly Pedido[]) => pedidos.filter(({ idPlano }) => idPlano === undefined);

/** A person's travel orders, and what of them still belongs to no plan. */
export function MinhasViagensPage({ aoAdicionar }: MinhasViagensPageProps) {
  const bloc = useDoEscopo(MinhasViagensBloc);
  const [{ itens: pedidos }] = useEstado(bloc);
  const [{ somenteSemPlano, selecionados }, enviar] = useBloc(SelecaoParaVincularBloc);
  const { fundo, primaria } = usePaleta();
  const selecionar = (id: number) => enviar({ caso: 'SelecionarPedidoEvent', id });
  // What a plan has taken since is no longer to be linked.
  const escolhidos = somenteSemPlano ? semPlano(pedidos).filter(({ id }) => selecionados.has(id)) : [];
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <View style={{ backgroundColor: primaria }}>
        <BarraDasViagens />
        <BarraDeAbas abas={[translate('minhas_viagens')]} selecionada={0} aoSelecionar={() => undefined} />
      </View>
      <AcoesDaTela
        principal={
          escolhidos.length > 0 && {
            rotulo: `${translate('vincular_a_plano')} (${escolhidos.length})`,
            aoTocar: () =>
              void abrirRota('/vincular_servico', { servicos: escolhidos.map(servicoParaVincular) }),
          }
        }
        adicionar={aoAdicionar && { rotulo: translate('adicionar'), aoTocar: aoAdicionar }}
      >
        <ItensDaLista
          // Another list, which begins at its top.
          key={String(somenteSemPlano)}
          bloc={bloc}
          filtrar={somenteSemPlano ? semPlano : undefined}
          desenhar={(pedido) => (
            <PedidoListItem
              pedido={pedido}
              aoTocar={abrir}
              selecionado={somenteSemPlano ? selecionados.has(pedido.id) : undefined}
              aoSelecionar={selecionar}
            />
          )}
          topo={somenteSemPlano ? instrucao : undefined}
          vazia={{ imagem: 'minhas_viagens_vazio', texto: 'nenhuma_viagem_encontrada' }}
          semAchados={{ imagem: 'minhas_viagens_vazio', texto: 'nenhuma_viagem_sem_plano_vinculado' }}
          falha="falha_carregamento_servicos"
        />
      </AcoesDaTela>
    </View>
  );
}

const instrucao = () => (
  <Text style={estilos.instrucao}>{translate('selecione_servicos_para_vincular')}</Text>
);

function BarraDasViagens() {
  const bloc = useDoEscopo(MinhasViagensBloc);
  const [{ caso }] = useEstado(bloc);
  const sincronizando = useEmCurso(bloc, 'SincronizarListaEvent');
  const [{ somenteSemPlano }, enviar] = useBloc(SelecaoParaVincularBloc);
  const [{ usuario }] = useBloc(UsuarioBloc);
  return (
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
        sincronizando={sincronizando}
        falhou={caso === 'FalhaAoSincronizarLista' || caso === 'ListaSemConexao'}
        aoTocar={() => bloc.enviar({ caso: 'SincronizarListaEvent' })}
      />
    </BarraDoApp>
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  // What follows belongs to the bar.
  barra: { elevation: 0 },
  logotipo: { flex: 1, alignItems: 'flex-start', paddingLeft: 12, marginBottom: -10 },
  instrucao: {
    ...estilosDeTexto.bodyLarge,
    lineHeight: 20,
    paddingHorizontal: 4,
    paddingBottom: 12,
    color: AppPalette.textoCinza,
  },
});
