import { TipoDePolitica } from '#/models/enumeracoes';
import type { Plano } from '#/models/planos';
import type { PoliticaAplicada } from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';

/** The policies of all trips that are linked to a plan, each with its planned item. */
export const politicasDasReservas = ({ planejamento }: Plano): readonly PoliticaDaReserva[] =>
  planejamento.flatMap((item) =>
    (item.servico?.viagem?.reservaEscolhida?.politicas ?? []).map((politica) =>
      politica.comPlanejamento(item),
    ),
  );

/** Replaces the result of one policy of the plan's bookings, and gives the changed plan. */
export const comPoliticaDaReserva = (plano: Plano, nova: PoliticaDaReserva): Plano =>
  plano.copyWith({
    planejamento: plano.planejamento.map((item) => {
      const { servico } = item;
      const viagem = servico?.viagem;
      const reserva = viagem?.reservaEscolhida;
      if (!servico || !viagem || !reserva?.politicas || viagem.id !== nova.idViagem) return item;
      const politicas = reserva.politicas.map((politica) =>
        politica.tipoDePoliticaId === nova.tipoDePoliticaId
          ? politica.copyWith({ justificativa: nova.justificativa })
          : politica,
      );
      const reservaEscolhida = reserva.copyWith({ politicas });
      return item.copyWith({
        servico: servico.copyWith({ viagem: viagem.copyWith({ reservaEscolhida }) }),
      });
    }),
  });

export const tipoDaPolitica = ({ tipoDePoliticaId }: PoliticaAplicada): TipoDePolitica =>
  TipoDePolitica.porIndice(tipoDePoliticaId);

/** Whether two results belong to the same policy, even if one of them is newer. */
export const mesmaPolitica = (a: PoliticaAplicada, b: PoliticaAplicada | undefined): boolean =>
  a instanceof PoliticaDaReserva
    ? b instanceof PoliticaDaReserva && a.idViagem === b.idViagem && a.tipoDePoliticaId === b.tipoDePoliticaId
    : !(b instanceof PoliticaDaReserva) && a.id === b?.id;
