import { GeneralException } from '#/base/falhas';
import type { InformacoesDoApp } from '#/platform/infoDoApp.tipos';

/** Major, minor and patch, then perhaps a build: "1.2.3+40". What else there may be says nothing. */
const VERSAO = /^(\d+)\.(\d+)\.(\d+)(?:\.[\d.]+)?(?:\+(\d+))?$/;

function lerVersao(texto: string): readonly number[] {
  const partes = VERSAO.exec(texto);
  if (!partes) throw new GeneralException(`Versão desconhecida: ${texto}`);
  return partes.slice(1).map((parte = '0') => Number(parte));
}

/** Whether the installed app is at least as new as the latest. Builds only tell equal versions apart. */
export function versaoInstaladaEstaAtualizada(
  { versao, numeroDaBuild }: Pick<InformacoesDoApp, 'versao' | 'numeroDaBuild'>,
  ultima: string,
): boolean {
  const nova = lerVersao(ultima);
  // Some browser builds have no number: only a new version is news to them.
  const instalada = lerVersao(`${versao}+${numeroDaBuild || nova.at(-1)}`);
  const diferenca = instalada.map((parte, i) => parte - (nova[i] ?? 0)).find((cada) => cada !== 0);
  return diferenca === undefined || diferenca > 0;
}
