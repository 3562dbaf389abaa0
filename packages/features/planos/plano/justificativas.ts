import type { JustificativasRepository } from '#/features/planos/dados/JustificativasRepository';
import { politicasDasReservas, tipoDaPolitica } from '#/features/planos/dados/politicasDasReservas';
import type { Plano } from '#/models/planos';
import type { Justificativa, PoliticaAplicada } from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import type { PlanoAberto } from './PlanoState';

/**
 * Identifies a list of justifications. It is the same for all bookings of one kind of service and one kind of policy.
 */
export const chaveDasJustificativas = (politica: PoliticaDaReserva): string =>
  `${tipoDaPolitica(politica)} ${politica.planejamento?.servico?.tipo}`;

/** The justifications to choose from for a policy. */
export const justificativasPara = (
  { justificativas, justificativasDasReservas }: PlanoAberto,
  politica: PoliticaAplicada,
): readonly Justificativa[] =>
  politica instanceof PoliticaDaReserva
    ? (justificativasDasReservas.get(chaveDasJustificativas(politica)) ?? [])
    : justificativas;

/** Fetches the justifications for the violated policies of a plan's bookings, with one request for each kind. */
export async function consultarJustificativasDasReservas(
  plano: Plano,
  repositorio: JustificativasRepository,
  aoFalhar: (erro: unknown) => void,
): Promise<PlanoAberto['justificativasDasReservas']> {
  const ofertas = new Map<string, readonly Justificativa[]>();
  for (const politica of politicasDasReservas(plano)) {
    const chave = chaveDasJustificativas(politica);
    const servico = politica.planejamento?.servico?.tipo;
    if (politica.status !== 'Violada' || servico === undefined || ofertas.has(chave)) continue;
    const tipo = tipoDaPolitica(politica);
    try {
      const todas = await repositorio.consultarJustificativasDoPedido(plano.empresa.id, tipo, servico);
      ofertas.set(chave, todas.filter(estaOferecida));
    } catch (erro) {
      aoFalhar(erro);
    }
  }
  return ofertas;
}

const estaOferecida = ({ excluida, privado }: Justificativa): boolean =>
  excluida === false && privado === false;
