import { GeneralException } from '#/base/falhas';

/** Refuses names that lead out of the folder: some come from pictures and records, so from outside. */
export function conferirNome(nome: string): void {
  if (/^\.{0,2}$|[/\\\0]/.test(nome)) throw new GeneralException(`Nome de arquivo inválido: ${nome}`);
}
