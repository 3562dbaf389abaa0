import { getCookie, setCookie } from 'hono/cookie';
import { html } from 'hono/html';
import { licenciados } from '../dados/licenciados';
import { contaDe, pessoas } from '../dados/pessoas';
import { qtokens } from '../dados/qtokens';
import { COOKIE_DA_SESSAO, type Sessao, sessoes } from '../dados/sessoes';
import type { Requisicao } from '../nucleo/Requisicao';
import { naoEncontrado, Recusa, sessaoExpirada } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';
import { enderecoDaPagina, escolhaDaConta, pagina, pedidoDeQToken } from '../web/pagina';

/** The areas of the web application, by the beginning of their addresses. This back-end shows only their titles. */
const AREAS = {
  '/expenseconfig/*': 'Esqueci minha senha',
  '/travel/Geral/RecuperarSenha.aspx': 'Esqueci minha senha',
  '/expense.1/*': 'Planos e despesas',
  '/expense/*': 'Planos e despesas',
  '/travel/*': 'Viagens',
  '/empresa/*': 'Viagens',
  '/agencia/*': 'Viagens',
  '/geral/*': 'Perfil',
  '/check-in/*': 'Check-in',
  '/br/*': 'Check-in',
};
/** The page of a travel order asks for a code. */
const COM_QTOKEN = /\/pedido\.aspx$/i;

/** The only kind of link to which a login may lead back: a token must not be sent anywhere else. */
const LINK_DO_APP = 'appquelvar://';

export const paginas: Recurso = ({ abertas, dados }) => {
  const sessaoDoCookie = ({ c }: Requisicao): Sessao | undefined =>
    dados.ler(sessoes).doToken(getCookie(c, COOKIE_DA_SESSAO));

  abertas.get('/login', (r) =>
    r.c.html(pagina('Conta Tamarindo', html`${escolhaDaConta(dados.ler(pessoas))}${enderecoDaPagina()}`)),
  );
  abertas.post('/login/sso', 't', (r) => {
    const { idUsuario, idLicenciado, redirect } = r.corpo({
      idUsuario: 'i',
      idLicenciado: 'i',
      redirect: 't',
    });
    if (!redirect.startsWith(LINK_DO_APP)) throw new Recusa(400, 'Este endereço não é do app.');
    const conta = contaDe(dados.ler(pessoas), { id: idUsuario, idLicenciado });
    if (!conta) throw sessaoExpirada();
    const { token } = dados.ler(sessoes).abrir(conta);
    return `${redirect}?token=${encodeURIComponent(token)}&idUsuario=${idUsuario}&idLicenciado=${idLicenciado}`;
  });

  // The page that people see while the app logs them in on the web, by the form below or by "acesso/validar".
  abertas.get('/travel/AguardeMobile.aspx', (r) =>
    r.c.html(pagina('Aguarde…', html`<p>Entrando…</p>${enderecoDaPagina()}`)),
  );

  // The login form. If it is empty, the login in the cookie continues.
  abertas.post('/travel/logon.aspx', async (r) => {
    const { company, userLogin, userPwd } = await r.c.req.parseBody();
    const licenciado = dados.ler(licenciados).find(({ nomeCurto }) => nomeCurto === company);
    const entrar = () => {
      if (!licenciado) return undefined;
      const conta = contaDe(dados.ler(pessoas), { idLicenciado: licenciado.id, login: String(userLogin) });
      return conta && conta.senha === userPwd ? dados.ler(sessoes).abrir(conta) : undefined;
    };
    const sessao = userLogin ? entrar() : sessaoDoCookie(r);
    if (!sessao) throw sessaoExpirada();
    setCookie(r.c, COOKIE_DA_SESSAO, sessao.token, { httpOnly: true });
  });

  abertas.post('/travel/Acesso.asmx/confirmarQToken', 'b', (r) => {
    const usuario = sessaoDoCookie(r)?.usuario;
    const { codigos } = r.corpo({ codigos: ['t'] });
    return !!usuario && codigos.some((codigo) => dados.ler(qtokens).confere(usuario.id, codigo));
  });

  // Without this, the next route would answer for a missing picture with a page.
  abertas.get('/travel/img/*', () => {
    throw naoEncontrado();
  });

  for (const [caminho, titulo] of Object.entries(AREAS)) {
    abertas.get(caminho, (r) => {
      const usuario = sessaoDoCookie(r)?.usuario;
      return r.c.html(
        pagina(
          titulo,
          html`<p>Aqui começa o sistema web, que fica fora do app. Este servidor mostra só o endereço:</p>
            ${enderecoDaPagina()}
            <small>${usuario ? `Você entrou como ${usuario.nome}.` : 'Você ainda não entrou no sistema web.'}</small>
            ${COM_QTOKEN.test(r.c.req.path) ? pedidoDeQToken() : ''}`,
        ),
      );
    });
  }
};
