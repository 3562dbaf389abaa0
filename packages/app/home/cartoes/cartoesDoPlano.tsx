import { traducaoSeHouver, translate } from '#/core/i18n/traducoes';
import { ehDespesaPorKm } from '#/features/planos/cartoes/ehDespesaPorKm';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import { Despesa, type ItemDePlano } from '#/models/despesas';
import type { Devolucao, Pagamento } from '#/models/pagamentos';
import type { Plano } from '#/models/planos';
import { FotoUsuario } from '#/ui/avatares/FotoUsuario';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { CartaoDoPlano } from './CartaoDoPlano';
import { ExcluirAoDeslizar } from './ExcluirAoDeslizar';

const { laranja, azul, verde, vermelhoPalido } = AppPalette.material;

const Icone = ({ tipo, cor }: { readonly tipo: string; readonly cor: string }) => (
  <IconeTipoItem tipo={tipo} cor={cor} tamanho={24} corDoFundo={AppPalette.fundoClaro} />
);

const abrirPlano = (idPlano: number) => () => void abrirRota('/plano', { idPlano, abrirEmDespesas: true });

const nomeDoPlano = (id: number): string => `${translate('plano')} #${id}`;

export function DespesaHomeCard({ evento, objeto: item }: CartaoProps<ItemDePlano>) {
  const { nome, tipo, valor, moeda = '', status } = item;
  const categoria = tipo?.categoria ?? '';
  const ehDespesa = item instanceof Despesa;
  const cartao = (
    <CartaoDoPlano
      inicio={
        <Icone tipo={ehDespesaPorKm(item) ? 'DespesaPorKm' : categoria} cor={ehDespesa ? laranja : azul} />
      }
      titulo={nome}
      subtitulo={traducaoSeHouver(categoria.toLowerCase()) ?? (categoria || '-')}
      valor={valor.total ?? valor.valorBase}
      moeda={moeda}
      status={status}
      aoTocar={abrirPlano(evento.idPai)}
    />
  );
  return ehDespesa ? (
    <ExcluirAoDeslizar key={evento.id} evento={evento}>
      {cartao}
    </ExcluirAoDeslizar>
  ) : (
    cartao
  );
}

export const PagamentoTile = ({ evento, objeto: { tipo, valor, moeda, status } }: CartaoProps<Pagamento>) => (
  <CartaoDoPlano
    inicio={<Icone tipo="pagamento" cor={verde} />}
    titulo={traducaoSeHouver(tipo.toLowerCase()) ?? tipo}
    subtitulo={nomeDoPlano(evento.idPai)}
    valor={valor}
    moeda={moeda}
    status={status}
    aoTocar={abrirPlano(evento.idPai)}
  />
);

export const DevolucaoTile = ({ evento, objeto: { valor, moeda, status } }: CartaoProps<Devolucao>) => (
  <CartaoDoPlano
    inicio={<Icone tipo="devolucao" cor={azul} />}
    titulo={translate('devolucao')}
    subtitulo={nomeDoPlano(evento.idPai)}
    valor={valor}
    moeda={moeda}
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
    <CartaoDoPlano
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
      valor={valor}
      moeda={moeda}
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
