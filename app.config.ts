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
      // The languages of the app, so that the system's own sheets and buttons speak them too.
      CFBundleDevelopmentRegion: 'pt-BR',
      CFBundleLocalizations: ['pt-BR', 'en', 'es'],
    },
    ...(withFirebase && { googleServicesFile: './GoogleService-Info.plist' }),
  },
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
    [
      'expo-camera',
      {
        cameraPermission: 'Para fotografar comprovantes e ler QR codes.',
        microphonePermission: 'Para as páginas que gravam som.',
      },
    ],
    ['expo-image-picker', { photosPermission: 'Para anexar comprovantes e escolher sua foto de perfil.' }],
    [
      'expo-location',
      {
        locationWhenInUsePermission: 'Para medir os quilômetros rodados e calcular suas rotas.',
        locationAlwaysAndWhenInUsePermission: 'Para medir os quilômetros rodados também com a tela apagada.',
        locationAlwaysPermission: 'Para medir os quilômetros rodados também com a tela apagada.',
        motionUsagePermission: 'Para medir os quilômetros rodados.',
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
