import { ComprovantesHomeCard } from '#/app/home/cartoes/ComprovantesHomeCard';
import { DespesaOfflineHomeCard } from '#/app/home/cartoes/DespesaOfflineHomeCard';
import { DespesaPorDistanciaRodadaCard } from '#/app/home/cartoes/DespesaPorDistanciaRodadaCard';
import {
  DespesaComprovanteRepository,
  numeroDe,
} from '#/features/despesas/dados/DespesaComprovanteRepository';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import { TrackingRepository } from '#/features/despesas/dados/TrackingRepository';
import { type TiposDeCaptura, tipoDeCaptura } from '#/features/viagens/eventos/CapturasBloc';

/** What people captured on the device, as the agenda shows it: for each kind its outbox, its place, and its card. */
export const capturasDaAgenda: TiposDeCaptura = {
  EventoDeDespesaOffline: tipoDeCaptura(
    DespesaOfflineRepository,
    ({ idOffline = 0, idPlano = 0, data }) => ({ id: idOffline, idPai: idPlano, data }),
    DespesaOfflineHomeCard,
  ),
  EventoDeDespesaComprovante: tipoDeCaptura(
    DespesaComprovanteRepository,
    (comprovante) => ({ id: numeroDe(comprovante), idPai: 0, data: comprovante.dataCriacao }),
    ComprovantesHomeCard,
  ),
  EventoDeDespesaPorKm: tipoDeCaptura(
    TrackingRepository,
    ({ idDespesaOffline, dataInicial }) => ({ id: idDespesaOffline, idPai: 0, data: dataInicial }),
    DespesaPorDistanciaRodadaCard,
  ),
};
