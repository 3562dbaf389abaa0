/*
 * Models the ranking of users by category, together with the translated names of those categories.
 * `RankingItem` and `CategoriasDoRanking` both get their category map from `porCategoria`, which
 * lifts the conversions of one record to an object full of them. In the first the map lies under
 * its own key; in the second the whole reply is the map.
 */
import { numeroDoTexto } from '#/base/leitura';
import {
  type Campo,
  type Classe,
  dataHora,
  inteiro,
  mapa,
  modelo,
  type OpcoesDoCampo,
  opcional,
  real,
  registro,
  texto,
} from '#/base/modelo';

export class UsuarioDoRanking extends modelo(
  'UsuarioDoRanking',
  {
    id: inteiro(),
    nome: texto(),
    idLicenciado: inteiro({ json: 'licenciado' }),
    idEmpresa: inteiro({ json: 'empresa' }),
    idGrupoEmpresa: inteiro({ json: 'grupoEmpresa' }),
    idImagemPerfil: opcional(inteiro()),
  },
  { tipo: 80 },
) {}

/** A score in one category, and the places in the ranking that it leads to. */
export class PosicaoNoRanking extends modelo(
  'PosicaoNoRanking',
  {
    valor: real({ lerDe: ({ valor }) => numeroDoTexto(valor) }),
    posicaoRankingLicenciado: inteiro(),
    posicaoRankingEmpresa: inteiro(),
    posicaoRankingComunidadeQuelvar: inteiro(),
  },
  { tipo: 79 },
) {}

/** A JSON object that holds a record under each category's key. */
function porCategoria<T>(classe: () => Classe<T>, opcoes?: OpcoesDoCampo) {
  // The options reach only the map, so a `lerDe` picks the object to read and not the records
  // inside it.
  const objeto = mapa(opcoes);
  const { deJson, paraJson, deMapa } = registro(classe);
  // Reads the value as an object, then converts entry by entry and keeps the keys: `{ economia: {
  // valor: 7, … } }` becomes `{ economia: PosicaoNoRanking }`. An empty object stays empty.
  const cada = (converter: (valor: T) => unknown) => (valor: unknown) =>
    Object.fromEntries(
      Object.entries(objeto.deJson(valor)).map(([chave, item]) => [chave, converter(item as T)]),
    );
  const conversao = { deJson: cada(deJson), paraJson: cada(paraJson), deMapa: cada(deMapa) };
  // `conversao` must be spread last: otherwise the plain map's own conversions would win and the
  // entries would not become records.
  return { ...objeto, ...conversao } as Campo<unknown> as Campo<Readonly<Record<string, T>>>;
}

/** What a user has reached in each category. */
export class RankingItem extends modelo(
  'RankingItem',
  {
    id: inteiro(),
    usuario: registro(() => UsuarioDoRanking),
    categorias: porCategoria(() => PosicaoNoRanking),
    dataUltimaSincronizacao: opcional(dataHora({ json: false })),
  },
  { tipo: 78 },
) {}

/**
 * None of the three texts is optional or has a default, so a name needs all the languages.
 */
export class NomeInternacionalizado extends modelo(
  'NomeInternacionalizado',
  { ptBR: texto(), enGB: texto(), esES: texto() },
  { tipo: 84 },
) {}

/** The names of the categories. */
export class CategoriasDoRanking extends modelo(
  'CategoriasDoRanking',
  { categorias: porCategoria(() => NomeInternacionalizado, { lerDe: (json) => json }) },
  { tipo: 83 },
) {}
