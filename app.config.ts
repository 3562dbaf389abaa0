import type { ExpoConfig } from 'expo/config';
import { withFirebase } from './react-native.config';

const assets = './packages/app/assets';
const teal = '#4F8898';
/** The icons of the shortcuts, by the names that `AtalhosDoApp.tsx` uses. */
const shortcuts = Object.fromEntries(
  ['camera', 'chats', 'pesquisa'].map((name) => [name, `${assets}/${name}.png`]),
);
const id = process.env['APP_ID'] ?? 'app.quelvar';

/**
 * Firebase's plugins for push messages, crash reports and metrics. They are only used if the
 * build has a Firebase project.
 */
const firebase: ExpoConfig['plugins'] = withFirebase
  ? [
      ['@react-native-firebase/app', { ios: { disableSPM: true } }],
      '@react-native-firebase/crashlytics',
      '@react-native-firebase/messaging',
    ]
  : [];

/** The texts with which iPhones ask people for permissions, in each language. */
const reasons = {
  'pt-BR': {
    NSCameraUsageDescription: 'Para fotografar comprovantes e ler QR codes.',
    NSMicrophoneUsageDescription: 'Para as páginas que gravam som.',
    NSPhotoLibraryUsageDescription: 'Para anexar comprovantes e escolher sua foto de perfil.',
    NSPhotoLibraryAddUsageDescription: 'Para salvar comprovantes nas suas fotos.',
    NSLocationWhenInUseUsageDescription: 'Para medir os quilômetros rodados e calcular suas rotas.',
    NSLocationAlwaysUsageDescription: 'Para medir os quilômetros rodados também com a tela apagada.',
    NSLocationAlwaysAndWhenInUseUsageDescription:
      'Para medir os quilômetros rodados também com a tela apagada.',
    NSMotionUsageDescription: 'Para medir os quilômetros rodados.',
  },
  en: {
    NSCameraUsageDescription: 'To photograph receipts and read QR codes.',
    NSMicrophoneUsageDescription: 'For pages that record sound.',
    NSPhotoLibraryUsageDescription: 'To attach receipts and choose your profile photo.',
    NSPhotoLibraryAddUsageDescription: 'To save receipts among your photos.',
    NSLocationWhenInUseUsageDescription: 'To measure the kilometres you drive and work out your routes.',
    NSLocationAlwaysUsageDescription: 'To measure the kilometres you drive, also with the screen off.',
    NSLocationAlwaysAndWhenInUseUsageDescription:
      'To measure the kilometres you drive, also with the screen off.',
    NSMotionUsageDescription: 'To measure the kilometres you drive.',
  },
  es: {
    NSCameraUsageDescription: 'Para fotografiar recibos y leer códigos QR.',
    NSMicrophoneUsageDescription: 'Para las páginas que graban sonido.',
    NSPhotoLibraryUsageDescription: 'Para adjuntar recibos y elegir tu foto de perfil.',
    NSPhotoLibraryAddUsageDescription: 'Para guardar recibos en tus fotos.',
    NSLocationWhenInUseUsageDescription: 'Para medir los kilómetros recorridos y calcular tus rutas.',
    NSLocationAlwaysUsageDescription: 'Para medir los kilómetros recorridos también con la pantalla apagada.',
    NSLocationAlwaysAndWhenInUseUsageDescription:
      'Para medir los kilómetros recorridos también con la pantalla apagada.',
    NSMotionUsageDescription: 'Para medir los kilómetros recorridos.',
  },
};

const config: ExpoConfig = {
  name: 'Quelvar',
  slug: 'quelvar',
  version: '1.0.0',
  platforms: ['android', 'ios', 'web'],
  // The two schemes of links that open the app.
  scheme: ['appquelvar', 'vuvurovide'],
  orientation: 'portrait',
  icon: `${assets}/icon.png`,
  android: {
    package: id,
    // Keeps people's data out of the phone's backups.
    allowBackup: false,
    adaptiveIcon: { foregroundImage: `${assets}/adaptive-icon.png`, backgroundColor: teal },
    permissions: [
      'android.permission.SCHEDULE_EXACT_ALARM',
      // Web pages in the app need this to record sound.
      'android.permission.MODIFY_AUDIO_SETTINGS',
    ],
    // React Native adds this for its messages to developers. The app doesn't need it.
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW'],
    ...(withFirebase && { googleServicesFile: './google-services.json' }),
  },
  ios: {
    bundleIdentifier: id,
    infoPlist: {
      LSApplicationQueriesSchemes: ['comgooglemaps', 'maps'],
      ...reasons['pt-BR'],
      // The app's languages. The system uses them for its own dialogs and buttons in the app.
      CFBundleDevelopmentRegion: 'pt-BR',
      CFBundleLocalizations: ['pt-BR', 'en', 'es'],
    },
    ...(withFirebase && { googleServicesFile: './GoogleService-Info.plist' }),
  },
  locales: Object.fromEntries(Object.entries(reasons).map(([language, ios]) => [language, { ios }])),
  web: { bundler: 'metro', output: 'single', favicon: `${assets}/favicon.png` },
  experiments: { reactCompiler: true },
  plugins: [
    // Must come first: the changes of the first plugin are made last, so the others can't undo them.
    './scripts/nativeProjects',
    // Apps built with Xcode 27 don't start on new iPhones without it.
    ['expo-build-properties', { ios: { enableSceneSupport: true } }],
    // Android cuts off what lies outside a circle in the middle. A wider picture would lose the end of its Q.
    ['expo-splash-screen', { image: `${assets}/splash-icon.png`, imageWidth: 210, backgroundColor: teal }],
    [
      'expo-notifications',
      { icon: `${assets}/quelvar_icon.png`, color: teal, enableBackgroundRemoteNotifications: withFirebase },
    ],
    'expo-camera',
    'expo-image-picker',
    [
      'expo-location',
      {
        isIosBackgroundLocationEnabled: true,
        isAndroidForegroundServiceEnabled: true,
      },
    ],
    ['expo-quick-actions', { androidIcons: shortcuts, iosIcons: shortcuts }],
    ['react-native-maps', { androidGoogleMapsApiKey: process.env['EXPO_PUBLIC_MAPS_KEY'] }],
    ...firebase,
  ],
};

export default config;
