import { naBorda } from './borda';
import type { PermissaoService, PermissaoTipo } from './permissoes.tipos';

interface Regra {
  readonly name: PermissionName;
  /** Browsers ask when the thing is used, so asking means using it for a moment. */
  readonly usar: () => Promise<unknown>;
}

/** For the rest a browser wants no permission. */
const REGRAS: Partial<Record<PermissaoTipo, Regra>> = {
  camera: {
    name: 'camera',
    async usar() {
      const video = await navigator.mediaDevices.getUserMedia({ video: true });
      for (const faixa of video.getTracks()) faixa.stop();
    },
  },
  localizacao: {
    name: 'geolocation',
    usar: () =>
      new Promise((usada, semPosicao) =>
        navigator.geolocation.getCurrentPosition(usada, semPosicao, { timeout: 1 }),
      ),
  },
  notificacao: { name: 'notifications', usar: async () => Notification.requestPermission() },
};

async function resposta(permissao: PermissaoTipo): Promise<PermissionState> {
  const regra = REGRAS[permissao];
  return regra ? (await navigator.permissions.query({ name: regra.name })).state : 'granted';
}
const concedida = async (permissao: PermissaoTipo) => (await resposta(permissao)) === 'granted';

export const permissoes: PermissaoService = {
  concedida: (permissao) => naBorda(() => concedida(permissao)),

  solicitarPermissao: (permissao) =>
    naBorda(async () => {
      // Also fails where there is no camera or no position to be had: only the user's answer counts.
      await REGRAS[permissao]?.usar().catch(() => {});
      return concedida(permissao);
    }),

  // What was refused once is not asked again.
  podeSerConcedida: (permissao) => naBorda(async () => (await resposta(permissao)) !== 'denied'),

  querExplicacao: (permissao) => naBorda(async () => (await resposta(permissao)) === 'prompt'),

  async abrirAjustesDoApp() {},
};
