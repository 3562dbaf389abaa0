import { Escopo } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { Armazem } from '#/core/store/Armazem';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { proverAutenticacao } from '#/features/autenticacao/escopo';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { proverPlanos } from '#/features/planos/escopo';
import type { TipoDeRede } from '#/platform/rede.tipos';

/** In the local back-end she has 45 plans. */
export const ANA = 7;

/** Ana, logged in on a device of the test's own, whose network can be switched off. */
export async function prepararPlanos({ endereco }: { readonly endereco: string }) {
  let rede: TipoDeRede = 'wifi';
  const ouvintes = new Set<(tipo: TipoDeRede) => void>();
  const redeDeTeste = {
    cabecalhos: {},
    tipo: async () => rede,
    ouvir(ouvinte: (tipo: TipoDeRede) => void) {
      ouvintes.add(ouvinte);
      return () => ouvintes.delete(ouvinte);
    },
  };
  const app = new Escopo()
    .prover(Armazem, () => armazemEmMemoria())
    .prover(ClienteAberto, () => new ClienteAberto(endereco))
    .prover(ConnectivityService, () => new ConnectivityService(redeDeTeste))
    .prover(AuxiliarDeSincronizacao, () => new AuxiliarDeSincronizacao());
  const login = { idLicenciado: 121, usuario: 'ana', senha: 'Senha1', nomeLicenciado: 'tamarindo' };
  await proverAutenticacao(app).ler(AutenticacaoRepository).loginPorSenha(login);

  const semUsuario = { enviar: () => undefined } as unknown as UsuarioBloc;
  const { ler } = proverPlanos(new Escopo(app).prover(UsuarioBloc, () => semUsuario));
  return {
    ler,
    mudarRede(tipo: TipoDeRede) {
      rede = tipo;
      for (const ouvinte of ouvintes) ouvinte(tipo);
    },
  };
}
