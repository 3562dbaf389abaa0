import {
  getAPNSToken,
  getInitialNotification,
  getMessaging,
  getToken,
  onMessage,
  onTokenRefresh,
  type RemoteMessage,
  setAutoInitEnabled,
  setBackgroundMessageHandler,
} from '@react-native-firebase/messaging';
import { Platform } from 'react-native';
import { naBorda } from './borda';
import type { MensagemRemota, Push } from './push.tipos';

const messaging = getMessaging();

export const push: Push = {
  iniciar: () => naBorda(() => setAutoInitEnabled(messaging, true)),

  token: () =>
    naBorda(async () => {
      // On iOS there is no token before Apple has given its own.
      await getAPNSToken(messaging);
      return (await getToken(messaging)) || undefined;
    }),

  ouvirToken: (ouvinte) => onTokenRefresh(messaging, ouvinte),

  ouvirMensagens: (ouvinte) => onMessage(messaging, (mensagem) => ouvinte(lerMensagem(mensagem))),

  tratarEmSegundoPlano(tratador) {
    setBackgroundMessageHandler(messaging, (mensagem) => tratador(lerMensagem(mensagem)));
  },

  mensagemInicial: () =>
    naBorda(async () => {
      // Android has handed it to the background handler before it was tapped.
      const mensagem = Platform.OS === 'android' ? null : await getInitialNotification(messaging);
      return mensagem ? lerMensagem(mensagem) : undefined;
    }),
};

const lerMensagem = ({ messageId, data = {}, notification }: RemoteMessage): MensagemRemota => ({
  messageId,
  data,
  notification: notification && { title: notification.title, body: notification.body },
});
