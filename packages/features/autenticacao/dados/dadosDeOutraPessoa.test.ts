import { expect, test } from 'vitest';
import { LicenciadoStore, SessaoStore, SingleSignOnStore } from '#/core/store/caixas';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { Licenciado, SingleSignOn } from '#/models/licenciado';
import { Sessao } from '#/models/sessao';
import { AutenticacaoRepository } from './AutenticacaoRepository';

test('another person’s login takes the former one’s data along, a logout the session too', async () => {
  const { ler } = await aparelhoDeTeste();
  const autenticacao = ler(AutenticacaoRepository);
  const [licenciados, provedores] = [ler(LicenciadoStore), ler(SingleSignOnStore)];
  const contar = async () => [
    (await ler(SessaoStore).fetchAll()).length,
    (await provedores.fetchAll()).length,
    (await licenciados.fetchAll()).length,
  ];
  const provedor = { id: 3, nome: 'Conta', url: '', issuer: '', samlRequest: '', idLicenciado: 121 };
  await autenticacao.salvarSessao(new Sessao({ accessToken: 'a', licenciado: 121 }));
  await provedores.put(new SingleSignOn(provedor));
  await licenciados.put(
    new Licenciado({ id: 121, nome: 'T', nomeCurto: 't', expense: true, parametros: [] }),
  );

  await autenticacao.apagarDadosDeOutraPessoa();
  expect(await contar()).toEqual([1, 0, 1]);
  await provedores.put(new SingleSignOn(provedor));
  await autenticacao.encerrarSessao();
  expect(await contar()).toEqual([0, 0, 1]);
});
