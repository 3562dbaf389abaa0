import type { Armazem } from '#/core/store/Armazem';
import * as caixas from '#/core/store/caixas';
import { checkStorageVersion } from '#/core/store/checkStorageVersion';
import { esvaziarTemporarios } from '#/platform/esvaziarTemporarios';

/** The boxes that the start and nearly every agenda read, in this order. */
const PRIMEIRAS = [
  caixas.EstadoDoAppStore,
  caixas.IdiomaStore,
  caixas.PaginaStore,
  caixas.PlanoStore,
  caixas.PedidoStore,
  caixas.AutorizacaoStore,
  caixas.LogotipoDoLicenciadoStore,
];

/**
 * Opens these boxes at the same time, while the first screen is being made. Otherwise they would be opened
 * one after the other, when somebody reads them. A box that fails now is opened again when it is needed,
 * and that failure is shown.
 */
export async function abrirPrimeirasCaixas(armazem: Armazem): Promise<void> {
  // Do it now: nothing is shared or sent yet in this run, so all temporary files are old.
  const limpeza = esvaziarTemporarios();
  await checkStorageVersion(armazem);
  const sessao = await new caixas.SessaoStore(armazem).fetch().catch(() => undefined);
  if (sessao) await Promise.allSettled(PRIMEIRAS.map((store) => armazem.openBox(store)));
  await limpeza;
}
