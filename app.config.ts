import type { ExpoConfig } from 'expo/config';
import { withFirebase } from './react-native.config';

const assets = './packages/app/assets';
const teal = '#4F8898';
/** The pictures of the launcher's shortcuts, by the names that the app gives them. */
const shortcuts = Object.fromEntries(
  ['camera', 'chats', 'pesquisa'].map((name) => [name, `${assets}/${name}.png`]),
);
const id = process.env['APP_ID'] ?? 'app.quelvar';

/** Push messages, crash reports and metrics, where the build is given a Firebase project. */
const firebase: ExpoConfig['plugins'] = withFirebase
  ? [
      ['@react-native-firebase/app', { ios: { disableSPM: true } }],
      '@react-native-firebase/crashlytics',
      '@react-native-firebase/messaging',
    ]
  : [];

/** What iPhones say when they ask people for something, in the words of each language. */
const reasons = {
  'pt-BR': {
    NSCameraUsageDescription: 'Para fotografar comprovantes e ler QR codes.',
    NSMicrophoneUsageDescription: 'Para as páginas que gravam som.',
    NSPhotoLibraryUsageDescription: 'Para anexar comprovantes e escolher sua foto de perfil.',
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
    NSLocationWhenInUseUsageDescription: 'To measure the kilometres you drive and work out your routes.',
    NSLocationAlwaysUsageDescription: 'To measure the kilometres you drive, also with the screen off.',
    NSLocationAlwaysAndWhenInUseUsageDescription:
      'To measure the kilometres you drive, also with the screen off.',
    NSMotionUsageDescription: 'To measure the kilometres you drive.',
  },
  es: {
    NSCameraUsageDescription: 'Para fotografiar comprobantes y leer códigos QR.',
    NSMicrophoneUsageDescription: 'Para las páginas que graban sonido.',
    NSPhotoLibraryUsageDescription: 'Para adjuntar comprobantes y elegir tu foto de perfil.',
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
  // Links reach the app under both names.
  scheme: ['appquelvar', 'vuvurovide'],
  orientation: 'portrait',
  icon: `${assets}/icon.png`,
  android: {
    package: id,
    // What people keep in the app stays on their phone.
    allowBackup: false,
    adaptiveIcon: { foregroundImage: `${assets}/adaptive-icon.png`, backgroundColor: teal },
    permissions: [
      'android.permission.SCHEDULE_EXACT_ALARM',
      // For web pages that record sound.
      'android.permission.MODIFY_AUDIO_SETTINGS',
    ],
    // React Native's own, for its messages to developers.
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW'],
    ...(withFirebase && { googleServicesFile: './google-services.json' }),
  },
  ios: {
    bundleIdentifier: id,
    infoPlist: {
      LSApplicationQueriesSchemes: ['comgooglemaps', 'maps'],
      ...reasons['pt-BR'],
      // The languages of the app, so that the system's own sheets and buttons speak them too.
      CFBundleDevelopmentRegion: 'pt-BR',
      CFBundleLocalizations: ['pt-BR', 'en', 'es'],
    },
    ...(withFirebase && { googleServicesFile: './GoogleService-Info.plist' }),
  },
  locales: Object.fromEntries(Object.entries(reasons).map(([language, ios]) => [language, { ios }])),
  web: { bundler: 'metro', output: 'single', favicon: `${assets}/favicon.png` },
  // Components draw again only where what they show has changed.
  experiments: { reactCompiler: true },
  plugins: [
    // The first has the last word.
    './scripts/nativeProjects',
    ['expo-splash-screen', { image: `${assets}/splash-icon.png`, imageWidth: 220, backgroundColor: teal }],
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
