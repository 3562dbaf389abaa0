import { DespesaComprovanteRepository } from '#/features/despesas/dados/DespesaComprovanteRepository';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import { TrackingRepository } from '#/features/despesas/dados/TrackingRepository';

/** The outboxes of everything that people capture on the device. The postman sends these, and no others. */
export const capturas = () => [DespesaOfflineRepository, DespesaComprovanteRepository, TrackingRepository];
