import type { Armazem } from '#/core/store/Armazem';
import * as caixas from '#/core/store/caixas';
import { checkStorageVersion } from '#/core/store/checkStorageVersion';
import { esvaziarTemporarios } from '#/platform/esvaziarTemporarios';

/** What the start and the agenda read, in the order in which they do. */
const PRIMEIRAS = [
  caixas.EstadoDoAppStore,
  caixas.IdiomaStore,
  caixas.EventoStore,
  caixas.PaginaStore,
  caixas.PlanoStore,
  caixas.PedidoStore,
  caixas.AutorizacaoStore,
  caixas.PlanoConferenciaStore,
  caixas.CorridaDeTaxiStore,
  caixas.LogotipoDoLicenciadoStore,
];

/**
 * Opens them side by side while the first screen is being made, instead of one after the other once it asks. What
 * doesn't open now is tried again by who needs it, and they tell people.
 */
export async function abrirPrimeirasCaixas(armazem: Armazem): Promise<void> {
  await checkStorageVersion(armazem);
  const sessao = await new caixas.SessaoStore(armazem).fetch().catch(() => undefined);
  if (sessao) await Promise.allSettled(PRIMEIRAS.map((store) => armazem.openBox(store)));
  // Nobody can have shared anything yet in this run.
  await esvaziarTemporarios();
}
