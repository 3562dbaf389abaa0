import { type Objeto, temValor } from '#/base/leitura';
import {
  comPadrao,
  dataHora,
  dentroDe,
  enumerado,
  inteiro,
  lista,
  logico,
  mapa,
  modelo,
  opcional,
  real,
  registro,
  texto,
} from '#/base/modelo';
import {
  Empresa,
  EmpresaDoUsuario,
  EmpresaDoUsuarioLogado,
  PapeisNoExpense,
  PerfilDeAcesso,
  PerfilDeAcessoDoUsuarioLogado,
  PerfilTravel,
} from './empresas';
import { TipoContaBancaria, tipoContaBancariaDoTexto } from './enumeracoes';
import { PerfilDePolitica } from './politicas';

/** What every kind of user record has. */
export const camposDoUsuario = {
  id: inteiro(),
  nome: texto(),
  usuarioAgencia: comPadrao(logico(), false),
};

export class Telefone extends modelo(
  'Telefone',
  {
    codPais: comPadrao(texto(), ''),
    codArea: comPadrao(texto(), ''),
    numero: comPadrao(texto(), ''),
  },
  { tipo: 92 },
) {}

export class ContaBancaria extends modelo(
  'ContaBancaria',
  {
    id: inteiro(),
    tipo: enumerado(TipoContaBancaria, { deTexto: tipoContaBancariaDoTexto }),
    agencia: texto(),
    banco: texto(),
    conta: texto(),
  },
  { tipo: 90 },
) {}

/** A bank that people can choose for their account. */
export class InstituicaoBancaria extends modelo(
  'InstituicaoBancaria',
  { id: inteiro(), nome: texto(), descricao: texto() },
  { tipo: 93 },
) {}

export class Nacionalidade extends modelo(
  'Nacionalidade',
  { codigo: texto(), nome: texto() },
  { tipo: 55 },
) {}

export class ImagemDePerfil extends modelo(
  'ImagemDePerfil',
  {
    id: inteiro(),
    nome: texto(),
    dataCriacao: texto(),
    /** The picture's address. */
    imagem: texto(),
    contentType: texto(),
  },
  { tipo: 54 },
) {}

export class ImagemDePerfilResumida extends modelo(
  'ImagemDePerfilResumida',
  { id: inteiro(), imagem: texto() },
  { tipo: 16 },
) {}

/** The approver to whom a user hands over approvals for a while. */
export class AutorizadorDelegado extends modelo(
  'AutorizadorDelegado',
  { id: inteiro(), nome: texto() },
  { tipo: 91 },
) {}

const grupo = {
  id: inteiro(),
  nome: texto(),
  controlaPlano: opcional(logico()),
  desbloqueiaPoliticas: opcional(logico()),
};

export class GrupoDoUsuario extends modelo('GrupoDoUsuario', grupo, { tipo: 102 }) {}
export class GrupoDoUsuarioExpense extends modelo('GrupoDoUsuarioExpense', grupo, { tipo: 101 }) {}

/** A postal address with its place on the map, as the address search gives it. */
export class Endereco extends modelo(
  'Endereco',
  {
    enderecoCompleto: texto({ json: 'EnderecoCompletoFormatado' }),
    placeId: texto({ json: 'Place_id' }),
    rua: opcional(texto({ json: 'Rua' })),
    bairro: opcional(texto({ json: 'Bairro' })),
    cidade: opcional(texto({ json: 'Cidade' })),
    estado: opcional(texto({ json: 'Estado' })),
    pais: opcional(texto({ json: 'Pais' })),
    latitude: opcional(real({ json: 'Latitude' })),
    longitude: opcional(real({ json: 'Longitude' })),
    cep: opcional(texto({ json: 'CEP' })),
  },
  { tipo: 94 },
) {}

/** The back-end sends the home address as keys of the user itself: "ruaResidencia", "cepResidencia". */
const chavesDaResidencia = Endereco.definicao.campos.map(({ nome }) => [nome, `${nome}Residencia`] as const);

function lerResidencia(json: Objeto): Endereco | undefined {
  const endereco = Object.fromEntries(chavesDaResidencia.map(([nome, chave]) => [nome, json[chave]]));
  const completo = temValor(endereco, 'enderecoCompleto') && temValor(endereco, 'placeId');
  return completo ? Endereco.fromMap(endereco) : undefined;
}

/** A day that is kept as the back-end writes it: for a day that nobody has given, it writes this one. */
const diaEscrito = texto({ nada: '0001-01-01T00:00:00' });

