import pacote from '../../package.json';
import { imagem } from '../dados/imagens';
import { licenciados as todos } from '../dados/licenciados';
import type { Requisicao } from '../nucleo/Requisicao';
import { naoEncontrado } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';

export const licenciados: Recurso = ({ abertas, dados }) => {
  const licenciadoPedido = (r: Requisicao) => {
    const licenciado = dados.ler(todos).find(({ id }) => id === r.id());
    if (!licenciado) throw naoEncontrado();
    return licenciado;
  };

  abertas.get('/api/core.1/licenciados', (r) =>
    r.query('ultimaVersao') === 'true'
      ? r.json('t', pacote.version)
      : r.json(['Licenciado'], dados.ler(todos)),
  );

  // Before the login the app may ask for its own licensee.
  abertas.get('/api/core.1/licenciados/:id', 'Licenciado', (r) => {
    if (r.query('usaLicenciadoSimples') !== 'true') r.exigirSessao();
    return licenciadoPedido(r);
  });

  for (const logotipo of ['logotipo', 'logotipoTransparente', 'logotipoBranco']) {
    abertas.get(`/api/core.1/licenciados/:id/${logotipo}`, (r) => {
      licenciadoPedido(r);
      return r.imagem('image/png', imagem(logotipo));
    });
  }
};
