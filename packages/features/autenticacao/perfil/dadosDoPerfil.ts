import { DataHora } from '#/base/DataHora';
import { preenchido, type TipoDeTexto } from '#/core/formularios/Formulario';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import { PapeisNoExpense } from '#/models/empresas';
import { ContaBancaria, Telefone, type Usuario } from '#/models/usuarios';
import { emailValido } from './emailValido';

/**
 * Parts of the user's record whose own parts are separate fields in the form, with the values that they have
 * before anybody fills them in.
 */
const REPARTIDOS = {
  telefone: new Telefone({}),
  celular: new Telefone({}),
  contaBancaria: new ContaBancaria({ id: 0, tipo: 'ContaCorrente', agencia: '', banco: '', conta: '' }),
  expense: new PapeisNoExpense({ financeiro: false }),
};
type Repartidos = typeof REPARTIDOS;

type CamposDe<R> = { [C in keyof R]: R[C] extends () => unknown ? never : C }[keyof R] & string;

/** The path of a value in the user's record: "cargo", or "telefone.numero". */
type Lugar =
  CamposDe<Usuario> | { [R in keyof Repartidos]: `${R}.${CamposDe<Repartidos[R]>}` }[keyof Repartidos];

type ValorEm<L> = L extends `${infer R extends keyof Repartidos}.${infer P}`
  ? Repartidos[R][P & keyof Repartidos[R]] | undefined
  : Usuario[L & keyof Usuario];

export type SecaoDoPerfil =
  'dados_pessoais' | 'dados_de_acesso' | 'dados_bancarios' | 'perfil_de_autorizacao' | 'notificacoes';

interface Linha {
  /** The section of the form; none for fields that are shown as a part of another one. */
  readonly secao?: SecaoDoPerfil;
  readonly rotulo: ChaveDeTraducao;
  readonly parteDe?: ChaveDeTraducao;
  readonly obrigatorio?: true;
  readonly tipo?: TipoDeTexto;
  readonly mascara?: (anterior: string, novo: string) => string;
  readonly regra?: (valor: never, valores: never) => ChaveDeTraducao | undefined;
  readonly repartir?: (texto: string) => object | undefined;
  /** Whether people can change it even if their company has locked the other data. */
  readonly semBloqueio?: true;
  /** Tells whether to show the field. When not given, it is always shown. */
  readonly quando?: (valores: never) => boolean;
  /** The share of a row that the field takes, from 0 to 1. When not given, it has a row of its own. */
  readonly largura?: number;
  /** The least width in points. If its share of the row would be less, the field gets a row of its own. */
  readonly menorLargura?: number;
}

