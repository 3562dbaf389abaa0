import type { EventoStore } from '#/core/store/caixas';
import type { TipoEvento } from '#/models/enumeracoes';

/** Tells which records the agenda shows in events of these types. They must stay on the device. */
export const idsNaAgenda =
  (eventos: EventoStore, ...tipos: readonly TipoEvento[]) =>
  async () =>
    new Set(
      (await eventos.fetchAll())
        .filter(({ tipoEvento }) => tipos.includes(tipoEvento))
        .map(({ idDoRegistro }) => idDoRegistro),
    );
