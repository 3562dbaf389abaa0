/*
 * Builds the accounts, with their passwords, that the other data refer to by id. The local helper
 * pessoa fills in defaults for someone at Tamarindo Engenharia, and each entry states only what
 * differs. Companies, access profiles and the policy profile are read through dados and attached
 * as objects, from which possuiDireito later decides what a person may do. contaDe looks up an
 * account within one licensee, by id or login, while pessoaPorId takes the id alone and serves
 * data such as the travel orders.
 */
import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { comprovantes } from './comprovantes';
import { empresas, SERVICOS_DE_VIAGEM } from './empresas';
import { enderecos } from './enderecos';
import { perfisDeAcesso } from './perfisDeAcesso';
import { perfisDePolitica } from './perfisDePolitica';

export interface Pessoa extends Registro<'Usuario'> {
  /**
   * Not readonly, and neither is bloqueado, so both can change on an existing account.
   */
  senha: string;
  /** The licensee to which this account belongs. A person may have an account at several. */
  readonly idLicenciado: number;
  /** Whether the account is blocked after too many wrong passwords. */
  bloqueado?: boolean;
  /** Describes the person to developers who try out the app. */
  readonly quem: string;
  /**
   * Required here, since criarPlano takes it as the plan's company by default and acompanha
   * compares its id.
   */
  readonly empresa: Registro<'Empresa'> & Registro<'EmpresaDoUsuario'>;
}

/**
 * Shared expense roles. An account that adds a role must spread one of these first, because its
 * own expense replaces the default one as a whole.
 */
const viajante = { financeiro: false, solicitante: true, favorecido: true, solicitaAdiantamentos: true };
const autorizador = { financeiro: false, autorizador: true, recebeSolicitacaoAutorizacao: true };

/**
 * Every other key is either optional or filled in by pessoa.
 */
type Dado = Partial<Pessoa> & Pick<Pessoa, 'id' | 'login' | 'nome' | 'quem'>;

