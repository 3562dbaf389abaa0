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
      // On iOS there is no token before Apple has given its own.
      await getAPNSToken(messaging);
      return (await getToken(messaging)) || undefined;
    }),

  ouvirToken: (ouvinte) => onTokenRefresh(messaging, ouvinte),

  trocarToken: () => naBorda(() => deleteToken(messaging)),

  ouvirMensagens(ouvinte) {
    const entregar = (mensagem: RemoteMessage) => ouvinte(lerMensagem(mensagem));
    const parar = [onMessage(messaging, entregar)];
    // Android has handed it to the background handler before it was tapped.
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
