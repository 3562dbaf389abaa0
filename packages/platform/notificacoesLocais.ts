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
import { relatarFalha } from './relatarFalha';

// On iOS, push messages also come through here. While the app is on the screen, it shows those itself.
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
      // Cancel an earlier notification with the same id: Android would otherwise keep it waiting beside
      // one that is shown at once.
      await cancelScheduledNotificationAsync(String(id));
      await scheduleNotificationAsync({
        identifier: String(id),
        content: { title: titulo, body: corpo, sound: true, data: { payload }, ...botoes },
        trigger:
          // iOS takes only whole seconds in the future, so what is due within a second is shown at once.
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
        // If the tap can't be read, report it: the app that it has opened must still start.
        relatarFalha(erro);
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

/**
 * The latest tap, which the system also keeps from before anybody listened. Deletes it there, so
 * that it isn't reported twice.
 */
function retirarToque(): CliqueEmNotificacao | undefined {
  const resposta = getLastNotificationResponse();
  if (!resposta) return undefined;
  clearLastNotificationResponse();
  const { request } = resposta.notification;
  const payload = payloadDe(request);
  if (payload === undefined) return undefined;
  // Android leaves the notification on the screen after a tap on one of its buttons.
  dismissNotificationAsync(request.identifier).catch(() => {});
  const { actionIdentifier } = resposta;
  return { payload, actionId: actionIdentifier === DEFAULT_ACTION_IDENTIFIER ? undefined : actionIdentifier };
}

/** The system knows buttons only as named sets. Notifications with the same buttons share a set. */
async function categoriaCom(acoes: readonly AcaoDaNotificacao[]): Promise<{ categoryIdentifier?: string }> {
  if (Platform.OS !== 'android' || acoes.length === 0) return {};
  const categoryIdentifier = acoes.map(({ titulo }) => titulo.replace(/\W/g, '_')).join('_');
  const botoes = acoes.map(({ id, titulo }) => ({ identifier: id, buttonTitle: titulo }));
  await setNotificationCategoryAsync(categoryIdentifier, botoes);
  return { categoryIdentifier };
}
