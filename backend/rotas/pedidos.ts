/*
 * Serves travel orders to the people who may see them, and lets them approve an order or justify a
 * broken policy. One visibility rule, podeVerPedido, guards both the list and the single order,
 * and it is exported for use elsewhere. The two routes about approval look instead for the user
 * among the approvers of the order. Changes are made directly on the stored orders.
 */
import { type Pedido, pedidos as todos } from '../dados/pedidos';
import { acompanha } from '../dados/perfisDeAcesso';
import type { Pessoa } from '../dados/pessoas';
import { comId } from '../nucleo/comId';
import type { Requisicao } from '../nucleo/Requisicao';
import { naoEncontrado, Recusa, semPermissao } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';

const viaja = ({ passageiros }: Pedido, idUsuario: number): boolean =>
  passageiros.some(({ id }) => id === idUsuario);

/**
 * An order without approvals has no approvers, so the answer is false.
 */
const autoriza = ({ autorizacoes = [] }: Pedido, idUsuario: number): boolean =>
  autorizacoes.some(({ idAutorizador }) => idAutorizador === idUsuario);

/**
 * Whether a person may see an order. Agencies see all; others see those on which they travel or decide, or which they
 * look after in their company.
 */
export const podeVerPedido = (pedido: Pedido, usuario: Pessoa): boolean =>
  usuario.usuarioAgencia === true ||
  viaja(pedido, usuario.id) ||
  autoriza(pedido, usuario.id) ||
  acompanha(usuario, pedido.empresa?.id);

export const pedidos: Recurso = ({ rotas, dados }) => {
  // An unknown id is dealt with by comId before the visibility check, which needs an order to look
  // at.
  const pedidoPedido = (r: Requisicao): Pedido => {
    const pedido = comId(dados.ler(todos), r.id());
    if (!podeVerPedido(pedido, r.usuario)) throw semPermissao();
    return pedido;
  };

  rotas.get('/api/core.1/pedidos', ['Pedido'], (r) => {
    const ids = r.ids('identificadores');
    const [passageiro, consultor] = [r.query('idPassageiro'), r.query('idConsultor')];
    // Visibility comes first, so the parameters can narrow the list but never widen it. A
    // parameter that is absent filters nothing, and those present must all match.
    const achados = dados
      .ler(todos)
      .filter((pedido) => podeVerPedido(pedido, r.usuario))
      .filter(({ id }) => !ids || ids.has(id))
      .filter((pedido) => passageiro === undefined || viaja(pedido, Number(passageiro)))
      .filter((pedido) => consultor === undefined || pedido.consultor?.id === Number(consultor));
    return r.pagina(achados);
  });
  rotas.get('/api/core.1/pedidos/:id', 'Pedido', pedidoPedido);

  // The second address is for approvers.
  rotas.get('/api/core.1/travel/pedidos/:id', 'Pedido', pedidoPedido);
  rotas.get('/api/core.1/travel/pedidos/pendenteAutorizacao/:id', ['Pedido'], (r) => {
    // The id in this path is the approver's, not an order's, and people may ask just for their own
    // list.
    if (r.id() !== r.usuario.id) throw semPermissao();
    return r.pagina(
      dados
        .ler(todos)
        .filter((pedido) => pedido.statusAutorizacao === 'pendente' && autoriza(pedido, r.usuario.id)),
    );
  });
  rotas.post('/Travel/controller/AutorizarWhatsApp.axd/AutorizarPedidoWhatsApp', (r) => {
    const token = r.query('Token');
    const pedido = dados
      .ler(todos)
      .find(({ autorizacoes }) =>
        autorizacoes?.some(
          ({ idAutorizador, tokenDeAutorizacao }) =>
            idAutorizador === r.usuario.id && tokenDeAutorizacao === token,
        ),
      );
    // The token must be present as well, because a missing one would equal the missing token of an
    // approval that has none.
    if (!token || !pedido) throw new Recusa(400, 'Esta autorização não existe.');
    pedido.statusAutorizacao = 'autorizado';
  });

  // Justifies a booking that violates a policy of this kind.
  rotas.post(
    '/api/core.1/travel/pedidos/:id/:tipo/justificativa',
    { justificativa: 'Justificativa' },
    (r) => {
      // An order without a chosen booking gives undefined here and ends in the same 404 as an
      // unknown policy.
      const politicas = pedidoPedido(r).reservaEscolhida?.politicas;
      const politica = politicas?.find(({ tipo }) => tipo.toLowerCase() === r.param('tipo').toLowerCase());
      if (!politica) throw naoEncontrado();
      const enviada = r.corpo('Justificativa');
      politica.justificativa = enviada;
      // Justifications that people have typed have no id, or one that the device has made up.
      const conhecida = enviada.id !== undefined && enviada.id > 0;
      // An id of 12 stays as it is, while a missing id, 0 or -3 is replaced by a new one in the
      // answer.
      return { justificativa: { ...enviada, id: conhecida ? enviada.id : dados.novoId() } };
    },
  );
};
