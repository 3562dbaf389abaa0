import type { ExpoConfig } from 'expo/config';
import { withPodfileProperties } from 'expo/config-plugins';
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
  orientation: 'default',
  icon: `${assets}/icon.png`,
  android: {
    package: id,
    adaptiveIcon: { foregroundImage: `${assets}/adaptive-icon.png`, backgroundColor: teal },
    permissions: [
      'android.permission.SCHEDULE_EXACT_ALARM',
      // For web pages that record sound.
      'android.permission.MODIFY_AUDIO_SETTINGS',
    ],
    ...(withFirebase && { googleServicesFile: './google-services.json' }),
  },
  ios: {
    bundleIdentifier: id,
    infoPlist: { LSApplicationQueriesSchemes: ['comgooglemaps', 'maps'] },
    ...(withFirebase && { googleServicesFile: './GoogleService-Info.plist' }),
  },
  web: { bundler: 'metro', output: 'single', favicon: `${assets}/favicon.png` },
  // Components draw again only where what they show has changed.
  experiments: { reactCompiler: true },
  plugins: [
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
        isIosBackgroundLocationEnabled: true,
        isAndroidForegroundServiceEnabled: true,
      },
    ],
    ['expo-quick-actions', { androidIcons: shortcuts, iosIcons: shortcuts }],
    ['react-native-maps', { androidGoogleMapsApiKey: process.env['EXPO_PUBLIC_MAPS_KEY'] }],
    ...firebase,
  ],
};

/** Firebase's libraries want static frameworks on iOS. */
const withStaticFrameworks = (expo: ExpoConfig): ExpoConfig =>
  withPodfileProperties(expo, (podfile) => {
    podfile.modResults['ios.useFrameworks'] = 'static';
    return podfile;
  });

export default withFirebase ? withStaticFrameworks(config) : config;