/** The person who is logged in, with everything the profile shows. */
export class Usuario extends modelo(
  'Usuario',
  {
    ...camposDoUsuario,
    login: texto(),
    primeiroNome: texto(),
    sobrenome: texto(),
    cargo: opcional(texto()),
    rg: opcional(texto()),
    cpf: comPadrao(texto(), ''),
    matricula: opcional(texto()),
    passaporte: opcional(texto()),
    validadePassaporte: opcional(dataHora()),
    email: texto(),
    dataNascimento: comPadrao(diaEscrito, ''),
    travel: registro(() => PerfilTravel),
    perfilAcesso: opcional(registro(() => PerfilDeAcesso)),
    expense: opcional(registro(() => PapeisNoExpense)),
    empresa: opcional(registro(() => EmpresaDoUsuario)),
    idioma: comPadrao(texto(), 'pt-BR'),
    imagemPerfil: opcional(registro(() => ImagemDePerfil)),
    nacionalidade: opcional(registro(() => Nacionalidade)),
    grupos: comPadrao(
      lista(() => GrupoDoUsuario),
      [],
    ),
    /** The password must be changed before anything else. */
    senhaExpirada: opcional(logico()),
    contaBancaria: opcional(registro(() => ContaBancaria)),
    autorizadorDelegado: opcional(registro(() => AutorizadorDelegado)),
    inicioVigenciaDaAutorizacaoDelegada: opcional(diaEscrito),
    vigenciaDaAutorizacaoDelegada: opcional(diaEscrito),
    telefone: opcional(registro(() => Telefone)),
    celular: opcional(registro(() => Telefone)),
    enderecoResidencia: opcional(registro(() => Endereco, { lerDe: lerResidencia, jsonSaida: false })),
    excluiPlano: opcional(logico()),
    registraDespesa: comPadrao(logico(), false),
    criaPlano: comPadrao(logico(), false),
    perfilPolitica: opcional(mapa()),
  },
  { tipo: 99, lidoEmParte: true },
) {
  override toJson(): Record<string, unknown> {
    const json = super.toJson();
    const endereco = this.enderecoResidencia?.toMap();
    for (const [nome, chave] of chavesDaResidencia) json[chave] = endereco?.[nome] ?? null;
    return json;
  }
}

/** People without an access profile, of their own or of their company, have no expenses: they only travel. */
export const semPerfilAcesso = ({ perfilAcesso, empresa }: Usuario): boolean =>
  perfilAcesso === undefined && empresa?.perfilAcessoDefault === undefined;

/** The logged-in user in short, read from `Usuario.toJson`. */
export class UsuarioLogado extends modelo('UsuarioLogado', {
  ...camposDoUsuario,
  perfilAcesso: opcional(registro(() => PerfilDeAcessoDoUsuarioLogado)),
  empresa: opcional(registro(() => EmpresaDoUsuarioLogado)),
  idioma: opcional(texto()),
  enderecoCompletoResidencia: opcional(texto()),
}) {}

const soRecebido = { jsonSaida: false } as const;
const soRecebidoOuNull = { ...soRecebido, nada: 'null' } as const;

const papelNoExpense = (papel: keyof PapeisNoExpense) =>
  comPadrao(logico({ ...soRecebido, lerDe: dentroDe('expense', papel) }), false);

/** A user as the expense module sends one: a plan's beneficiary, its requester, an approver … */
export class UsuarioExpense extends modelo(
  'UsuarioExpense',
  {
    ...camposDoUsuario,
    primeiroNome: comPadrao(texto(soRecebidoOuNull), ''),
    sobrenome: comPadrao(texto(soRecebido), ''),
    matricula: opcional(texto(soRecebidoOuNull)),
    empresa: opcional(registro(() => Empresa, soRecebido)),
    grupos: comPadrao(
      lista(() => GrupoDoUsuarioExpense, soRecebido),
      [],
    ),
    imagemPerfil: opcional(registro(() => ImagemDePerfilResumida, soRecebido)),
    isFinanceiro: papelNoExpense('financeiro'),
    registraDespesa: comPadrao(logico(soRecebido), false),
    isSolicitante: papelNoExpense('solicitante'),
    solicitaAdiantamentos: papelNoExpense('solicitaAdiantamentos'),
    excluiPlano: opcional(logico(soRecebido)),
    criaPlano: opcional(logico(soRecebido)),
    perfilPolitica: opcional(registro(() => PerfilDePolitica, soRecebido)),
  },
  { tipo: 6 },
) {}
