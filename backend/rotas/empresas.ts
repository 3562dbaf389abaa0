/*
 * Lists companies, filtered by name and in pages, and serves a single company or its logo by id.
 */
import { empresas as todas } from '../dados/empresas';
import { imagem } from '../dados/imagens';
import { comId } from '../nucleo/comId';
import { contem } from '../nucleo/contem';
import type { Requisicao } from '../nucleo/Requisicao';
import type { Recurso } from '../nucleo/rotas';

export const empresas: Recurso = ({ rotas, dados }) => {
  const empresaPedida = (r: Requisicao) => comId(dados.ler(todas), r.id());

  rotas.get('/api/core.1/empresas', ['Empresa'], (r) =>
    r.pagina(Object.values(dados.ler(todas)).filter(({ nome }) => contem(nome, r.query('nome')))),
  );
  rotas.get('/api/core.1/empresas/:id', 'Empresa', empresaPedida);
  // The company is looked up first, and the picture's key comes from the record found: `empresa-3`
  // for id 3.
  rotas.get('/api/core.1/empresas/:id/logotipo', (r) =>
    r.imagem('image/png', imagem(`empresa-${empresaPedida(r).id}`)),
  );
};
