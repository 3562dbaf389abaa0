import { politicasDasReservas, tipoDaPolitica } from '#/features/planos/dados/politicasDasReservas';
import type { TipoDePolitica } from '#/models/enumeracoes';
import type { Plano } from '#/models/planos';
import { type PoliticaAplicada, politicaBloqueadaSemDesbloqueio } from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import { AppPalette } from '#/ui/paleta';

/** Policies that only remind people of something. They can't be violated, and aren't shown. */
const LEMBRETES: readonly TipoDePolitica[] = [
  'PoliticaNotificaPrestacaoDeContaGestor',
  'PoliticaNotificaPrestacaoDeContaDias',
];

const politicaAplicavel = (politica: PoliticaAplicada): boolean =>
  ['Cumprida', 'Violada'].includes(politica.status) &&
  politica.tratamento !== 'NaoControla' &&
  !LEMBRETES.includes(tipoDaPolitica(politica));

/** A key that identifies a policy of the plan or of a booking. */
export const chaveDaPolitica = (politica: PoliticaAplicada): string =>
  politica instanceof PoliticaDaReserva
    ? `reserva ${politica.planejamento?.id} ${politica.tipoDePoliticaId}`
    : `plano ${politica.id}`;

export const ehViolada = ({ status }: PoliticaAplicada): boolean => status === 'Violada';

/** The policies to show for a plan and its bookings: first the violated ones, then by kind. */
export function politicasParaExibir(plano: Plano): readonly PoliticaAplicada[] {
  const ordem = ({ status, tipoDePoliticaId }: PoliticaAplicada) => `${status}${tipoDePoliticaId}`;
  return [...plano.politicas, ...politicasDasReservas(plano)]
    .filter(politicaAplicavel)
    .sort((a, b) => (ordem(a) < ordem(b) ? 1 : ordem(a) > ordem(b) ? -1 : 0));
}

export const statusDeExibicao = (politica: PoliticaAplicada): 'Cumprida' | 'Violada' | 'Bloqueada' =>
  !ehViolada(politica) ? 'Cumprida' : politicaBloqueadaSemDesbloqueio(politica) ? 'Bloqueada' : 'Violada';

export const CORES_DAS_POLITICAS = {
  Cumprida: AppPalette.material.verde,
  Violada: AppPalette.material.laranja,
  Bloqueada: AppPalette.erro,
};

/**
 * Whether people can change a justification. Not after it was sent with the plan's items; but a
 * missing one can still be added.
 */
export function justificativaEditavel(
  { status, justificativa }: PoliticaAplicada,
  { estaAberto, planejamento, despesas }: Plano,
): boolean {
  const enviado = (item: { readonly status: string }) => item.status.toLowerCase() !== 'criado';
  const nadaEnviado =
    !planejamento.some(enviado) &&
    !despesas.some((despesa) => enviado(despesa) && despesa.valor.valorBase > 0);
  return estaAberto && (nadaEnviado || (status.toLowerCase() === 'violada' && !justificativa));
}
