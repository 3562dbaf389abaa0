import { expect, test } from 'vitest';
import type { TipoDeRede } from '#/platform/rede.tipos';
import { ConnectivityService } from './ConnectivityService';

class RedeDeTeste {
  readonly cabecalhos = {};
  atual: TipoDeRede = 'wifi';
  #ouvinte = (_: TipoDeRede): void => undefined;
  async tipo() {
    return this.atual;
  }
  ouvir(ouvinte: (tipo: TipoDeRede) => void) {
    this.#ouvinte = ouvinte;
    return () => this.mudar('nenhuma');
  }
  mudar(tipo: TipoDeRede) {
    this.atual = tipo;
    this.#ouvinte(tipo);
  }
}

test.each([
  ['movel', true],
  ['wifi', true],
  ['ethernet', true],
  // All that a phone reports behind a company's VPN.
  ['vpn', true],
  ['bluetooth', false],
  ['outra', false],
  ['nenhuma', false],
] as const)('a link by %s: online %s', async (tipo, conectado) => {
  const rede = new RedeDeTeste();
  rede.atual = tipo;
  expect(await new ConnectivityService(rede).isConnected()).toBe(conectado);
});

test('changes are told, answers are not; both are remembered', async () => {
  const rede = new RedeDeTeste();
  const conexao = new ConnectivityService(rede);
  const vistos: string[] = [];
  conexao.statusStream.ouvir((status) => vistos.push(status));
  expect(conexao.currentStatus).toBeUndefined();
  await conexao.checkConnectivity();
  expect([conexao.currentStatus, vistos]).toEqual(['Conectado', []]);
  rede.mudar('movel');
  rede.mudar('nenhuma');
  expect([conexao.currentStatus, vistos]).toEqual(['Desconectado', ['Conectado', 'Desconectado']]);
});
