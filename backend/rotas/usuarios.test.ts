/*
 * Checks what users may do with their own profile, password and photo, and how the search routes
 * filter and page. The profile tests change something through one request and read it back through
 * another, so they see what was really stored. Each test has its own backend, with the same people
 * in it: ana is user 7, bruno 8, karina isn't needed here, and lucas is 19 with an expired
 * password.
 */
import { expect, test } from 'vitest';
import { backendDeTeste, entrar } from '../testes/cliente';

const ANA = '/api/core.1/usuarios/7';

test('people can change their profile, and empty parts of it', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  const delegacao = {
    autorizadorDelegado: { id: 9, nome: 'Carla Nogueira' },
    inicioVigenciaDaAutorizacaoDelegada: '2025-03-05T00:00:00.000',
    vigenciaDaAutorizacaoDelegada: '2025-03-25T00:00:00.000',
  };
  await ana.patch(ANA, {
    id: 7,
    login: 'ana',
    ...delegacao,
    celular: { codPais: '55', codArea: '81', numero: '1' },
  });
  const mudada = (await ana.get(ANA)).json;
  // cargo wasn't sent, so it must keep its old value: a patch changes only the keys it contains.
  expect(mudada).toMatchObject({ ...delegacao, celular: { codArea: '81' }, cargo: 'Engenheira de campo' });

  // Parts are emptied in several ways: an object without keys, an object with empty texts, the id
  // -1 for the delegate, and plain empty texts. All of them must make the keys disappear.
  await ana.patch(ANA, {
    id: 7,
    login: 'ana',
    telefone: {},
    celular: { codPais: '', codArea: '', numero: '' },
    autorizadorDelegado: { id: -1, nome: '' },
    inicioVigenciaDaAutorizacaoDelegada: '',
    vigenciaDaAutorizacaoDelegada: '',
    enderecoCompletoResidencia: '',
    placeIdResidencia: '',
  });
  const chaves = Object.keys((await ana.get(ANA)).json);
  // Case is ignored, so "delegad" also finds the two dates of the delegation, whose names end in
  // Delegada.
  expect(chaves.filter((chave) => /telefone|celular|delegad|residencia/i.test(chave))).toEqual([]);
  expect(chaves).toContain('contaBancaria');
});

test('people can’t give themselves permissions', async () => {
  const bruno = await entrar(await backendDeTeste(), 'bruno');
  // Of these three only recebeConfirmacaoAutorizacao is a notice that people may switch on. The
  // other two are roles.
  const papeis = { financeiro: true, autorizador: true, recebeConfirmacaoAutorizacao: true };
  const direitos = { criaPlano: true, excluiPlano: true, perfilAcesso: { id: 75, nome: 'Controladoria' } };
  await bruno.patch('/api/core.1/usuarios/8', { id: 8, login: 'bruno', expense: papeis, ...direitos });
  const { json } = await bruno.get('/api/core.1/usuarios/8');
  expect(json).toMatchObject({ criaPlano: false, excluiPlano: false, perfilAcesso: { nome: 'Viajante' } });
  // financeiro stays false and autorizador isn't even added, while the notice is changed.
  expect(json.expense).toMatchObject({ financeiro: false, recebeConfirmacaoAutorizacao: true });
  expect(json.expense).not.toHaveProperty('autorizador');
  // This login belongs to ana, and capitals don't make it a different one.
  expect((await bruno.patch('/api/core.1/usuarios/8', { id: 8, login: 'ANA' })).status).toBe(400);
});

test('people can change their password if they know it, and only to a safe one', async () => {
  const lucas = await entrar(await backendDeTeste(), 'lucas');
  expect((await lucas.get('/api/core.1/usuarios/19')).json.senhaExpirada).toBe(true);
  // Gives the message of a refusal or else the status, so one comparison covers both outcomes.
  const mudar = async (senha: string, novaSenha: string) => {
    const corpo = { idLicenciado: 121, usuario: 'lucas', senha, novaSenha, contraSenha: novaSenha };
    const { status, json } = await lucas.post('/api/core.1/usuarios/19/AlterarSenha', corpo);
    return json?.message ?? status;
  };
  const insegura =
    'A senha definida não é segura. Utilize pelo menos 6 caracteres, combinando números, letras maiúsculas e minúsculas.';
  expect(await mudar('errada', 'Outra123')).toBe('Senha atual inválida.');
  // Each one breaks a single rule: Abc12 has only 5 characters, abcdef1 no capital, ABCDEF1 no
  // small letter, and Abcdefg no digit.
  for (const fraca of ['Abc12', 'abcdef1', 'ABCDEF1', 'Abcdefg']) {
    expect(await mudar('Senha1', fraca)).toBe(insegura);
  }
  expect(await mudar('Senha1', 'Outra123')).toBe(200);
  expect((await lucas.get('/api/core.1/usuarios/19')).json.senhaExpirada).toBe(false);
  // A login with the new password shows that it was really stored.
  expect((await entrar(lucas.servidor, 'lucas', 'Outra123')).token).not.toBe('');
});

