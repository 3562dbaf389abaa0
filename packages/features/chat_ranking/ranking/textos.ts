import { idiomaEmUso } from '#/core/i18n/traducoes';
import type { NomeInternacionalizado, PosicaoNoRanking, UsuarioDoRanking } from '#/models/ranking';
import { capitalizar } from '#/ui/formatadores';

const capitalizarPalavras = (texto: string): string => texto.trim().split(/\s+/).map(capitalizar).join(' ');

/** Writes a name with capitals at the beginning of each word: "ANA  MOREIRA" → "Ana Moreira". */
export const nomeCapitalizado = ({ nome }: UsuarioDoRanking): string => capitalizarPalavras(nome);

/** The name of a category in the app's language, with spaces between its words: "MaisViagens" → "Mais Viagens". */
export function nomeDaCategoria({ ptBR, enGB, esES }: NomeInternacionalizado): string {
  const nome = { 'pt-br': ptBR, 'en-gb': enGB, 'es-es': esES }[idiomaEmUso()];
  return capitalizarPalavras(nome.replace(/[A-Z]/g, ' $&'));
}

/** Writes a score: 87.5 → "87,5", 90 → "90". Without a place in the category there is no score. */
export const formatarPontuacao = (posicao: PosicaoNoRanking | undefined): string =>
  posicao
    ? posicao.valor
        .toFixed(2)
        .replace(/\.?0+$/, '')
        .replace('.', ',')
    : '–';

export const formatarPosicao = (posicao: PosicaoNoRanking | undefined): string =>
  posicao ? ordinal(posicao.posicaoRankingEmpresa) : '–';

/** Writes a place: 11 → "11º", in English "11th". */
export function ordinal(numero: number): string {
  if (idiomaEmUso() !== 'en-gb') return `${numero}º`;
  const irregular = Math.trunc(numero / 10) % 10 === 1 ? undefined : ['', 'st', 'nd', 'rd'][numero % 10];
  return `${numero}${irregular || 'th'}`;
}
