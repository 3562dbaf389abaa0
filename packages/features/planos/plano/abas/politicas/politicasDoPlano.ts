import { politicasDasReservas, tipoDaPolitica } from '#/features/planos/dados/politicasDasReservas';
import type { TipoDePolitica } from '#/models/enumeracoes';
import type { Plano } from '#/models/planos';
import { type PoliticaAplicada, politicaBloqueadaSemDesbloqueio } from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import { AppPalette } from '#/ui/paleta';

/** These remind people of something; nobody keeps or breaks them. */
const LEMBRETES: readonly TipoDePolitica[] = [
  'PoliticaNotificaPrestacaoDeContaGestor',
  'PoliticaNotificaPrestacaoDeContaDias',
];

const politicaAplicavel = (politica: PoliticaAplicada): boolean =>
  ['Cumprida', 'Violada'].includes(politica.status) &&
  politica.tratamento !== 'NaoControla' &&
  !LEMBRETES.includes(tipoDaPolitica(politica));

/** Tells the policies of one plan and its bookings from each other. */
export const chaveDaPolitica = (politica: PoliticaAplicada): string =>
  politica instanceof PoliticaDaReserva
    ? `reserva ${politica.planejamento?.id} ${politica.tipoDePoliticaId}`
    : `plano ${politica.id}`;

export const ehViolada = ({ status }: PoliticaAplicada): boolean => status === 'Violada';

/** What holds for a plan and its bookings: what is broken first, then by kind. */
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

/** A justification that went out with its plan's items stays. One that is missing can still be given. */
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