test('a photo can be uploaded, shown and removed, only by its owner', async () => {
  const servidor = await backendDeTeste();
  const [ana, bruno] = [await entrar(servidor, 'ana'), await entrar(servidor, 'bruno')];
  const formulario = new FormData();
  // Three bytes are few enough to compare one by one after the download.
  formulario.set(
    'arquivo',
    new File([new Uint8Array([0xff, 0xd8, 0xff])], 'eu.jpeg', { type: 'image/jpeg' }),
  );
  const { json: foto } = await ana.post('/api/core.1/expense/comprovantes', formulario);
  expect(foto).toMatchObject({ nome: 'eu.jpeg', contentType: 'image/jpeg' });
  // The server's log of requests describes an uploaded file by name, type and size instead of its
  // content.
  expect(servidor.requests.at(-1)?.body).toEqual({
    arquivo: { name: 'eu.jpeg', type: 'image/jpeg', size: 3 },
  });

  // The photo has to be uploaded first, because the profile refers to a stored one by its id.
  await ana.patch(ANA, { id: 7, login: 'ana', imagemPerfil: foto });
  const { imagem } = (await ana.get(ANA)).json.imagemPerfil;
  expect(imagem).toBe(`${servidor.endereco}/api/core.1/expense/comprovantes/${foto.id}/imagem?`);
  // The address is complete, so it is fetched without the client, and the token must be added by
  // hand.
  const resposta = await fetch(imagem, { headers: { SecurityToken: ana.token ?? '' } });
  expect(resposta.headers.get('content-type')).toBe('image/jpeg');
  expect([...new Uint8Array(await resposta.arrayBuffer())]).toEqual([0xff, 0xd8, 0xff]);

  const caminho = `/api/core.1/expense/comprovantes/${foto.id}`;
  // The refused attempt comes first, and must leave the photo in place for its owner to remove.
  expect((await bruno.delete(caminho)).status).toBe(403);
  expect((await ana.delete(caminho)).status).toBe(200);
  // Removing the file must also take it out of the profile, or the profile would point to an image
  // that answers 404.
  expect((await ana.get(ANA)).json).not.toHaveProperty('imagemPerfil');
  expect((await ana.get(`${caminho}/imagem?`)).status).toBe(404);
});

// The rows cover filters together and alone, capitals (CAR finds Carla), parts of words (bras
// finds Brasil) and encoded accents. With $skip=1 and $top=2, the first match is left out and the
// next two are returned.
test.each([
  [
    '/api/core.1/usuarios?nome=&autorizador=true&usuarioEmpresa=true&idempresa=41&$top=30',
    ['Carla Nogueira', 'Fábio Rezende'],
  ],
  ['/api/core.1/usuarios?nome=CAR&autorizador=true&idempresa=41', ['Carla Nogueira']],
  ['/api/core.1/usuarios?nome=a&$top=2&$skip=1', ['Bruno Tavares Lima', 'Carla Nogueira']],
  ['/api/core.1/paises?nome=bras&select=nome,codigo', ['Brasil']],
  ['/api/core.1/instituicoesBancarias?descricao=sabi%C3%A1', ['Banco Sabiá']],
  [
    '/api/core.1/empresas?$top=100&nome=',
    ['Tamarindo Engenharia S.A.', 'Tamarindo Energia Ltda.', 'Serra Lilás Logística Ltda.'],
  ],
])('%s finds %j', async (caminho, nomes) => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  // Compares the order of the names too, not just which ones are found.
  expect((await ana.get(caminho)).json.map(({ nome }: { nome: string }) => nome)).toEqual(nomes);
});

test('an address is found by a typed text, and then read with its details', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  // The text is the start of the address in small letters, with its accent encoded.
  const { predictions } = (await ana.get('/api/core.1/googleapi?local=rua%20das%20ac%C3%A1')).json;
  const description = 'Rua das Acácias, 210 - Pinheiros, São Paulo - SP, Brasil';
  expect(predictions).toEqual([{ place_id: expect.any(String), description }]);
  // The place_id is taken from the first answer, so the search has to come before the details.
  const { json } = await ana.get(`/api/core.1/googleapi?place_id=${predictions[0].place_id}`);
  expect(json).toMatchObject({ EnderecoCompletoFormatado: description, Cidade: 'São Paulo', Estado: 'SP' });
});
