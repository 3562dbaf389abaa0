/*
 * Serves the licensees and their logos on open routes, which ask for no session by themselves. The
 * one exception is the full form of a single licensee, which demands a session inside its handler.
 */
import pacote from '../../package.json';
import { imagem } from '../dados/imagens';
import { licenciados as todos } from '../dados/licenciados';
import { comId } from '../nucleo/comId';
import type { Requisicao } from '../nucleo/Requisicao';
import type { Recurso } from '../nucleo/rotas';

export const licenciados: Recurso = ({ abertas, dados }) => {
  const licenciadoPedido = (r: Requisicao) => comId(dados.ler(todos), r.id());

  // One address has two answers: the version from package.json as plain text, or the list.
  abertas.get('/api/core.1/licenciados', (r) =>
    r.query('ultimaVersao') === 'true'
      ? r.json('t', pacote.version)
      : r.json(['Licenciado'], dados.ler(todos)),
  );

  // Works without a token for the simple form, which the app needs before the login.
  abertas.get('/api/core.1/licenciados/:id', 'Licenciado', (r) => {
    if (r.query('usaLicenciadoSimples') !== 'true') r.exigirSessao();
    return licenciadoPedido(r);
  });

  for (const logotipo of ['logotipo', 'logotipoTransparente', 'logotipoBranco']) {
    abertas.get(`/api/core.1/licenciados/:id/${logotipo}`, (r) => {
      // Called only for the lookup; its result isn't used, since all licensees share the same
      // pictures.
      licenciadoPedido(r);
      return r.imagem('image/png', imagem(logotipo));
    });
  }
};