/** All people, each with their permissions. They all have the same password. */
export const pessoas = (dados: Dados): Pessoa[] => {
  const empresa = dados.ler(empresas);
  const perfil = dados.ler(perfisDeAcesso);
  const fotos = dados.ler(comprovantes);

  const pessoa = (dado: Dado): Pessoa => {
    // Ana Beatriz Moreira becomes Ana and Moreira; names in between are dropped. A single name
    // leaves sobrenome empty.
    const [primeiroNome = '', ...resto] = dado.nome.split(' ');
    // dado is spread last so that its keys win over the defaults and the shared address. A key
    // given as undefined wins too, which is how account 21 loses its enderecoCompletoResidencia.
    // Photos are looked up under 300 plus the id, so 307 for Ana.
    return {
      senha: 'Senha1',
      idLicenciado: 121,
      primeiroNome,
      sobrenome: resto.at(-1) ?? '',
      email: `${dado.login}@tamarindo.example`,
      idioma: 'pt-BR',
      usuarioAgencia: false,
      empresa: empresa.engenharia,
      travel: { classeUsuario: 5, tipoUsuario: 'Solicitante', servicos: SERVICOS_DE_VIAGEM },
      expense: { financeiro: false },
      grupos: [],
      senhaExpirada: false,
      criaPlano: false,
      excluiPlano: false,
      registraDespesa: false,
      // The app reminds people who lack a photo or an address.
      imagemPerfil: fotos.get(300 + dado.id),
      ...residencia('lugar-acacias', dados),
      ...dado,
    };
  };

  // The base for two accounts with the same id and login, at licensees 121 and 122. The first has
  // no perfilAcesso, and this company has no default profile either, so possuiDireito answers
  // false there for every right; the second gets viajanteDeDespesas.
  const karina = {
    id: 18,
    login: 'karina',
    nome: 'Karina Bastos',
    quem: 'travels, with her access profile in another licensee; reads Spanish',
    idioma: 'es-ES',
    empresa: empresa.logistica,
    expense: viajante,
    registraDespesa: true,
  };

  // The order counts for id 18, which occurs twice: pessoaPorId returns the first match, the
  // account at 121. Accounts without perfilAcesso depend on their company: 17 gets the approver
  // profile of energia, while 14, 15 and 16 have no rights, as engenharia sets no default.
  return [
    pessoa({
      id: 7,
      login: 'ana',
      nome: 'Ana Beatriz Moreira',
      quem: 'travels; most of the data is hers',
      cargo: 'Engenheira de campo',
      cpf: '31820457761',
      rg: '284517093',
      matricula: '1007',
      passaporte: '48210573',
      validadePassaporte: dados.hoje.mais({ dias: 900 }),
      dataNascimento: '1988-04-12T00:00:00.000',
      nacionalidade: { codigo: 'BR', nome: 'Brasil' },
      telefone: { codPais: '55', codArea: '11', numero: '30001007' },
      celular: { codPais: '55', codArea: '11', numero: '900001007' },
      contaBancaria: { id: 61, tipo: 'ContaCorrente', agencia: '0421', banco: 'Banco Ipê', conta: '104582' },
      perfilAcesso: perfil.viajante,
      expense: { ...viajante, recebeConfirmacaoAutorizacao: true, recebeSolicitacaoPagamento: true },
      travel: { classeUsuario: 6, tipoUsuario: 'Solicitante', servicos: SERVICOS_DE_VIAGEM },
      criaPlano: true,
      excluiPlano: true,
      registraDespesa: true,
    }),
    pessoa({
      id: 8,
      login: 'bruno',
      nome: 'Bruno Tavares Lima',
      quem: 'travels, but may not create or delete plans; reads English',
      idioma: 'en-GB',
      cargo: 'Técnico de obras',
      matricula: '1008',
      cpf: '40291583660',
      celular: { codPais: '55', codArea: '47', numero: '900001008' },
      perfilAcesso: perfil.viajante,
      expense: viajante,
      registraDespesa: true,
      perfilPolitica: dados.ler(perfisDePolitica).soRefeicaoETaxi,
    }),
    pessoa({
      id: 9,
      login: 'carla',
      nome: 'Carla Nogueira',
      quem: 'approves plans',
      perfilAcesso: perfil.autorizador,
      expense: autorizador,
    }),
    pessoa({
      id: 10,
      login: 'diego',
      nome: 'Diego Sampaio',
      quem: 'audits expenses',
      perfilAcesso: perfil.conferente,
    }),
    pessoa({
      id: 11,
      login: 'elisa',
      nome: 'Elisa Prado',
      quem: 'pays',
      perfilAcesso: perfil.pagador,
    }),
    pessoa({
      id: 12,
      login: 'fabio',
      nome: 'Fábio Rezende',
      quem: 'finance; may use everything',
      perfilAcesso: perfil.controladoria,
      expense: { ...autorizador, financeiro: true, recebeSolicitacaoPagamento: true },
      grupos: [{ id: 46, nome: 'Controladoria', controlaPlano: true, desbloqueiaPoliticas: true }],
      excluiPlano: true,
    }),
    pessoa({
      id: 13,
      login: 'gabriela',
      nome: 'Gabriela Dutra',
      quem: 'travel agency; looks after all orders',
      usuarioAgencia: true,
      perfilAcesso: perfil.agencia,
      travel: { classeUsuario: 6, tipoUsuario: 'Agencia', servicos: SERVICOS_DE_VIAGEM },
    }),
    pessoa({
      id: 14,
      login: 'hugo',
      nome: 'Hugo Ferraz',
      quem: 'travel agency; no access profile',
      usuarioAgencia: true,
      travel: { classeUsuario: 6, tipoUsuario: 'Agencia', servicos: SERVICOS_DE_VIAGEM },
    }),
    pessoa({
      id: 15,
      login: 'heitor',
      nome: 'Heitor Vasconcelos',
      quem: 'no access profile; approves travel orders',
      travel: { classeUsuario: 7, tipoUsuario: 'Autorizador', servicos: SERVICOS_DE_VIAGEM },
    }),
    pessoa({
      id: 16,
      login: 'iara',
      nome: 'Iara Campos',
      quem: 'no access profile; sees only her trips',
    }),
    pessoa({
      id: 17,
      login: 'joao',
      nome: 'João Pedro Alencar',
      quem: "approves plans, by his company's default profile",
      empresa: empresa.energia,
      expense: autorizador,
    }),
    pessoa(karina),
    pessoa({ ...karina, idLicenciado: 122, perfilAcesso: perfil.viajanteDeDespesas, criaPlano: true }),
    pessoa({
      id: 19,
      login: 'lucas',
      nome: 'Lucas Peixoto',
      quem: 'must change his password',
      senhaExpirada: true,
      perfilAcesso: perfil.viajante,
      expense: viajante,
      registraDespesa: true,
    }),
    pessoa({
      id: 20,
      login: 'marta',
      nome: 'Marta Queiroz',
      quem: 'blocked after too many wrong passwords',
      bloqueado: true,
      perfilAcesso: perfil.viajante,
    }),
    pessoa({
      id: 21,
      login: 'nina',
      nome: 'Nina Sales',
      quem: 'has just begun: her profile lacks her photo and her address',
      enderecoCompletoResidencia: undefined,
      perfilAcesso: perfil.viajante,
    }),
  ];
};

/**
 * Copies a stored address into the residence keys. An unknown idDoLugar raises no error: all the
 * keys are then undefined.
 */
function residencia(idDoLugar: string, dados: Dados): Partial<Pessoa> {
  const lugar = dados.ler(enderecos).find(({ Place_id }) => Place_id === idDoLugar);
  return {
    enderecoCompletoResidencia: lugar?.EnderecoCompletoFormatado,
    placeIdResidencia: lugar?.Place_id,
    ruaResidencia: lugar?.Rua,
    bairroResidencia: lugar?.Bairro,
    cidadeResidencia: lugar?.Cidade,
    estadoResidencia: lugar?.Estado,
    paisResidencia: lugar?.Pais,
    cepResidencia: lugar?.CEP,
    latitudeResidencia: lugar?.Latitude,
    longitudeResidencia: lugar?.Longitude,
  };
}

/** The account for a login at a licensee. Upper and lower case don't matter. */
export const contaDe = (
  todas: readonly Pessoa[],
  { idLicenciado, id, login }: { idLicenciado: number; id?: number; login?: string },
): Pessoa | undefined =>
  todas.find(
    (pessoa) =>
      pessoa.idLicenciado === idLicenciado &&
      (pessoa.id === id || pessoa.login.toLowerCase() === login?.toLowerCase()),
  );

/** Gives a function that finds a person by their id. */
export const pessoaPorId =
  (dados: Dados) =>
  (id: number): Pessoa => {
    // Searches across all licensees, so contaDe is the one to use where the licensee matters.
    const pessoa = dados.ler(pessoas).find((cada) => cada.id === id);
    // Fails at once on an unknown id, so callers needn't handle undefined. Building the travel
    // orders stops here if one of their people is removed.
    if (!pessoa) throw new Error(`ninguém tem o id ${id}`);
    return pessoa;
  };
