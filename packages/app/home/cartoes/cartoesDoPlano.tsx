import { useHomeEventos } from '#/app/home/contexto';
import { useDoEscopo, useEstado } from '#/base/react';
import { traducaoSeHouver, translate } from '#/core/i18n/traducoes';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { abrirItemPlanoModal } from '#/features/planos/plano/item/abrirItemPlanoModal';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import { Despesa, type ItemDePlano } from '#/models/despesas';
import type { Devolucao, Pagamento } from '#/models/pagamentos';
import type { Plano } from '#/models/planos';
import { FotoUsuario } from '#/ui/avatares/FotoUsuario';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { ExcluirAoDeslizar } from '#/ui/cartoes/ExcluirAoDeslizar';
import { formatarValorComMoeda } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';

const { azul, verde, vermelhoPalido } = AppPalette.material;

const Icone = ({ tipo, cor }: { readonly tipo: string; readonly cor: string }) => (
  <IconeTipoItem tipo={tipo} cor={cor} tamanho={24} corDoFundo={AppPalette.fundoClaro} />
);

const abrirPlano = (idPlano: number) => () => void abrirRota('/plano', { idPlano, abrirEmDespesas: true });

const nomeDoPlano = (id: number): string => `${translate('plano')} #${id}`;

export function DespesaHomeCard({ evento, objeto: item }: CartaoProps<ItemDePlano>) {
  const [{ emExclusao }, enviar] = useEstado(useHomeEventos());
  const planos = useDoEscopo(PlanoRepository);
  const abrir = async () =>
    abrirItemPlanoModal({ item, plano: await planos.consultarPlanoPorId(evento.idPai), atalho: 'plano' });
  const cartao = <ItemPlanoCard item={item} exibirCategoria exibirStatus aoTocar={() => void abrir()} />;
  if (!(item instanceof Despesa)) return cartao;
  return (
    <ExcluirAoDeslizar
      key={evento.id}
      rotulo={translate('excluir_despesa')}
      excluindo={emExclusao.some((outro) => outro.igualA(evento))}
      aoExcluir={() => enviar({ caso: 'ExcluirDaLinhaDoTempoEvent', evento })}
    >
      {cartao}
    </ExcluirAoDeslizar>
  );
}

export const PagamentoTile = ({ evento, objeto: { tipo, valor, moeda, status } }: CartaoProps<Pagamento>) => (
  <CardArredondado
    inicio={<Icone tipo="pagamento" cor={verde} />}
    titulo={traducaoSeHouver(tipo.toLowerCase()) ?? tipo}
    subtitulo={nomeDoPlano(evento.idPai)}
    fim={formatarValorComMoeda(valor, moeda)}
    status={status}
    aoTocar={abrirPlano(evento.idPai)}
  />
);

export const DevolucaoTile = ({ evento, objeto: { valor, moeda, status } }: CartaoProps<Devolucao>) => (
  <CardArredondado
    inicio={<Icone tipo="devolucao" cor={azul} />}
    titulo={translate('devolucao')}
    subtitulo={nomeDoPlano(evento.idPai)}
    fim={formatarValorComMoeda(valor, moeda)}
    status={status}
    aoTocar={abrirPlano(evento.idPai)}
  />
);

interface PedidoDeDecisaoProps {
  readonly plano: Plano;
  /** Where the items stand that somebody waits for. */
  readonly status: 'Autorizacao' | 'Conferencia';
  readonly aoTocar: () => void;
}

/** Somebody waits for a decision on their plan. */
function PedidoDeDecisao({ plano, status, aoTocar }: PedidoDeDecisaoProps) {
  const { favorecido, titulo, moeda, quantidadePoliticasVioladas: violadas } = plano;
  const { primeiroNome, nome, sobrenome, imagemPerfil } = favorecido;
  const itens: readonly ItemDePlano[] = [...plano.despesas, ...plano.planejamento];
  const valor = itens
    .filter((item) => item.status === status)
    .reduce((soma, item) => soma + (item.valor.total ?? 0), 0);
  return (
    <CardArredondado
      inicio={
        <FotoUsuario
          nome={primeiroNome || nome}
          sobrenome={sobrenome}
          foto={imagemPerfil?.imagem}
          raio={20}
        />
      }
      titulo={titulo}
      subtitulo={nome}
      fim={formatarValorComMoeda(valor, moeda)}
      status={status}
      aoTocar={aoTocar}
      cor={status === 'Autorizacao' && violadas > 0 ? vermelhoPalido : undefined}
    />
  );
}

export const AutorizacaoPlanoCard = ({ objeto }: CartaoProps<Plano>) => (
  <PedidoDeDecisao plano={objeto} status="Autorizacao" aoTocar={() => void abrirRota('/autorizacoes')} />
);

export const SolicitacoesDeConferenciaHomeCard = ({ objeto }: CartaoProps<Plano>) => (
  <PedidoDeDecisao plano={objeto} status="Conferencia" aoTocar={() => void abrirRota('/planosConferencia')} />
);
