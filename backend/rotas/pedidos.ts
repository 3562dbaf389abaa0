import { type Pedido, pedidos as todos } from '../dados/pedidos';
import type { Pessoa } from '../dados/pessoas';
import { naoEncontrado, semPermissao } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';

const viaja = ({ passageiros }: Pedido, idUsuario: number): boolean =>
  passageiros.some(({ id }) => id === idUsuario);

/** Travellers see their own orders, the agency those in its care, approvers those that they decide on. */
const podeVer = (pedido: Pedido, { id, usuarioAgencia }: Pessoa): boolean =>
  viaja(pedido, id) ||
  usuarioAgencia === true ||
  (pedido.autorizacoes ?? []).some(({ idAutorizador }) => idAutorizador === id);

export const pedidos: Recurso = ({ rotas, dados }) => {
  rotas.get('/api/core.1/pedidos', ['Pedido'], (r) => {
    const ids = r.ids('identificadores');
    const [passageiro, consultor] = [r.query('idPassageiro'), r.query('idConsultor')];
    const achados = dados
      .ler(todos)
      .filter((pedido) => podeVer(pedido, r.usuario))
      .filter(({ id }) => !ids || ids.has(id))
      .filter((pedido) => passageiro === undefined || viaja(pedido, Number(passageiro)))
      .filter((pedido) => consultor === undefined || pedido.consultor?.id === Number(consultor));
    return r.pagina(achados);
  });

  const pedidoPedido = (id: number, usuario: Pessoa): Pedido => {
    const pedido = dados.ler(todos).find((cada) => cada.id === id);
    if (!pedido) throw naoEncontrado();
    if (!podeVer(pedido, usuario)) throw semPermissao();
    return pedido;
  };
  // Plans ask about their trips at the second address.
  for (const caminho of ['/api/core.1/pedidos/:id', '/api/core.1/travel/pedidos/:id']) {
    rotas.get(caminho, 'Pedido', (r) => pedidoPedido(r.id(), r.usuario));
  }

  rotas.get('/api/core.1/travel/pedidos/pendenteAutorizacao/:id', ['Pedido'], (r) => {
    if (r.id() !== r.usuario.id) throw semPermissao();
    const pendentes = dados
      .ler(todos)
      .filter(
        ({ autorizacoes, statusAutorizacao }) =>
          statusAutorizacao === 'pendente' &&
          autorizacoes?.some(({ idAutorizador }) => idAutorizador === r.id()),
      );
    return r.pagina(pendentes);
  });
};
