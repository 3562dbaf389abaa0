/*
 * Searches the people of a licensee, and lets users read and change their own profile and
 * password. The routes with an id go through proprio, which returns the stored account itself, so
 * assigning to it changes the shared data at once and nothing needs saving. A change of profile
 * makes its checks first, then merges the sent keys into the account, and last turns emptied parts
 * into missing ones.
 */
import { comprovantes } from '../dados/comprovantes';
import { contaDe, type Pessoa, pessoas } from '../dados/pessoas';
import { contem } from '../nucleo/contem';
import type { Requisicao } from '../nucleo/Requisicao';
import { naoEncontrado, Recusa, semPermissao, senhaAtualInvalida, senhaInsegura } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';
import { residencia } from '../registros/pessoas';

/** The keys that people may change in their own profile. Permissions and roles are ignored, even if they are sent. */
const MUDANCAS = {
  'login?': 't',
  'primeiroNome?': 't',
  'sobrenome?': 't',
  'nome?': 't',
  'cpf?': 't',
  'rg?': 't',
  'matricula?': 't',
  'cargo?': 't',
  'email?': 't',
  'passaporte?': 't',
  'validadePassaporte?': 'dt',
  'dataNascimento?': 't',
  'nacionalidade?': 'Nacionalidade',
  'telefone?': 'Telefone',
  'celular?': 'Telefone',
  'contaBancaria?': 'ContaBancaria',
  'autorizadorDelegado?': 'AutorizadorDelegado',
  'inicioVigenciaDaAutorizacaoDelegada?': 't',
  'vigenciaDaAutorizacaoDelegada?': 't',
  ...residencia,
} as const;
/**
 * The only keys of expense that people may change. Its roles, such as financeiro and autorizador,
 * aren't listed, so they are ignored.
 */
const AVISOS = {
  'recebeConfirmacaoAutorizacao?': 'b',
  'recebeSolicitacaoAutorizacao?': 'b',
  'recebeSolicitacaoPagamento?': 'b',
} as const;

/**
 * Letters with accents count as well: Ábcde1 has six characters, a capital, small letters and a
 * digit, and passes.
 */
const ehSegura = (senha: string) =>
  senha.length >= 6 && [/\d/, /\p{Lu}/u, /\p{Ll}/u].every((c) => c.test(senha));

export const usuarios: Recurso = ({ rotas, dados }) => {
  /**
   * The user in the path, if it is the one who asks. Profiles contain documents and bank data, so
   * nobody may see those of others.
   */
  const proprio = (r: Requisicao): Pessoa => {
    if (r.id() !== r.usuario.id) throw semPermissao();
    return r.usuario;
  };

  rotas.get('/api/core.1/usuarios', ['AutorizadorDelegado'], (r) => {
    // Only people of the same licensee are found. The flags filter only with one exact text,
    // "false" for estaSuspenso and "true" for the others; with any other value, or none, everyone
    // passes. The company id is compared as text, because the query holds text.
    const achados = dados
      .ler(pessoas)
      .filter(({ idLicenciado }) => idLicenciado === r.usuario.idLicenciado)
      .filter(({ nome }) => contem(nome, r.query('nome')))
      .filter(({ bloqueado }) => r.query('estaSuspenso') !== 'false' || !bloqueado)
      .filter(({ usuarioAgencia }) => r.query('usuarioEmpresa') !== 'true' || !usuarioAgencia)
      .filter(({ expense }) => r.query('autorizador') !== 'true' || expense?.autorizador)
      .filter(({ empresa }) => [undefined, String(empresa?.id)].includes(r.query('idempresa')));
    return r.pagina(achados);
  });

  // The permissions aren't sent here: they come with the access profile.
  rotas.get('/api/core.1/usuarios/:id', 'Usuario', (r) => {
    const { perfilAcesso, ...usuario } = proprio(r);
    // Builds a new object, so the stored account keeps its full access profile.
    return { ...usuario, perfilAcesso: perfilAcesso && { id: perfilAcesso.id, nome: perfilAcesso.nome } };
  });

  rotas.patch('/api/core.1/usuarios/:id', (r) => {
    const usuario = proprio(r);
    const mudancas = r.corpo(MUDANCAS);
    // Read apart from the plain keys, because these two can't just be assigned: expense is merged,
    // and the photo is looked up.
    const { expense, imagemPerfil } = r.corpo({ 'expense?': AVISOS, 'imagemPerfil?': { id: 'i' } });

    const { login } = mudancas;
    const outra = contaDe(dados.ler(pessoas), { login: login ?? '', idLicenciado: usuario.idLicenciado });
    // Sending one's own login again is fine: the lookup then returns the same object as usuario.
    if (outra && outra !== usuario) throw new Recusa(400, 'Este login já é de outra pessoa.');
    const foto = imagemPerfil && dados.ler(comprovantes).get(imagemPerfil.id);
    if (imagemPerfil && !foto) throw naoEncontrado();

    // Every refusal comes before this line, so a refused request leaves the profile as it was.
    Object.assign(usuario, mudancas);
    // Later parts win: the stored values replace the default for financeiro, and the sent notices
    // replace the stored ones. Stored roles survive, since the sent part can't contain them.
    if (expense) usuario.expense = { financeiro: false, ...usuario.expense, ...expense };
    // Stores the receipt that was found, not the object from the request.
    if (foto) usuario.imagemPerfil = foto;
    limparVazios(usuario);
  });

  rotas.post('/api/core.1/usuarios/:id/AlterarSenha', (r) => {
    const usuario = proprio(r);
    const { senha, novaSenha, contraSenha } = r.corpo({ senha: 't', novaSenha: 't', contraSenha: 't' });
    // The order decides the message: a wrong current password is reported before a weak new one,
    // and a weak one before a confirmation that differs.
    if (senha !== usuario.senha) throw senhaAtualInvalida();
    if (!ehSegura(novaSenha)) throw senhaInsegura();
    if (novaSenha !== contraSenha) throw new Recusa(400, 'A confirmação não confere com a nova senha.');
    usuario.senha = novaSenha;
    usuario.senhaExpirada = false;
  });
};

/**
 * Removes empty objects. The app empties a part by sending an object without keys, and such
 * parts are left out of answers.
 */
function limparVazios(usuario: Pessoa): void {
  // An object without keys and one with only empty texts both count as empty, and so does a
  // missing one. A single filled value keeps the whole part.
  for (const chave of ['telefone', 'celular'] as const) {
    if (!Object.values(usuario[chave] ?? {}).some(Boolean)) usuario[chave] = undefined;
  }
  // The id -1 means that no one is chosen. The dates go as well, since they mean nothing without a
  // delegate.
  if (usuario.autorizadorDelegado?.id === -1) {
    usuario.autorizadorDelegado = undefined;
    usuario.inicioVigenciaDaAutorizacaoDelegada = undefined;
    usuario.vigenciaDaAutorizacaoDelegada = undefined;
  }
  // The full address decides for the whole group: without it, all the other keys of the residence
  // are cleared too.
  if (!usuario.enderecoCompletoResidencia) {
    for (const chave of Object.keys(residencia)) {
      // The keys come from the description of the body, where each ends in a question mark that is
      // cut off here. The cast to a single key lets undefined be assigned under a computed name.
      usuario[chave.slice(0, -1) as 'ruaResidencia'] = undefined;
    }
  }
}
