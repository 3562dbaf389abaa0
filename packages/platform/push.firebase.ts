import {
  deleteToken,
  getAPNSToken,
  getInitialNotification,
  getMessaging,
  getToken,
  onMessage,
  onNotificationOpenedApp,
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
      // On iOS, ask for Apple's own token first: without it there is none.
      await getAPNSToken(messaging);
      return (await getToken(messaging)) || undefined;
    }),

  ouvirToken: (ouvinte) => onTokenRefresh(messaging, ouvinte),

  trocarToken: () => naBorda(() => deleteToken(messaging)),

  ouvirMensagens(ouvinte) {
    const entregar = (mensagem: RemoteMessage) => ouvinte(lerMensagem(mensagem));
    const parar = [onMessage(messaging, entregar)];
    // Not on Android: there the background handler has had the message before the tap.
    if (Platform.OS !== 'android') parar.push(onNotificationOpenedApp(messaging, entregar));
    return () => {
      for (const cada of parar) cada();
    };
  },

  tratarEmSegundoPlano(tratador) {
    setBackgroundMessageHandler(messaging, (mensagem) => tratador(lerMensagem(mensagem)));
  },

  mensagemInicial: () =>
    naBorda(async () => {
      const mensagem = Platform.OS === 'android' ? null : await getInitialNotification(messaging);
      return mensagem ? lerMensagem(mensagem) : undefined;
    }),
};

const lerMensagem = ({ messageId, data = {} }: RemoteMessage): MensagemRemota => ({ messageId, data });
