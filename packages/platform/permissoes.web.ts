import { naBorda } from './borda';
import type { PermissaoService, PermissaoTipo } from './permissoes.tipos';

interface Regra {
  readonly name: PermissionName;
  /** Uses the thing for a moment: browsers ask for a permission only then. */
  readonly usar: () => Promise<unknown>;
}

const localizacao: Regra = {
  name: 'geolocation',
  usar: () =>
    new Promise((usada, semPosicao) =>
      navigator.geolocation.getCurrentPosition(usada, semPosicao, { timeout: 1 }),
    ),
};

/** Browsers want no permission for anything else. */
const REGRAS: Partial<Record<PermissaoTipo, Regra>> = {
  camera: {
    name: 'camera',
    async usar() {
      const video = await navigator.mediaDevices.getUserMedia({ video: true });
      for (const faixa of video.getTracks()) faixa.stop();
    },
  },
  localizacao,
  // They don't tell whether it is precise.
  localizacaoPrecisa: localizacao,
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
      // This also fails where there is no camera or no position. Only the user's answer counts.
      await REGRAS[permissao]?.usar().catch(() => {});
      return concedida(permissao);
    }),

  // Browsers don't ask again after a refusal.
  podeSerConcedida: (permissao) => naBorda(async () => (await resposta(permissao)) !== 'denied'),

  querExplicacao: (permissao) => naBorda(async () => (await resposta(permissao)) === 'prompt'),

  async abrirAjustesDoApp() {},
};
