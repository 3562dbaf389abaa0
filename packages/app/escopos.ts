import { Escopo } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { proverInternacionalizacao } from '#/core/i18n/escopo';
import { DeepLinkService } from '#/core/links/DeepLinkService';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { Armazem } from '#/core/store/Armazem';
import { armazemDoApp } from '#/core/store/armazemDoApp';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { ID_LICENCIADO, proverAutenticacao } from '#/features/autenticacao/escopo';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { proverPlanos } from '#/features/planos/escopo';
import { proverViagens } from '#/features/viagens/escopo';
import { ajustes } from '#/platform/ajustes';
import { links } from '#/platform/links';
import { rede } from '#/platform/rede';
import { proverImagens } from '#/ui/avatares/escopo';
import { proverLogotipo } from '#/ui/logotipo/escopo';
import { acessoWeb } from '#/ui/webview/AcessoWeb';
import { tiposDeEvento } from './home/agenda/tiposDeEvento';

const proverNucleo = (escopo: Escopo): Escopo =>
  escopo
    .prover(Armazem, () => armazemDoApp)
    .prover(ClienteAberto, () => new ClienteAberto(ajustes.enderecoDoBackend))
    .prover(ConnectivityService, () => new ConnectivityService(rede))
    .prover(DeepLinkService, () => new DeepLinkService(links))
    .prover(AuxiliarDeSincronizacao, () => new AuxiliarDeSincronizacao());

const proverAcessoWeb = (escopo: Escopo): Escopo =>
  escopo.prover(acessoWeb, (ler) => ({ sessoes: ler(AutenticacaoRepository), pessoa: ler(UsuarioBloc) }));

/** What lives as long as the app. */
export function criarEscopoDoApp(): Escopo {
  const escopo = new Escopo();
  proverNucleo(escopo);
  proverInternacionalizacao(escopo);
  proverAutenticacao(escopo);
  proverLogotipo(escopo, ID_LICENCIADO);
  proverAcessoWeb(escopo);
  return escopo;
}

/** What belongs to who is logged in. It is made anew at each login, and nothing of it outlives a logout. */
export function criarEscopoDoLogin(doApp: Escopo): Escopo {
  const escopo = new Escopo(doApp);
  proverImagens(escopo);
  proverPlanos(escopo);
  proverViagens(escopo, tiposDeEvento);
  return escopo;
}
