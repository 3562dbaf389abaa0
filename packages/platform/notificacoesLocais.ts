import {
  AndroidImportance,
  addNotificationResponseReceivedListener,
  cancelScheduledNotificationAsync,
  clearLastNotificationResponse,
  DEFAULT_ACTION_IDENTIFIER,
  dismissNotificationAsync,
  getAllScheduledNotificationsAsync,
  getLastNotificationResponse,
  type NotificationRequest,
  SchedulableTriggerInputTypes,
  scheduleNotificationAsync,
  setNotificationCategoryAsync,
  setNotificationChannelAsync,
  setNotificationHandler,
} from 'expo-notifications';
import { Platform } from 'react-native';
import { naBorda } from './borda';
import type { AcaoDaNotificacao, CliqueEmNotificacao, NotificacoesLocais } from './notificacoesLocais.tipos';
import { relatorios } from './relatorios';

// Push messages pass here too on iOS. While the app is on screen, it shows those itself.
setNotificationHandler({
  async handleNotification({ request }) {
    const doApp = payloadDe(request) !== undefined;
    return { shouldShowBanner: doApp, shouldShowList: doApp, shouldPlaySound: doApp, shouldSetBadge: doApp };
  },
});

export const notificacoesLocais: NotificacoesLocais = {
  agendarNotificacaoLocal: ({ id, titulo, corpo, canal, payload, acoes = [] }, quando) =>
    naBorda(async () => {
      await setNotificationChannelAsync(canal, {
        name: canal,
        importance: AndroidImportance.MAX,
        showBadge: true,
        enableVibrate: true,
        enableLights: false,
      });
      const botoes = await categoriaCom(acoes);
      // Android would keep the former of this id waiting beside one that is shown at once.
      await cancelScheduledNotificationAsync(String(id));
      await scheduleNotificationAsync({
        identifier: String(id),
        content: { title: titulo, body: corpo, sound: true, data: { payload }, ...botoes },
        trigger:
          // iOS counts in whole seconds and refuses what is nearer.
          quando && quando.instante > Date.now() + 1000
            ? { type: SchedulableTriggerInputTypes.DATE, date: quando.instante, channelId: canal }
            : { channelId: canal },
      });
    }),

  pendentes: () =>
    naBorda(async () =>
      (await getAllScheduledNotificationsAsync()).map(({ identifier, content }) => ({
        id: Number(identifier),
        titulo: content.title ?? '',
      })),
    ),

  cancelarNotificacao: (id) => naBorda(() => cancelScheduledNotificationAsync(String(id))),

  ouvirToques(ouvinte) {
    const entregar = () => {
      try {
        const toque = retirarToque();
        if (toque) ouvinte(toque);
      } catch (erro) {
        // What was tapped keeps nobody from the app that it has opened.
        relatorios.registrarErro(erro, { fatal: false });
      }
    };
    const inscricao = addNotificationResponseReceivedListener(entregar);
    entregar();
    return () => inscricao.remove();
  },
};

const payloadDe = ({ content }: NotificationRequest): string | undefined => {
  const payload = content.data?.['payload'];
  return typeof payload === 'string' ? payload : undefined;
};

/** The system keeps the latest tap, also from before anybody listened. Taken out, it can't be told twice. */
function retirarToque(): CliqueEmNotificacao | undefined {
  const resposta = getLastNotificationResponse();
  if (!resposta) return undefined;
  clearLastNotificationResponse();
  const { request } = resposta.notification;
  const payload = payloadDe(request);
  if (payload === undefined) return undefined;
  // Android leaves it standing when a button was tapped.
  dismissNotificationAsync(request.identifier).catch(() => {});
  const { actionIdentifier } = resposta;
  return { payload, actionId: actionIdentifier === DEFAULT_ACTION_IDENTIFIER ? undefined : actionIdentifier };
}

/** The system knows buttons as named sets. The same buttons share one, so that few are kept. */
async function categoriaCom(acoes: readonly AcaoDaNotificacao[]): Promise<{ categoryIdentifier?: string }> {
  if (Platform.OS !== 'android' || acoes.length === 0) return {};
  const categoryIdentifier = acoes.map(({ titulo }) => titulo.replace(/\W/g, '_')).join('_');
  const botoes = acoes.map(({ id, titulo }) => ({ identifier: id, buttonTitle: titulo }));
  await setNotificationCategoryAsync(categoryIdentifier, botoes);
  return { categoryIdentifier };
}
