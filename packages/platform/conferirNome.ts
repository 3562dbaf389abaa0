import { GeneralException } from '#/base/falhas';

/** Names come from pictures and records too: none of them may lead out of its folder. */
export function conferirNome(nome: string): void {
  if (/^\.{0,2}$|[/\\\0]/.test(nome)) throw new GeneralException(`Nome de arquivo inválido: ${nome}`);
}
