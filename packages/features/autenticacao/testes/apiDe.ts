import { ApiClient } from '#/core/http/ApiClient';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { SessaoStore } from '#/core/store/caixas';
import { AutenticacaoDataSource } from '#/features/autenticacao/dados/AutenticacaoDataSource';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';

/** Sends requests in the name of this person, who logs in at the local back-end for it. */
export async function apiDe(
  usuario: string,
  { endereco }: { readonly endereco: string },
): Promise<ApiClient> {
  const aberto = new ClienteAberto(endereco);
  const autenticacao = new AutenticacaoRepository(
    new AutenticacaoDataSource(aberto),
    new SessaoStore(armazemEmMemoria()),
    async () => undefined,
  );
  await autenticacao.loginPorSenha({
    idLicenciado: 121,
    usuario,
    senha: 'Senha1',
    nomeLicenciado: 'tamarindo',
  });
  return new ApiClient(aberto, autenticacao);
}
