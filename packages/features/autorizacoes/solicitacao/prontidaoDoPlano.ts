import { parametroDaEmpresaAtivo, valorDoParametro } from '#/features/planos/dados/valorDoParametro';
import {
  Despesa,
  type ItemDePlanejamento,
  type ItemDePlano,
  type RateioCentroDeCusto,
} from '#/models/despesas';
import type { CampoExtra, Plano } from '#/models/planos';
import type { ServicoDoPlano } from '#/models/servicosDoPlano';

const ehTaxi = ({ tipo }: ServicoDoPlano): boolean => tipo?.toLowerCase() === 'taxi';

/** Whether an item can be sent for approval. Items that stand for a trip have to wait until it is booked. */
export function temReservaValida({ servicos }: Plano, item: ItemDePlano): boolean {
  if (item instanceof Despesa || !item.servico || ehTaxi(item.servico)) return true;
  return servicos.some((servico) => ehTaxi(servico) || servicoComReservaValida(servico, item));
}

function servicoComReservaValida(servico: ServicoDoPlano, item: ItemDePlanejamento): boolean {
  const { viagem } = servico;
  const reserva = viagem?.reservaEscolhida;
  if (!reserva || !servico.pertenceAoItem(item)) return false;
  if (viagem.status?.toLowerCase() === 'pendente' || !viagem.semConfirmacaoPendente) return false;
  return !reserva.estaCancelada && (reserva.estaAtiva || viagem.estaEmitida || viagem.reservaExpiradaAceita);
}

const OBRIGATORIOS = [
  ['usaAtividade', 'atividadeObrigatoria', 'atividade'],
  ['usaMotivo', 'motivoObrigatorio', 'motivo'],
  ['usaProjeto', 'projetoObrigatorio', 'projeto'],
] as const;

/** Whether a plan lacks data that its company requires. People can only add them in the web application. */
export function faltaDadoObrigatorio(plano: Plano, camposDaEmpresa: readonly CampoExtra[]): boolean {
  const { empresa, camposExtras } = plano;
  const exige = (usa: string, obriga: string) =>
    parametroDaEmpresaAtivo(empresa, usa) && parametroDaEmpresaAtivo(empresa, obriga);
  return (
    OBRIGATORIOS.some(([usa, obriga, campo]) => exige(usa, obriga) && !plano[campo]) ||
    (exige('usaCentroDeCusto', 'centroDeCustoObrigatorio') && faltaCentroDeCusto(plano)) ||
    camposDaEmpresa.some(
      ({ id, obrigatorio }) => obrigatorio && !camposExtras.some((campo) => campo.id === id),
    )
  );
}

const semCentro = (centros: readonly RateioCentroDeCusto[]): boolean =>
  centros.every(({ id }) => id === undefined);

/** Whether a cost centre is missing. Depending on the company, the plan, each expense or each trip needs one. */
function faltaCentroDeCusto({ empresa, centrosDeCusto, despesas, planejamento }: Plano): boolean {
  const modo = String(valorDoParametro(empresa, 'modoDeUsoCentroDeCusto')).toLowerCase();
  if (modo === 'plano') return semCentro(centrosDeCusto);
  return (
    (modo === 'despesa' && despesas.some((despesa) => despesa.centrosDeCusto.length === 0)) ||
    planejamento.some(ehViagemEmitidaSemCentro)
  );
}

function ehViagemEmitidaSemCentro({ servico }: ItemDePlanejamento): boolean {
  const viagem = servico?.viagem;
  if (!viagem || servico.excluido !== false || !semCentro(viagem.centrosDeCusto)) return false;
  return viagem.estaEmitida || viagem.reservaExpiradaAceita || viagem.reservaEscolhida?.estaAtiva === true;
}
