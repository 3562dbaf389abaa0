/*
 * Puts two sources behind one address search: the stored addresses, and those the API finds while
 * there is a network. The hook builds the sources, and the function it returns hands them to the
 * search dialog, whose promise gives the chosen address or undefined.
 */
import { useDoEscopo } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { type Lugar, naRede } from '#/core/pesquisa/PesquisaBloc';
import { EnderecoRepository } from '#/features/autenticacao/dados/EnderecoRepository';
import type { Endereco } from '#/models/usuarios';
import { escolherPesquisando } from '#/ui/dialogos/escolherPesquisando';

interface OpcoesDoEndereco {
  readonly titulo: string;
  readonly atual?: Endereco | undefined;
}

/** Gives a function that opens a search for addresses. Offline, it finds those that were found before. */
export function useEscolherEndereco(): (opcoes: OpcoesDoEndereco) => Promise<Endereco | undefined> {
  const enderecos = useDoEscopo(EnderecoRepository);
  const conexao = useDoEscopo(ConnectivityService);
  const lugares: readonly Lugar<Endereco>[] = [
    (texto) => enderecos.consultarDoStoragePorLocal(texto),
    // Without a text, only stored addresses are offered.
    naRede(conexao, async (texto) => (texto ? enderecos.consultarDaApiPorLocal(texto) : undefined)),
  ];
  return ({ titulo, atual }) =>
    escolherPesquisando({
      titulo,
      dica: translate('buscar_endereco'),
      lugares,
      menorTexto: 1,
      // Addresses are compared by `placeId`, here and in `atual`, so the current one is recognised
      // even if a source returns it as another object.
      chave: ({ placeId }) => placeId,
      textoDe: ({ enderecoCompleto }) => enderecoCompleto,
      atual: atual?.placeId,
    });
}
