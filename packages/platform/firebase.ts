import { TurboModuleRegistry } from 'react-native';

/**
 * Whether this build has a Firebase project, which push messages, crash reports and metrics need. Without one all three
 * are off, and the rest of the app works as ever.
 *
 * The library fails on import where its native half is missing. So the files that use it (`….firebase.ts`) are loaded
 * only if this is true.
 */
export const firebaseDisponivel: boolean =
  TurboModuleRegistry.get('NativeRNFBTurboApp') !== null &&
  (require('@react-native-firebase/app') as typeof import('@react-native-firebase/app')).getApps().length > 0;
