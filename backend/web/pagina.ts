/*
 * Builds the web pages that the back-end shows itself, as a frame and the contents to put into it.
 * Each content is a result of `html`, so the frame inserts it as markup, while plain texts such as
 * a title or a name are escaped. The scripts stand after the elements that they look up, and must
 * stay there, because they run as soon as they are read. The code check sends two readings of the
 * digits: 001234 arrives as the octal number 668, whose octal form, filled up to six digits, is
 * 001234 again. The back-end gets both and decides.
 */
import { html } from 'hono/html';
import type { HtmlEscapedString } from 'hono/utils/html';

/**
 * `html` gives a promise when one of its values is a promise, and a finished text otherwise.
 * Contents of both kinds can be nested, and whoever sends the page must be able to wait for it.
 */
type Html = HtmlEscapedString | Promise<HtmlEscapedString>;

/** The frame of all web pages. The `html` function escapes all values. */
export const pagina = (titulo: string, conteudo: Html): Html => html`<!doctype html>
<html lang="pt-BR">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width, initial-scale=1">
  <link rel="icon" href="data:,">
  <title>${titulo}</title>
  <style>
    body { margin: 0; font: 16px/1.5 system-ui, sans-serif; color: #223b42; background: #efefef }
    header { padding: 16px 20px; color: #fff; background: #3b7484 }
    h1 { margin: 0; font-size: 20px }
    main { display: grid; gap: 16px; max-width: 560px; padding: 20px }
    p { margin: 0 }
    code { overflow-wrap: anywhere; padding: 12px; border-radius: 8px; background: #fff }
    button { padding: 12px 16px; border: 0; border-radius: 8px; font: inherit; text-align: left; background: #fff }
    button:hover, button:focus-visible { outline: 2px solid #3b7484 }
    small { color: #5b6f75 }
  </style>
  <header><h1>${titulo}</h1></header>
  <main>${conteudo}</main>
</html>`;

/** Shows the page's own address, including the part after "#", which browsers don't send to a server. */
export const enderecoDaPagina = (): Html => html`<code id="endereco"></code>
  <script>
    const mostrarEndereco = () => {
      document.getElementById('endereco').textContent = location.href;
    };
    addEventListener('hashchange', mostrarEndereco);
    mostrarEndereco();
  </script>`;

/** Asks the app for a code, and shows whether that is right. */
export const pedidoDeQToken =
  (): Html => html`<p id="qtoken" role="status">Esta página pede o código do QToken.</p>
  <script>
    // The app writes the digits as a number, and JavaScript reads one that starts with 0 as octal.
    async function confirmaQToken(digitos) {
      const codigos = [digitos.toString(), digitos.toString(8)].map((codigo) => codigo.padStart(6, '0'));
      const resposta = await fetch('/travel/Acesso.asmx/confirmarQToken', {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify({ codigos }),
      });
      document.getElementById('qtoken').textContent =
        resposta.ok && (await resposta.json()) ? 'Código correto.' : 'Código incorreto.';
    }
    console.log('ModalQTokenAberto');
    if (parent !== window) parent.postMessage('ModalQTokenAberto', '*');
  </script>`;

/**
 * An account that can be chosen. Both ids travel through `data-` attributes, so the page's script
 * has them as texts: it compares `idLicenciado` as a text with the parameter after the "?" in the
 * address's "#" part, and turns both into numbers before it posts them. With `idLicenciado=121`
 * there, only buttons of licensee 121 stay visible. Without that parameter all buttons are hidden.
 */
export interface Conta {
  readonly id: number;
  readonly idLicenciado: number;
  readonly nome: string;
}

/** Replaces the login page of a company: people choose the account with which they want to log in. */
export const escolhaDaConta = (contas: readonly Conta[]): Html => html`<p>Com qual conta você quer entrar?</p>
  ${contas.map(
    ({ id, idLicenciado, nome }) =>
      html`<button data-usuario="${id}" data-licenciado="${idLicenciado}">${nome}</button>`,
  )}
  <script>
    const pedido = new URLSearchParams(location.hash.split('?')[1]);

    async function entrar({ usuario, licenciado }) {
      const resposta = await fetch('/login/sso', {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify({
          idUsuario: Number(usuario),
          idLicenciado: Number(licenciado),
          redirect: pedido.get('redirect'),
        }),
      });
      const resultado = await resposta.json();
      if (!resposta.ok) return alert(resultado.message);
      // A link opens the installed app. The browser build takes it from its own address.
      const link = '#link=' + encodeURIComponent(resultado);
      if (opener) {
        opener.location.hash = link;
        return close();
      }
      location.assign(resultado);
      document.querySelector('main').innerHTML = '<a>Continuar neste navegador</a>';
      document.querySelector('a').href = '/' + link;
    }

    for (const botao of document.querySelectorAll('button')) {
      botao.hidden = botao.dataset.licenciado !== pedido.get('idLicenciado');
      botao.onclick = () => entrar(botao.dataset);
    }
  </script>`;
