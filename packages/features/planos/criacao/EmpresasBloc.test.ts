/*
 * Checks the search for companies against a test back-end, and the lookup of a company's settings
 * by name.
 */
import { expect, test, vi } from 'vitest';
import { valorDoParametro } from '#/features/planos/dados/valorDoParametro';
import { prepararPlanos } from '#/features/planos/testes/prepararPlanos';
import { Empresa } from '#/models/empresas';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { EmpresasBloc } from './EmpresasBloc';

const EMPRESAS = 'GET /api/core.1/empresas';

test('companies are found first on the device, then by the back-end; an empty text shows all again', async () => {
  const backend = await backendDeTeste();
  const { ler } = await prepararPlanos(backend);
  const bloc = ler(EmpresasBloc);
  // Waits until the event has been handled completely, so that the names include the answer of the
  // back-end and not just what the device found.
  const pesquisar = async (texto: string) => {
    bloc.enviar({ caso: 'PesquisarEvent', texto });
    await vi.waitFor(() => expect(bloc.emCurso('PesquisarEvent')).toBe(false));
    return bloc.state.achados.map(({ nome }) => nome);
  };
  const todas = await pesquisar('');
  const [nome = ''] = todas;
  expect(todas.length).toBeGreaterThan(1);
  expect(await pesquisar(nome.toUpperCase())).toEqual([nome]);
  // The result alone could come from the device. The last request proves that the back-end was
  // asked too.
  expect(backend.requests.at(-1)?.query).toMatchObject({ nome: nome.toUpperCase() });
  expect(await pesquisar('')).toEqual(todas);

  // If the back-end fails, what the device found stays, although the state reports the failure.
  backend.fail(EMPRESAS, { status: 500 });
  expect(await pesquisar(nome)).toEqual([nome]);
  expect(bloc.state.caso).toBe('FalhaAoPesquisar');
});

test.each([
  ['diasRetroativos', 60],
  ['DIASRETROATIVOS', 60],
  ['outro', undefined],
])('the setting %s of a company is found in upper and lower case', (chave, valor) => {
  // The stored name differs in case from both spellings above, so an exact comparison would find
  // neither.
  const empresa = new Empresa({ id: 1, nome: 'T', parametros: { DiasRetroativos: 60 } });
  expect(valorDoParametro(empresa, chave)).toBe(valor);
});
