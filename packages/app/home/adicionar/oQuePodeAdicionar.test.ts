/*
 * Checks the exact lists that `oQuePodeAdicionar` returns for sample users, then alters one of
 * them to show which right an entry depends on. The users come from the backend's sample data by
 * way of `UsuarioBloc`, so a change to that data can break these tests, too.
 */
import { expect, test } from 'vitest';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { aparelhoComPerfil } from '#/features/testes/aparelhoComPerfil';
import { Licenciado } from '#/models/licenciado';
import { licenciados } from '../../../../backend/dados/licenciados';
import { oQuePodeAdicionar } from './oQuePodeAdicionar';

const licenciado = Licenciado.fromJson(licenciados()[0]);
/**
 * The order counts, because `toEqual` compares arrays position by position.
 */
const DESPESAS = ['Despesa', 'Despesa_Comprovante_Foto', 'Despesa_Tracking'];
const SEM_REDE = ['Despesa_Offline', 'Despesa_Comprovante_Foto', 'Despesa_Tracking'];
const RESERVAS = ['Taxi', 'Aereo', 'Carro', 'Hotel', 'Seguro', 'Rodoviario'];

const pessoa = async (login: string) => {
  const { usuario } = (await aparelhoComPerfil(login)).ler(UsuarioBloc).state;
  // Stops here with the login in the message, instead of failing later on an undefined user.
  if (!usuario) throw new Error(`${login} não entrou`);
  return usuario;
};

test.each([
  ['ana', [...DESPESAS, 'Plano', ...RESERVAS, 'Mobilidade'], SEM_REDE],
  ['bruno', [...DESPESAS, 'Mobilidade'], SEM_REDE],
  ['carla', [], []],
  ['diego', [], []],
  ['elisa', [], []],
  ['fabio', [...DESPESAS, 'Plano', 'Pagamentos', 'Mobilidade'], SEM_REDE],
  ['heitor', RESERVAS, []],
  ['iara', [], []],
  ['joao', [], []],
])('%s may add exactly this, online and offline', async (login, online, offline) => {
  const usuario = await pessoa(login);
  expect(oQuePodeAdicionar(usuario, licenciado, true)).toEqual(online);
  expect(oQuePodeAdicionar(usuario, licenciado, false)).toEqual(offline);
});

test('a service needs the company’s permission, a recorded drive the licensee’s, and neither needs an access profile', async () => {
  const ana = await pessoa('ana');
  const soHotel = ana.copyWith({
    empresa: ana.empresa?.copyWith({ parametros: { servicosPermitidos: ['Hotel'] } }),
  });
  // Ana's other services go because her company now permits one, and `Despesa_Tracking` goes
  // because there is no licensee to allow it.
  expect(oQuePodeAdicionar(soHotel, undefined, true)).toEqual([
    'Despesa',
    'Despesa_Comprovante_Foto',
    'Plano',
    'Hotel',
    'Mobilidade',
  ]);
  const semPerfil = ana.copyWith({ perfilAcesso: undefined });
  // Of the entries kept offline, the recorded drive is the one that doesn't ask for a profile.
  expect(oQuePodeAdicionar(semPerfil, licenciado, false)).toEqual(['Despesa_Tracking']);
});
