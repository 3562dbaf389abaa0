import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { naRede } from '#/core/pesquisa/PesquisaBloc';
import type { QuelvarGoRepository } from '#/features/assistente_de_viagem/dados/QuelvarGoRepository';
import { escolherPesquisando } from '#/ui/dialogos/escolherPesquisando';

interface OndeProcurar {
  readonly repository: QuelvarGoRepository;
  readonly connectivity: ConnectivityService;
  /** Offered before people type. */
  readonly casa: string | undefined;
}

/** Less is no address yet. */
const MENOR_TEXTO = 3;

/** Lets people choose an address as they type it. What they have typed is one, too: the maps service may know no other. */
export const escolherEndereco = (
  titulo: string,
  { repository, connectivity, casa }: OndeProcurar,
): Promise<string | undefined> =>
  escolherPesquisando<string>({
    titulo,
    dica: translate('digite_um_endereco'),
    lugares: [
      async (texto) => (texto.length >= MENOR_TEXTO ? [texto] : casa ? [casa] : []),
      naRede(connectivity, async (texto) =>
        texto.length >= MENOR_TEXTO
          ? [...new Set([texto, ...(await repository.consultarPrevisoes(texto))])]
          : undefined,
      ),
    ],
    chave: (endereco) => endereco,
    textoDe: (endereco) => endereco,
    menorTexto: MENOR_TEXTO,
  });
