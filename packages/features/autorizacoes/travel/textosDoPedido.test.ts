import { expect, test } from 'vitest';
import { Passageiro, Pedido, SolicitanteDoPedido } from '#/models/pedidos';
import { formaDePagamento, textoPassageiros, valorDoPedido } from './textosDoPedido';

const pedido = (nomes: readonly string[], formaDePagtoCliente = 'CartaoCorporativo') =>
  new Pedido({
    id: 1,
    tipoDeServico: 'Aereo',
    formaDePagtoCliente,
    status: 'Pendente',
    solicitante: new SolicitanteDoPedido({ idUsuario: 7, nome: 'Ana' }),
    passageiros: nomes.map(
      (nome, id) => new Passageiro({ id, nomeCompleto: nome, primeiroNome: nome, sobrenome: '' }),
    ),
    reservas: [],
    itensSolicitados: [],
  });

test.each([
  [[], '0 passageiros'],
  [['Ana'], 'Ana'],
  [['Ana', 'Bruno'], 'Ana e Bruno'],
  [['Ana', 'Bruno', 'Carla', 'Davi', 'Eva'], 'Ana, Bruno e mais 3'],
])('%o travel: %s', (nomes, texto) => expect(textoPassageiros(pedido(nomes))).toBe(texto));

test.each([
  ['CartaoCorporativo', 'Travel_CartãoCorporativo', 'Cartão corporativo'],
  ['FaturadoAgencia', 'Travel_Faturado', 'Faturado'],
  ['Milhas', 'Travel_Milhas', ''],
])('paid by %s', (forma, icone, texto) =>
  expect(formaDePagamento(pedido([], forma))).toEqual({ icone, texto }),
);

test('an order without a booking has no price', () => expect(valorDoPedido(pedido([]))).toBe(''));
