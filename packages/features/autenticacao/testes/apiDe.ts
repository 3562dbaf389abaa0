import { ApiClient } from '#/core/http/ApiClient';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import type { Backend } from '../../../../backend/servidor';

/** Logs a person in at the local back-end, and gives a client for requests in their name. */
export const apiDe = async (usuario: string, backend: Backend): Promise<ApiClient> =>
  (await aparelhoDeTeste(usuario, { backend })).ler(ApiClient);
