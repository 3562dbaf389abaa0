/*
 * Lays out a flight card in a box as narrow as a small phone with enlarged letters leaves, and
 * measures the height of both city names. Each name is a single long word, so it can only get
 * taller by breaking in the middle.
 */
import { cleanup, screen } from '@testing-library/react';
import { View } from 'react-native';
import { afterEach, expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Escopo } from '#/base/Escopo';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { Pedido, SolicitanteDoPedido } from '#/models/pedidos';
import { ServicoAereo } from '#/models/segmentos';
import { renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { PedidoCard } from './PedidoCard';

afterEach(cleanup);

test('long names of cities don’t break on small phones with large letters', () => {
  const voo = new ServicoAereo({
    ...{ id: 1, codOrigem: 'FLN', origem: 'Florianópolis', codDestino: 'XAP', destino: 'Guaratinguetá' },
    ...{ classe: 'Y', dataInicio: DataHora.de(2027, 1, 5), dataFim: DataHora.de(2027, 1, 5) },
  });
  const pedido = new Pedido({
    ...{ id: 1, tipoDeServico: 'Aereo', formaDePagtoCliente: 'x', status: 'Emitido', reservas: [] },
    ...{ solicitante: new SolicitanteDoPedido({ idUsuario: 7, nome: 'Ana' }), passageiros: [] },
    itensSolicitados: [voo],
  });
  // With no usuario in the state, the card leaves out its passenger row, so a state and a
  // subscription are enough here.
  const ninguem = { state: {}, ouvir: () => () => undefined } as unknown as UsuarioBloc;
  renderComSobreposicoes(
    // As much room as letters of 130 % leave on a phone 320 points wide.
    <View style={{ width: 228 }}>
      <PedidoCard pedido={pedido} servico={voo} />
    </View>,
    new Escopo().prover(UsuarioBloc, () => ninguem),
  );
  for (const cidade of ['Florianópolis', 'Guaratinguetá']) {
    // The limit has room for one line of this text, so a name that wraps fails here.
    expect(screen.getByText(cidade).getBoundingClientRect().height).toBeLessThan(20);
  }
});
