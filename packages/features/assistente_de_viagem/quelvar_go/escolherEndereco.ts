import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { naRede } from '#/core/pesquisa/PesquisaBloc';
import type { QuelvarGoRepository } from '#/features/assistente_de_viagem/dados/QuelvarGoRepository';
import { escolherPesquisando } from '#/ui/dialogos/escolherPesquisando';

interface OndeProcurar {
  readonly repository: QuelvarGoRepository;
  readonly conexao: ConnectivityService;
  /** The user's home, offered before they type. */
  readonly casa: string | undefined;
}

/** How many letters a search for addresses needs. */
const MENOR_TEXTO = 3;

/**
 * Lets people type and choose an address. They can also keep their own text, since the map service
 * doesn't know every address.
 */
export const escolherEndereco = (
  titulo: string,
  { repository, conexao, casa }: OndeProcurar,
): Promise<string | undefined> =>
  escolherPesquisando<string>({
    titulo,
    dica: translate('digite_um_endereco'),
    lugares: [
      async (texto) => (texto.length >= MENOR_TEXTO ? [texto] : casa ? [casa] : []),
      naRede(conexao, async (texto) =>
        texto.length >= MENOR_TEXTO
          ? [...new Set([texto, ...(await repository.consultarPrevisoes(texto))])]
          : undefined,
      ),
    ],
    chave: (endereco) => endereco,
    textoDe: (endereco) => endereco,
    menorTexto: MENOR_TEXTO,
  });
