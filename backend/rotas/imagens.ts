import { imagem } from '../dados/imagens';
import type { Recurso } from '../nucleo/rotas';

/** Pictures that belong to no record. All suppliers of a kind share one. */
const DESENHOS = {
  '/travel/img/no-images.jpg': 'sem-imagem',
  '/travel/img/entardecer.jpg': 'entardecer',
  '/travel/img/fornecedores/Locadoras/:locadora.png': 'locadora',
  '/travel/img/:hotel.gif': 'hotel',
  '/airlines/uber.gif': 'uber',
  '/airlines/99.gif': '99',
};

export const imagens: Recurso = ({ abertas }) => {
  for (const [caminho, desenho] of Object.entries(DESENHOS)) {
    abertas.get(caminho, (r) => r.imagem('image/png', imagem(desenho)));
  }
};
