import { Escopo, type Ler } from '#/base/Escopo';
import { donoDaSessao } from '#/core/http/ApiClient';
import { idDoLicenciado } from '#/core/licenciado';
import { CaixaDeEntrada } from '#/core/push/CaixaDeEntrada';
import { caixaDeEntradaDoApp } from '#/core/push/caixaDeEntradaDoApp';
import { caixasDoCarteiro } from '#/core/saida/Carteiro';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { armazemLocal } from '#/core/store/Armazem';
import { armazemDoApp } from '#/core/store/armazemDoApp';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { QTokenRepository } from '#/features/autenticacao/dados/QTokenRepository';
import { abrirQToken } from '#/features/autenticacao/qtoken/abrirQToken';
import { UsuarioBloc, type UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import { capturas } from '#/features/capturas';
import { tiposDeCaptura } from '#/features/viagens/eventos/CapturasBloc';
import { tiposDeObjeto } from '#/features/viagens/eventos/ObjetosDosEventos';
import { usuarioAtual } from '#/ui/avatares/usuarioAtual';
import { acessoWeb } from '#/ui/webview/AcessoWeb';
import { capturasDaAgenda } from './home/agenda/capturasDaAgenda';
import { tiposDeEvento } from './home/agenda/tiposDeEvento';

const acessoSemLogin = (ler: Ler) => ({ sessoes: ler(AutenticacaoRepository), pessoa: ler(UsuarioBloc) });

/**
 * The app's scope. There is one for each run of the code, even if Android opens and ends several surfaces in it. Most
 * classes say themselves how they are made. Provided here is only what lower floors know by a name.
 */
export const escopoDoApp = new Escopo()
  .prover(armazemLocal, () => armazemDoApp)
  .prover(CaixaDeEntrada, () => caixaDeEntradaDoApp)
  .prover(idDoLicenciado, () => 121)
  .prover(donoDaSessao, (ler) => ler(AutenticacaoRepository))
  .prover(usuarioAtual, (ler) => ler(UsuarioBloc))
  .prover(acessoWeb, acessoSemLogin)
  .prover(tiposDeObjeto, () => tiposDeEvento)
  .prover(tiposDeCaptura, () => capturasDaAgenda)
  .prover(caixasDoCarteiro, capturas);

/** A text that distinguishes logins. It is empty until the user's data are loaded. */
export const loginDe = ({ usuario, licenciado, statusAutenticacao }: UsuarioState): string =>
  usuario && licenciado && statusAutenticacao === 'autenticado' ? `${licenciado.id}/${usuario.id}` : '';

let doLogin: { readonly login: string; readonly escopo: Escopo } | undefined;

/**
 * The scope of a login. It stays the same until the login ends, even without any screens: the app goes on recording a
 * drive or sending data then.
 */
export function escopoDoLogin(login: string): Escopo {
  if (doLogin?.login === login) return doLogin.escopo;
  const escopo = new Escopo(escopoDoApp).prover(acessoWeb, (ler) => {
    const qtoken = ler(QTokenRepository);
    return {
      ...acessoSemLogin(ler),
      qtoken: { lerPin: () => qtoken.lerPin(), abrir: abrirQToken },
      novidades: ler(Novidades),
    };
  });
  doLogin = { login, escopo };
  const parar = escopoDoApp.ler(UsuarioBloc).ouvir((state) => {
    if (loginDe(state) === login) return;
    parar();
    doLogin = undefined;
    // Wait until the screens have stopped using it.
    setTimeout(() => escopo.fechar());
  });
  return escopo;
}
