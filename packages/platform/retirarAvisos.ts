import { dismissAllNotificationsAsync } from 'expo-notifications';
import { naBorda } from './borda';

/** Takes away all notifications that the phone shows for the app, also those of push messages. */
export const retirarAvisos = (): Promise<void> => naBorda(() => dismissAllNotificationsAsync());
