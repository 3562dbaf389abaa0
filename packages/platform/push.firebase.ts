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
/** The change of the address that is under way. The next login must wait for it, or would lose its new address. */
let troca: Promise<void> | undefined;

export const push: Push = {
  iniciar: () => naBorda(() => setAutoInitEnabled(messaging, true)),

  token: () =>
    naBorda(async () => {
      // On iOS, ask for Apple's own token first: without it there is none.
      await getAPNSToken(messaging);
      return (await getToken(messaging)) || undefined;
    }),

  ouvirToken: (ouvinte) => onTokenRefresh(messaging, ouvinte),

  trocarToken() {
    troca ??= naBorda(() => deleteToken(messaging)).finally(() => {
      troca = undefined;
    });
    return troca;
  },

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
