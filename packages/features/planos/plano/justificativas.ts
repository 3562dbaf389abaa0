import type { Justificativa, PoliticaAplicada } from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import type { PlanoAberto } from './PlanoState';
import { tipoDaPolitica } from './politicasDasReservas';

/** Bookings of one kind of service are offered the same justifications for one kind of policy. */
export const chaveDasJustificativas = (politica: PoliticaDaReserva): string =>
  `${tipoDaPolitica(politica)} ${politica.planejamento?.servico?.tipo}`;

/** What people may choose from to justify a policy. */
export const justificativasPara = (
  { justificativas, justificativasDasReservas }: PlanoAberto,
  politica: PoliticaAplicada,
): readonly Justificativa[] =>
  politica instanceof PoliticaDaReserva
    ? (justificativasDasReservas.get(chaveDasJustificativas(politica)) ?? [])
    : justificativas;
