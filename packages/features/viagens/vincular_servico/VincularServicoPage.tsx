import { type RouteProp, useRoute } from '@react-navigation/native';
import { useAoAbrir, useBlocDaTela, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { PlanoCard } from '#/features/planos/cartoes/PlanoCard';
import { abrirAdicionarPlano } from '#/features/planos/criacao/abrirAdicionarPlano';
import { usePodeCriarPlano } from '#/features/planos/criacao/usePodeCriarPlano';
import type { Plano } from '#/models/planos';
import { BotaoComIcone } from '#/ui/cartoes/BotaoComIcone';
import { TelaComTitulo } from '#/ui/componentes/TelaComTitulo';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';
import { FalhaAoCarregar, ListaEmEspera, SemInternet, SemItens } from '#/ui/listas/situacoes';
import type { Rotas } from '#/ui/navegacao';
import { ResultadoDoVinculo } from './ResultadoDoVinculo';
import { criarVincularServicoBloc, type VincularServicoBloc } from './VincularServicoBloc';

/** Lets people choose a plan for trips or rides, or create one. */
export function VincularServicoPage() {
  const { servicos } = useRoute<RouteProp<Rotas, '/vincular_servico'>>().params;
  const bloc = useBlocDaTela((ler) => criarVincularServicoBloc(ler, servicos));
  const [{ caso }, enviar] = useEstado(bloc);
  useAoAbrir(() => enviar({ caso: 'CarregarPlanosParaVincularEvent' }));
  const { podeCriarAqui } = usePodeCriarPlano();
  const criarPlano = podeCriarAqui
    ? () =>
        void abrirAdicionarPlano({
          aoCriarPlano: ({ id }) => enviar({ caso: 'VincularServicosAoPlanoEvent', idPlano: id }),
        })
    : undefined;
  if (COM_RESULTADO.has(caso)) return <ResultadoDoVinculo bloc={bloc} aoCriarPlano={criarPlano} />;
  return (
    <TelaComTitulo titulo={translate('vincular_a_plano')} comMargem>
      <Planos bloc={bloc} aoCriarPlano={criarPlano} />
    </TelaComTitulo>
  );
}

/** The states after people have chosen a plan. */
const COM_RESULTADO = new Set<VincularServicoBloc['state']['caso']>([
  'VinculandoServicosState',
  'ServicosVinculadosState',
  'FalhaAoVincularServicosState',
  'VincularServicoSemConexaoState',
]);

interface PlanosProps {
  readonly bloc: VincularServicoBloc;
  /** Creates a plan; undefined if people aren't allowed to. */
  readonly aoCriarPlano: (() => void) | undefined;
}

const chave = ({ id }: Plano): string => String(id);

function Planos({ bloc, aoCriarPlano }: PlanosProps) {
  const [{ caso, planos }, enviar] = useEstado(bloc);
  const carregar = () => enviar({ caso: 'CarregarPlanosParaVincularEvent' });
  if (caso === 'CarregandoPlanosParaVincularState') return <ListaEmEspera />;
  if (caso === 'SemConexaoParaCarregarPlanosState') return <SemInternet aoRepetir={carregar} />;
  if (caso === 'FalhaAoCarregarPlanosParaVincularState') {
    return <FalhaAoCarregar texto={translate('falha_carregar_planos_para_vincular')} aoRepetir={carregar} />;
  }
  return (
    <DynamicListViewWidget
      emCartoes
      itens={planos}
      chave={chave}
      desenhar={(plano) => (
        <PlanoCard
          plano={plano}
          rodape={
            <BotaoComIcone
              icone="link"
              rotulo={translate('vincular')}
              descricao={`${translate('vincular')}: ${plano.titulo}`}
              aoTocar={() => enviar({ caso: 'VincularServicosAoPlanoEvent', idPlano: plano.id })}
            />
          }
        />
      )}
      vazio={
        <SemItens
          imagem="plano_servicos_vazio"
          texto={translate('nenhum_plano_para_vincular')}
          acao={aoCriarPlano && { rotulo: translate('criar_plano'), aoTocar: aoCriarPlano }}
        />
      }
    />
  );
}
