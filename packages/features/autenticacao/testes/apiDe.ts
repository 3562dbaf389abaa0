import { ApiClient } from '#/core/http/ApiClient';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import type { Backend } from '../../../../backend/servidor';

/** Sends requests in the name of this person, who logs in at the local back-end for it. */
export const apiDe = async (usuario: string, backend: Backend): Promise<ApiClient> =>
  (await aparelhoDeTeste(usuario, { backend })).ler(ApiClient);
