import { TurboModuleRegistry } from 'react-native';

/**
 * Messages, crash reports and metrics belong to a Firebase project, whose settings come with the build. A
 * build without them has no project, or leaves the library out: then all three are off, and the rest of
 * the app works as ever. The library fails on import where its native half is missing, so what uses it
 * lies in files of its own that are loaded only when this is true.
 */
export const firebaseDisponivel: boolean =
  TurboModuleRegistry.get('NativeRNFBTurboApp') !== null &&
  (require('@react-native-firebase/app') as typeof import('@react-native-firebase/app')).getApps().length > 0;
