import { BOTH, test } from './test';

test.for(BOTH)(
  '%s: a login in the browser counts, even if the system ends the app meanwhile',
  async (system, { backend, newPhone }) => {
    const phone = newPhone(system);
    await phone.open();
    await phone.tap('Conta Tamarindo');
    const page = new URL(phone.launcher.opened[0]?.replace('#!/?', '?') ?? '');
    const idLicenciado = Number(page.searchParams.get('idLicenciado'));
    await phone.leave();
    phone.end();

    // What the page does
    const { headers } = await fetch(`${backend.endereco}/api/core.1/acesso`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({
        login: 'ana',
        usuario: 'ana',
        senha: 'Senha1',
        licenciado: idLicenciado,
        idLicenciado,
      }),
    });
    const session = { token: headers.get('securitytoken') ?? '', idUsuario: headers.get('idusuario') ?? '' };
    const query = new URLSearchParams({ ...session, idLicenciado: String(idLicenciado) });
    await phone.open({ link: `appquelvar://app/login/sso?${query}` });
    await phone.see(/AD-4021/);
  },
);

test.for(BOTH)('%s: a shortcut of the icon opens what it names, once', async (system, { newPhone }) => {
  const phone = newPhone(system);
  await phone.open();
  await phone.login('ana');
  await phone.leave();
  phone.end();
  await phone.open({ shortcut: 'Conversas' });
  await phone.see(/Conversas/);
  await phone.swipeAway();
  await phone.open({ shortcut: 'Conversas' });
  await phone.see(/Conversas/);
  for (const inRecentApps of [false, true]) {
    await phone.leave();
    phone.end();
    await phone.open({ inRecentApps });
    await phone.see(/AD-4021/);
  }
});
