/*
 * Sets permissions in a real browser over the DevTools protocol, and checks that the three
 * questions about each one follow the setting.
 */
import { afterEach, expect, test } from 'vitest';
import { cdp } from 'vitest/browser';
import { permissoes } from './permissoes';
import type { PermissaoTipo } from './permissoes.tipos';

const navegador = cdp() as unknown as { send<T>(comando: string, dados?: object): Promise<T> };
/**
 * Without this id, the Browser commands would change the default context, which need not be the
 * one that the test page runs in.
 */
const contexto = async () => {
  const { targetInfo } = await navegador.send<{ targetInfo: { browserContextId: string } }>(
    'Target.getTargetInfo',
  );
  return { browserContextId: targetInfo.browserContextId };
};
afterEach(async () => {
  await navegador.send('Browser.resetPermissions', await contexto());
});

test.each<[PermissaoTipo, string]>([
  ['camera', 'camera'],
  ['localizacao', 'geolocation'],
  ['localizacaoPrecisa', 'geolocation'],
  ['notificacao', 'notifications'],
])('%s may be used once the user allows it', async (permissao, name) => {
  // A refusal must turn the third answer to no as well; an undecided "prompt" would leave it at
  // yes.
  for (const setting of ['denied', 'granted']) {
    await navegador.send('Browser.setPermission', { ...(await contexto()), permission: { name }, setting });
    const permitida = setting === 'granted';
    expect([
      await permissoes.concedida(permissao),
      await permissoes.solicitarPermissao(permissao),
      await permissoes.podeSerConcedida(permissao),
    ]).toEqual([permitida, permitida, permitida]);
  }
});