/** Removes characters that names don't have: D'Ávila, Ana-Maria. */
const soLetras = (_: string, novo: string) => novo.replace(/[^\p{L}\s'’-]/gu, '');
const soDigitos = (_: string, novo: string) => novo.replace(/\D/g, '');
const semEspacos = (_: string, novo: string) => novo.trim();

/** "+55 (11) 91234-5678", or the same without its country. */
const TELEFONE_INTEIRO = /^\D*(?:(55|\d{1,3}(?=\D))\D*)?0?(\d{2})\D*(\d{4,5})\D*(\d{4})\D*$/;
/**
 * Ten or eleven digits that are no number with its area: mobile numbers begin with 9, and others with 2 to 5. People
 * have typed one too many.
 */
const COM_SOBRA = {
  telefone: /^(?!0?\d{2}(9\d{8}|[2-5]\d{7})$)\d{10,11}$/,
  celular: /^(?!\d{2}9\d{8}$)\d{10,11}$/,
};
const repartirEm = (telefone: 'telefone' | 'celular') => (texto: string) => {
  if (COM_SOBRA[telefone].test(texto)) return undefined;
  const [, codPais, codArea, ...numero] = TELEFONE_INTEIRO.exec(texto) ?? [];
  if (!codArea) return undefined;
  return {
    ...(codPais && { [`${telefone}.codPais`]: codPais }),
    [`${telefone}.codArea`]: codArea,
    [`${telefone}.numero`]: numero.join(''),
  };
};

const informado = (valor: unknown) => preenchido(valor) && 'campo_obrigatorio';
const se = (valido: boolean, falha: ChaveDeTraducao) => (valido ? undefined : falha);

/** The parts of a bank account are required as soon as one of them is filled in. */
const contaInteira = (valor: unknown, valores: Readonly<Record<`contaBancaria.${string}`, unknown>>) =>
  CONTA.some((parte) => valores[parte]) ? informado(valor) : undefined;
const CONTA = [
  'contaBancaria.tipo',
  'contaBancaria.banco',
  'contaBancaria.agencia',
  'contaBancaria.conta',
] as const;
/** What makes up one account: parts of two accounts must never be mixed. */
export const PARTES_DA_CONTA = ['contaBancaria.id', ...CONTA] as const;

const pessoal = { secao: 'dados_pessoais' } as const;
const exigido = { ...pessoal, obrigatorio: true } as const;
const codigoDoPais = { ...pessoal, rotulo: 'codigo_do_pais', largura: 0.24 } as const;
const codigoDeArea = { ...pessoal, rotulo: 'codigo_de_area', largura: 0.24 } as const;
const telefone = { tipo: 'telefone', mascara: soDigitos } as const;
const numeroDoTelefone = { ...pessoal, ...telefone, largura: 0.4, menorLargura: 130 } as const;
const numero = { tipo: 'numero', mascara: soDigitos } as const;
const conta = { secao: 'dados_bancarios', regra: contaInteira } as const;
const autorizacao = { secao: 'perfil_de_autorizacao' } as const;
const vigencia = {
  ...autorizacao,
  quando: ({ autorizadorDelegado }: Pick<Usuario, 'autorizadorDelegado'>) =>
    Boolean(autorizadorDelegado?.nome),
} as const;
/** Nobody else approves if the period ends before it begins. */
const depoisDoInicio = (fim = '', valores: Pick<Usuario, 'inicioVigenciaDaAutorizacaoDelegada'>) => {
  const [primeiro, ultimo] = [valores.inicioVigenciaDaAutorizacaoDelegada ?? '', fim].map(DataHora.ler);
  const emOrdem = !primeiro || !ultimo || primeiro.inicioDoDia.comparar(ultimo) <= 0;
  return se(emOrdem, 'fim_antes_do_inicio');
};
const aviso = { secao: 'notificacoes' } as const;

/**
 * The fields of the profile, in the order of the screen. A field's name is its path in the user's record. From this
 * follow its type, its value, and what is sent when it changes.
 */
export const CAMPOS = {
  primeiroNome: { ...exigido, rotulo: 'primeiro_nome', tipo: 'nome', mascara: soLetras, regra: informado },
  sobrenome: { ...exigido, rotulo: 'sobrenome', tipo: 'nome', mascara: soLetras, regra: informado },
  nome: {
    ...exigido,
    rotulo: 'nome_completo',
    tipo: 'nome',
    mascara: soLetras,
    regra: (nome: string) => se(/\S\s+\S/.test(nome), 'campo_obrigatorio'),
  },
  cpf: {
    ...exigido,
    ...numero,
    rotulo: 'cpf',
    regra: (cpf: string) => se(cpf.length === 11, 'campo_invalido'),
  },
  rg: { ...pessoal, rotulo: 'rg' },
  matricula: { ...pessoal, ...numero, rotulo: 'matricula' },
  cargo: { ...pessoal, rotulo: 'cargo' },
  email: {
    ...exigido,
    rotulo: 'email',
    tipo: 'email',
    mascara: semEspacos,
    regra: (email: string) => se(emailValido(email), 'campo_invalido'),
  },
  passaporte: { ...pessoal, rotulo: 'passaporte' },
  validadePassaporte: { ...pessoal, rotulo: 'validade' },
  dataNascimento: {
    ...exigido,
    rotulo: 'data_nascimento',
    regra: (dia: string) => se(DataHora.ler(dia) !== undefined, 'campo_obrigatorio'),
  },
  nacionalidade: { ...exigido, rotulo: 'nacionalidade', regra: informado },
  'telefone.codPais': { ...codigoDoPais, ...telefone, parteDe: 'telefone' },
  'telefone.codArea': { ...codigoDeArea, ...telefone, parteDe: 'telefone' },
  'telefone.numero': { ...numeroDoTelefone, rotulo: 'telefone', repartir: repartirEm('telefone') },
  'celular.codPais': { ...codigoDoPais, ...telefone, parteDe: 'celular' },
  'celular.codArea': { ...codigoDeArea, ...telefone, parteDe: 'celular' },
  'celular.numero': { ...numeroDoTelefone, rotulo: 'celular', repartir: repartirEm('celular') },
  enderecoResidencia: { ...pessoal, rotulo: 'endereco_residencia', semBloqueio: true },

  // Nobody can log in without a login name.
  login: {
    secao: 'dados_de_acesso',
    rotulo: 'login',
    obrigatorio: true,
    tipo: 'usuario',
    mascara: semEspacos,
    regra: informado,
  },

  'contaBancaria.tipo': { ...conta, rotulo: 'tipo' },
  'contaBancaria.id': { rotulo: 'banco' },
  'contaBancaria.banco': { ...conta, rotulo: 'banco' },
  'contaBancaria.agencia': { ...conta, rotulo: 'agencia', tipo: 'numero' },
  'contaBancaria.conta': { ...conta, rotulo: 'numero_da_conta', tipo: 'numero' },

  autorizadorDelegado: { ...autorizacao, rotulo: 'autorizador_delegado' },
  inicioVigenciaDaAutorizacaoDelegada: { ...vigencia, rotulo: 'inicio_vigencia' },
  vigenciaDaAutorizacaoDelegada: { ...vigencia, rotulo: 'fim_vigencia', regra: depoisDoInicio },

  'expense.recebeSolicitacaoAutorizacao': { ...aviso, rotulo: 'solicitacao_de_autorizacao' },
  'expense.recebeSolicitacaoPagamento': { ...aviso, rotulo: 'solicitacao_de_pagamento' },
  'expense.recebeConfirmacaoAutorizacao': { ...aviso, rotulo: 'confirmacao_de_autorizacao' },
} as const satisfies { readonly [L in Lugar]?: Linha };

export type DadosDoPerfil = { readonly [L in keyof typeof CAMPOS]: ValorEm<L> };
export type NomeDoCampo = keyof DadosDoPerfil;

const NOMES = Object.keys(CAMPOS) as NomeDoCampo[];

/** What the screen needs to know of a field, in addition to what `Formulario` knows. */
type Desenho = Pick<Linha, 'rotulo' | 'secao' | 'largura' | 'menorLargura' | 'semBloqueio'> & {
  readonly quando?: (valores: DadosDoPerfil) => boolean;
};
export const desenhoDoCampo = (nome: NomeDoCampo): Desenho => CAMPOS[nome];

export const camposDaSecao = (secao: SecaoDoPerfil): readonly NomeDoCampo[] =>
  NOMES.filter((nome) => desenhoDoCampo(nome).secao === secao);

type Objeto = Readonly<Record<string, unknown>>;
const lugarDe = (nome: string) => nome.split('.') as [campo: keyof Repartidos, parte?: string];

/** Takes the values of the form out of the user's record. */
export const dadosDoPerfil = (usuario: Usuario): DadosDoPerfil =>
  Object.fromEntries(
    NOMES.map((nome) => {
      const [campo, parte] = lugarDe(nome);
      const valor = usuario[campo];
      return [nome, parte ? (valor as unknown as Objeto | undefined)?.[parte] : valor];
    }),
  ) as DadosDoPerfil;

/** Puts the form's changes into the user's record. Pasted texts often have blanks around them. */
export function comMudancas(usuario: Usuario, mudancas: Partial<DadosDoPerfil>): Usuario {
  const novos: Partial<Record<keyof Repartidos, unknown>> = {};
  for (const [nome, digitado] of Object.entries(mudancas)) {
    const valor = typeof digitado === 'string' ? digitado.trim() : digitado;
    const [campo, parte] = lugarDe(nome);
    const registro = (novos[campo] ?? usuario[campo] ?? REPARTIDOS[campo]) as Telefone;
    novos[campo] = parte ? registro.copyWith({ [parte]: valor }) : valor;
  }
  return usuario.copyWith(novos as Partial<Usuario>);
}
