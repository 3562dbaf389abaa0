import { expect, test } from 'vitest';
import { mascararTexto, textoParaLog } from './textoParaLog';

test.each([
  [
    '{"idLicenciado":121,"senha":"Se\\"nha 1","usuario":"ana"}',
    '{"idLicenciado":121,"senha":***,"usuario":"ana"}',
  ],
  ['{"a":"{\\"novaSenha\\":\\"x1\\",\\"id\\":7}"}', '{"a":"{\\"novaSenha\\":***,\\"id\\":7}"}'],
  ['{senha: minha senha, usuario: ana}', '{senha: ***, usuario: ana}'],
  ['https://x/y?token=a%2Bb==&idUsuario=7', 'https://x/y?token=***&idUsuario=7'],
  ['{SecurityToken: ab+c==, content-type: text/xml}', '{SecurityToken: ***, content-type: text/xml}'],
  [
    '<res:Usuario>ana</res:Usuario><res:Senha>s1</res:Senha>',
    '<res:Usuario>ana</res:Usuario><res:Senha>***</res:Senha>',
  ],
  [
    '<res:SessionID>a1</res:SessionID><SessionID>b2</SessionID>',
    '<res:SessionID>***</res:SessionID><SessionID>***</SessionID>',
  ],
  ['{"PIN":"abc","pinheiros":"rua"}', '{"PIN":***,"pinheiros":"rua"}'],
  [
    '{"cpf":"1","rg":"2","cargo":"3","ruaResidencia":"4","celular":{"numero":"5"},"contaBancaria":{},"id":6}',
    '{"cpf":***,"rg":***,"cargo":"3","ruaResidencia":***,"celular":***,"contaBancaria":***,"id":6}',
  ],
  [
    '{"EnderecoCompletoFormatado":"Rua A, 1 - SP","passageiro":{"documento":"2"},"enderecoDoBackend":"x"}',
    '{"EnderecoCompletoFormatado":***,"passageiro":{"documento":***},"enderecoDoBackend":"x"}',
  ],
  ['{"senhaExpirada":true,"senha":""}', '{"senhaExpirada":true,"senha":***}'],
  ['Almoço com cliente: 132,40', 'Almoço com cliente: 132,40'],
])('secrets in %s are masked', (texto, esperado) => {
  expect(mascararTexto(texto)).toBe(esperado);
});

test('a long text takes no longer than its length', () => {
  const inicio = performance.now();
  mascararTexto('token'.repeat(100_000));
  expect(performance.now() - inicio).toBeLessThan(1000);
});

test('values are written with their secrets masked, at any depth', () => {
  const estado = {
    tipo: 'LoginState',
    credenciais: { usuario: 'ana', senha: 'Senha1' },
    itens: [{ codeVerifier: 'v' }],
  };
  expect(textoParaLog(estado)).toBe(
    '{tipo: LoginState, credenciais: {usuario: ana, senha: ***}, itens: [{codeVerifier: ***}]}',
  );
});

test('long lists and deep nesting are cut short', () => {
  const laco: { dentro?: unknown } = {};
  laco.dentro = laco;
  expect(textoParaLog(laco)).toContain('…');
  expect(textoParaLog(Array.from({ length: 5000 }, (_, i) => i))).toContain('… 5000 itens');
});
