import { comprovante, comprovantes as todos } from '../dados/comprovantes';
import { pessoas } from '../dados/pessoas';
import type { Requisicao } from '../nucleo/Requisicao';
import { naoEncontrado, semPermissao } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';

export const comprovantes: Recurso = ({ rotas, dados }) => {
  const comprovantePedido = (r: Requisicao) => {
    const achado = dados.ler(todos).get(r.id());
    if (!achado) throw naoEncontrado();
    return achado;
  };

  rotas.post('/api/core.1/expense/comprovantes', 'Comprovante', async (r) => {
    const { nome, tipo, bytes } = await r.arquivo();
    const novo = comprovante({
      id: dados.novoId(),
      nome,
      contentType: tipo,
      dataCriacao: dados.agora,
      bytes,
    });
    dados.ler(todos).set(novo.id, novo);
    return novo;
  });

  rotas.get('/api/core.1/expense/comprovantes/:id/imagem', (r) => {
    const { contentType, bytes } = comprovantePedido(r);
    return r.imagem(contentType, bytes);
  });

  rotas.delete('/api/core.1/expense/comprovantes/:id', (r) => {
    const { id } = comprovantePedido(r);
    const retratado = dados.ler(pessoas).find(({ imagemPerfil }) => imagemPerfil?.id === id);
    if (retratado && retratado !== r.usuario) throw semPermissao();
    if (retratado) retratado.imagemPerfil = undefined;
    dados.ler(todos).delete(id);
  });
};
