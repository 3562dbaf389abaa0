import { type Conteudo, PARTE, type Trecho } from './Conteudo';
import { procurarQuadro, semCopias, soZeros } from './procurarQuadro';
import { estaInteiro, type Quadro, quadroEm } from './quadros';
import { CURTO, ehTestemunha, testemunhaDoComeco } from './testemunhas';

interface QuadrosLidos {
  readonly quadros: readonly Quadro[];
  /** The parts of the file that belong to no frame. */
  readonly danos: readonly Trecho[];
  /** Whether no frame is valid, although the first has its full length. Probably all were written with another key. */
  readonly alheios: boolean;
}

/**
 * Goes from frame to frame, and finds all that are whole, wherever the file is damaged. Of long ones only the beginning
 * is checked, unless `tudo`; the rest is checked when somebody uses it.
 */
export function lerQuadros(conteudo: Conteudo, semente = 0, tudo = false): QuadrosLidos {
  const quadros: Quadro[] = [];
  const danos: Trecho[] = [];
  let inicio = 0;
  while (inicio < conteudo.tamanho) {
    const quadro = quadroEm(conteudo, inicio);
    if (
      quadro &&
      ((comecaBem(quadro, conteudo, semente, quadros) && !tudo) || estaInteiro(quadro, semente))
    ) {
      // The witness of a damaged frame is no record.
      if (!ehTestemunha(quadro.chave)) quadros.push(quadro);
      inicio = quadro.fim;
    } else {
      // The frame before may have had a wrong length, and so led to a wrong place.
      const anterior = quadros.at(-1);
      if (!tudo && anterior && !estaInteiro(anterior, semente)) return lerQuadros(conteudo, semente, true);
      const fim = procurarQuadro(conteudo, inicio + 1, semente);
      // Zeros aren't a damage: they are left where a file couldn't be cut on a full disk.
      if (!soZeros(conteudo, inicio, fim)) danos.push([inicio, fim]);
      inicio = fim;
    }
  }
  const primeiro = quadros.length ? undefined : quadroEm(conteudo, 0);
  const alheios = primeiro !== undefined && !soZeros(conteudo, 4, primeiro.fim);
  return { quadros: semCopias(quadros, danos), danos, alheios };
}

/** Whether a long frame surely has the right length and key. Its witness tells that, and then belongs to it. */
function comecaBem(
  quadro: Quadro,
  conteudo: Conteudo,
  semente: number,
  anteriores: readonly Quadro[],
): boolean {
  const { inicio, fim } = quadro;
  if (fim - inicio <= CURTO) return false;
  const aqui = conteudo.irPara(inicio, CURTO);
  const comeco = testemunhaDoComeco(conteudo.bytes, aqui);
  const seguinte = quadroEm(conteudo, fim);
  if (!seguinte || !ehTestemunha(seguinte.chave)) {
    // Earlier versions wrote no witnesses, and checking all their photos would take minutes. But their frames come first
    // in a file: further on, a missing witness means that this frame's end is a wrong one.
    return fim - inicio > PARTE && !anteriores.some(({ testemunha }) => testemunha);
  }
  if (!seguinte.chave.startsWith(comeco) || !estaInteiro(seguinte, semente)) return false;
  quadro.testemunha = seguinte.chave;
  quadro.fim = seguinte.fim;
  return true;
}
