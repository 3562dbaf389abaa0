import {
  comPadrao,
  comPadraoNoStore,
  dentroDe,
  inteiro,
  lista,
  logico,
  mapa,
  modelo,
  opcional,
  registro,
  texto,
} from '#/base/modelo';
import { PerfilDePolitica } from './politicas';

const permissao = {
  id: inteiro(),
  /** The feature that it is about, such as "autorizacao" or "go". */
  recurso: texto(),
  /** "Escrita" grants the feature. */
  tipo: texto(),
};

export class Permissao extends modelo('Permissao', permissao, { tipo: 23 }) {}
export class PermissaoDoUsuarioLogado extends modelo('PermissaoDoUsuarioLogado', permissao, { tipo: 97 }) {}

/** A named set of permissions. */
export class PerfilDeAcesso extends modelo(
  'PerfilDeAcesso',
  {
    id: inteiro(),
    nome: texto(),
    permissoes: comPadrao(
      lista(() => Permissao),
      [],
    ),
  },
  { tipo: 22 },
) {}

export class PerfilDeAcessoDoUsuarioLogado extends modelo(
  'PerfilDeAcessoDoUsuarioLogado',
  {
    id: inteiro(),
    nome: texto(),
    permissoes: comPadrao(
      lista(() => PermissaoDoUsuarioLogado),
      [],
    ),
  },
  { tipo: 96 },
) {}

/** A profile may name a resource twice; its first permission decides. */
export const possuiPermissaoEscrita = (
  perfil: PerfilDeAcesso | PerfilDeAcessoDoUsuarioLogado,
  recurso: string,
): boolean => perfil.permissoes.find((permissao) => permissao.recurso === recurso)?.tipo === 'Escrita';

/** What the user may do in the expense module. */
export class PapeisNoExpense extends modelo(
  'PapeisNoExpense',
  {
    financeiro: logico(),
    recebeConfirmacaoAutorizacao: opcional(logico()),
    recebeSolicitacaoAutorizacao: opcional(logico()),
    recebeSolicitacaoPagamento: opcional(logico()),
    solicitaAdiantamentos: comPadrao(logico(), false),
    solicitante: comPadrao(logico(), false),
    favorecido: comPadrao(logico(), false),
    autorizador: comPadrao(logico(), false),
  },
  { tipo: 25 },
) {}

/** What the user may do in the travel module. */
export class PerfilTravel extends modelo(
  'PerfilTravel',
  { classeUsuario: inteiro(), tipoUsuario: texto(), servicos: lista(texto()) },
  { tipo: 21 },
) {}

export class GrupoEmpresarial extends modelo(
  'GrupoEmpresarial',
  { id: opcional(inteiro()), nome: opcional(texto()), idLicenciadoExpense: opcional(inteiro()) },
  { tipo: 76 },
) {}

/** The company of the user who is logged in. */
export class EmpresaDoUsuario extends modelo(
  'EmpresaDoUsuario',
  {
    id: inteiro(),
    nome: comPadraoNoStore(texto(), ''),
    razaoSocial: opcional(texto()),
    parametros: opcional(mapa()),
    /** A company without one of its own uses its group's. */
    idLicenciadoExpense: opcional(
      inteiro({
        jsonSaida: false,
        nada: 0,
        lerDe: (json) => json['idLicenciadoExpense'] || dentroDe('grupo', 'idLicenciadoExpense')(json),
      }),
    ),
    perfilAcessoDefault: opcional(registro(() => PerfilDeAcesso)),
    grupo: opcional(registro(() => GrupoEmpresarial)),
    perfilPolitica: opcional(mapa()),
  },
  { tipo: 31, lidoEmParte: true },
) {}

/** The company as the logged-in user's summary and travel orders name it. */
export class EmpresaDoUsuarioLogado extends modelo(
  'EmpresaDoUsuarioLogado',
  {
    id: inteiro(),
    nome: comPadraoNoStore(texto(), ''),
    perfilAcessoDefault: opcional(registro(() => PerfilDeAcessoDoUsuarioLogado)),
  },
  { tipo: 95 },
) {}

export class GrupoDaEmpresa extends modelo('GrupoDaEmpresa', { id: opcional(inteiro()) }, { tipo: 98 }) {}

/** The company as plans, their users and their extra fields name it. */
export class Empresa extends modelo(
  'Empresa',
  {
    id: inteiro(),
    nome: comPadraoNoStore(texto(), ''),
    razaoSocial: opcional(texto()),
    grupo: opcional(registro(() => GrupoDaEmpresa)),
    perfilPolitica: opcional(registro(() => PerfilDePolitica)),
    parametros: comPadrao(mapa(), {}),
  },
  { tipo: 30 },
) {}
