/*
 * Prepares a test device whose directions come from a test back-end: it starts the back-end,
 * builds settings from its address and gives them to the data source.
 */
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { DirectionsDataSource } from '#/features/assistente_de_viagem/dados/DirectionsDataSource';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { montarAjustes } from '#/platform/montarAjustes';
import { backendDeTeste } from '../../../../backend/testes/cliente';

/** Ana's phone, with the local back-end as its map service. */
export async function aparelhoComMapas() {
  const backend = await backendDeTeste();
  const ajustes = montarAjustes(backend.endereco, 'chave');
  return aparelhoDeTeste('ana', {
    backend,
    // Only the directions source is replaced here; its HTTP client still comes from the scope.
    trocar: (escopo) =>
      escopo.prover(DirectionsDataSource, (ler) => new DirectionsDataSource(ler(ClienteAberto), ajustes)),
  });
}
