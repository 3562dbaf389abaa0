import { expect, test } from 'vitest';
import { valorDoParametro } from '#/features/planos/dados/valorDoParametro';
import { prepararPlanos } from '#/features/planos/testes/prepararPlanos';
import { Empresa } from '#/models/empresas';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { EmpresasBloc, type EmpresasState } from './EmpresasBloc';

const EMPRESAS = 'GET /api/core.1/empresas';

async function preparar() {
  const backend = await backendDeTeste();
  const { ler } = await prepararPlanos(backend);
  const bloc = ler(EmpresasBloc);
  const ate = (caso: EmpresasState['caso']) =>
    new Promise<readonly string[]>((pronto) => {
      bloc.ouvir((state) => state.caso === caso && pronto(state.empresas.map(({ nome }) => nome)));
    });
  const todas = await ate('EmpresasSincronizadas');
  const pesquisar = (texto: string) => bloc.enviar({ caso: 'PesquisarEmpresasEvent', texto });
  return { backend, bloc, ate, todas, pesquisar };
}

test('companies are found on the device first, then by the back-end; an empty text shows all again', async () => {
  const { backend, bloc, ate, todas, pesquisar } = await preparar();
  const [nome = ''] = todas;
  expect(todas.length).toBeGreaterThan(1);
  const tipos: string[] = [];
  bloc.ouvir(({ caso }) => tipos.push(caso));
  const achadas = ate('EmpresasPesquisadas');
  pesquisar(nome.toUpperCase());
  expect(await achadas).toContain(nome);
  expect(tipos).toEqual(['PesquisandoEmpresas', 'EmpresasFiltradas', 'EmpresasPesquisadas']);
  pesquisar('');
  expect(await ate('EmpresasCarregadas')).toEqual(todas);

  backend.fail(EMPRESAS, { status: 500 });
  const locais = ate('FalhaPesquisarEmpresas');
  pesquisar(nome);
  expect(await locais).toContain(nome);
});

test('a synchronisation leaves what somebody searches for in front of them', async () => {
  const { backend, bloc, ate, todas, pesquisar } = await preparar();
  const achadas = ate('EmpresasPesquisadas');
  pesquisar(todas[0] ?? '');
  const antes = await achadas;
  backend.delay(EMPRESAS, 20);
  const sincronizadas = ate('EmpresasSincronizadas');
  bloc.enviar({ caso: 'SincronizarEmpresasEvent' });
  expect(await sincronizadas).toEqual(antes);
});

test.each([
  ['diasRetroativos', 60],
  ['DIASRETROATIVOS', 60],
  ['outro', undefined],
])('a company’s parameter %s is found in any letter case', (chave, valor) => {
  const empresa = new Empresa({ id: 1, nome: 'T', parametros: { DiasRetroativos: 60 } });
  expect(valorDoParametro(empresa, chave)).toBe(valor);
});
