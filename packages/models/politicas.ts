import type { Objeto } from '#/base/leitura';
import { comPadrao, inteiro, lista, logico, modelo, opcional, real, registro, texto } from '#/base/modelo';
import { TipoDePolitica } from './enumeracoes';
import type { PoliticaDaReserva } from './servicosDoPlano';

/** An expense type of the licensee. */
export class TipoDeItemDePlano extends modelo(
  'TipoDeItemDePlano',
  {
    id: inteiro(),
    nome: texto(),
    categoria: comPadrao(texto(), ''),
    valorUnitario: opcional(real({ nada: 0 })),
    unidade: opcional(texto()),
    /** Expenses of this type have no accounting value, so they need no way of payment. */
    semValorContabil: opcional(logico()),
  },
  { tipo: 8 },
) {}

/** One policy of a profile, for one expense type. */
export class PoliticaDoPerfil extends modelo(
  'PoliticaDoPerfil',
  { id: inteiro(), tipoItemPlano: opcional(registro(() => TipoDeItemDePlano)) },
  { tipo: 113 },
) {}

/** The policies that hold for a plan type, a company or a user. */
export class PerfilDePolitica extends modelo(
  'PerfilDePolitica',
  {
    id: inteiro(),
    nome: texto(),
    bloqueiaItemSemPoliticaAssociada: opcional(logico()),
    politicas: comPadrao(
      lista(() => PoliticaDoPerfil),
      [],
    ),
    /** The expense types that the policies cover. */
    tiposDeItemDePlano: comPadrao(
      lista(() => TipoDeItemDePlano, {
        lerDe: (_, { politicas }) =>
          (politicas as readonly PoliticaDoPerfil[]).flatMap(({ tipoItemPlano }) => tipoItemPlano ?? []),
      }),
      [],
    ),
  },
  { tipo: 105 },
) {}

/** A justification for a policy exception, offered by the back-end or typed by the user. */
export class Justificativa extends modelo(
  'Justificativa',
  {
    descricao: texto(),
    excluida: opcional(logico()),
    id: opcional(inteiro()),
    idEmpresa: opcional(inteiro()),
    privado: opcional(logico()),
    tipo: opcional(inteiro()),
    justificativaLivre: opcional(texto()),
    idPlano: opcional(inteiro()),
    isDigitada: comPadrao(logico({ json: false, jsonSaida: 'isDigitada' }), false),
  },
  { tipo: 67 },
) {}

export class ResponsavelPeloDesbloqueio extends modelo(
  'ResponsavelPeloDesbloqueio',
  { id: inteiro(), nome: texto() },
  { tipo: 69 },
) {}

/** The fields that the verdicts of all policies share. */
export const politicaAplicada = {
  /** "Cumprida" or "Violada". */
  status: texto(),
  /** The policy's place in `TipoDePolitica`. */
  tipoDePoliticaId: inteiro({
    lerDe: ({ tipo }) => TipoDePolitica.indice(TipoDePolitica.enumPorNome(String(tipo))),
  }),
  /** "Justifica", "bloqueia" or "NaoControla". */
  tratamento: texto(),
  desbloqueadoPor: opcional(registro(() => ResponsavelPeloDesbloqueio)),
};

/** The back-end's word for a policy without a justification. */
export const NAO_INFORMADA = 'NaoInformada';

/** Why the policy was not kept, from the place where the back-end says so. */
export const justificativaDada = (ler: (json: Objeto) => unknown) =>
  opcional(
    texto({
      lerDe: (json) => {
        const justificativa = ler(json);
        return justificativa === NAO_INFORMADA ? undefined : justificativa;
      },
    }),
  );

/** The verdict of one policy, on a plan or on a booking. */
export type PoliticaAplicada = PoliticaDoPlano | PoliticaDaReserva;

export const politicaBloqueadaSemDesbloqueio = (politica: PoliticaAplicada): boolean =>
  politica.status.toLowerCase() === 'violada' &&
  politica.tratamento.toLowerCase() === 'bloqueia' &&
  !politica.desbloqueadoPor;

/** The short reference of an expense type. */
export class TipoItemPlanoResumo extends modelo(
  'TipoItemPlanoResumo',
  { id: inteiro(), nome: texto() },
  { tipo: 68 },
) {}

/** One plan item that violated a rule, with what was found in it. */
export class ItemDePoliticaViolada extends modelo(
  'ItemDePoliticaViolada',
  {
    id: inteiro(),
    valorViolado: opcional(texto()),
    /** The forbidden terms on its receipt. */
    termosEncontrado: opcional(
      lista(texto(), {
        lerDe: ({ termosEncontrado: termos }) => (Array.isArray(termos) ? termos.map(String) : termos),
      }),
    ),
  },
  { tipo: 103 },
) {
  override igualA(outro: unknown): boolean {
    return this === outro;
  }
}

/** The verdict of one policy rule on a plan, with the rule's parameters. */
export class PoliticaDoPlano extends modelo(
  'PoliticaDoPlano',
  {
    ...politicaAplicada,
    justificativa: justificativaDada(({ justificativa }) => justificativa),
    idViagem: opcional(inteiro({ json: false })),
    id: inteiro(),
    valor: opcional(real()),
    /** The plan that this one was compared with. */
    planoReferencia: opcional(inteiro({ nada: 0 })),
    tipoItemPlano: opcional(registro(() => TipoItemPlanoResumo)),
    valorPlano: opcional(texto()),
    regraViolada: opcional(texto()),
    periodicidade: opcional(texto()),
    moeda: opcional(texto()),
    tipoLimiteOcorrencias: opcional(texto()),
    minimoDeOcorrencias: opcional(inteiro()),
    limiteDeOcorrencias: opcional(inteiro()),
    periodoMinimoDoPlano: opcional(inteiro()),
    antecedenciaMinimaParaSolicitacao: opcional(inteiro()),
    itensPoliticaViolada: opcional(
      lista(() => ItemDePoliticaViolada, {
        lerDe: ({ itensPoliticaViolada: itens }) =>
          Array.isArray(itens) && itens.length === 0 ? undefined : itens,
      }),
    ),
  },
  { tipo: 64 },
) {
  get temTermosEncontrados(): boolean {
    return this.itensPoliticaViolada?.some(({ termosEncontrado }) => termosEncontrado?.length) ?? false;
  }
}
