import { GeneralException } from '#/base/falhas';
import type { InformacoesDoApp } from '#/platform/infoDoApp.tipos';

/** Matches a version with an optional build: "1.2.3+40". Further numbers after the third are ignored. */
const VERSAO = /^(\d+)\.(\d+)\.(\d+)(?:\.[\d.]+)?(?:\+(\d+))?$/;

function lerVersao(texto: string): readonly number[] {
  const partes = VERSAO.exec(texto);
  if (!partes) throw new GeneralException(`Versão desconhecida: ${texto}`);
  return partes.slice(1).map((parte = '0') => Number(parte));
}

/** Whether the installed version is at least as new as the latest. The build only counts if the versions are equal. */
export function versaoInstaladaEstaAtualizada(
  { versao, numeroDaBuild }: Pick<InformacoesDoApp, 'versao' | 'numeroDaBuild'>,
  ultima: string,
): boolean {
  const nova = lerVersao(ultima);
  // Some browser builds have no number. For those, only the version counts.
  const instalada = lerVersao(`${versao}+${numeroDaBuild || nova.at(-1)}`);
  const diferenca = instalada.map((parte, i) => parte - (nova[i] ?? 0)).find((cada) => cada !== 0);
  return diferenca === undefined || diferenca > 0;
}
