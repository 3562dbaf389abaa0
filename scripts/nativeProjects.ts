import { mkdir, writeFile } from 'node:fs/promises';
import type { ExpoConfig } from 'expo/config';
import {
  AndroidConfig,
  type ConfigPlugin,
  withAndroidManifest,
  withAppDelegate,
  withDangerousMod,
  withEntitlementsPlist,
  withMainActivity,
  withMainApplication,
  withPodfileProperties,
} from 'expo/config-plugins';
import { withFirebase } from '../react-native.config';

/** Firebase's libraries want static frameworks on iOS. */
const withStaticFrameworks: ConfigPlugin = (app) =>
  withPodfileProperties(app, (podfile) => {
    podfile.modResults['ios.useFrameworks'] = 'static';
    return podfile;
  });

/** Local notifications need no right to push messages, and Apple gives that one only to those who send them. */
const withoutPush: ConfigPlugin = (app) =>
  withEntitlementsPlist(app, (entitlements) => {
    delete entitlements.modResults['aps-environment'];
    return entitlements;
  });

const EVERYTHING = ['root', 'file', 'database', 'sharedpref', 'external']
  .map((domain) => `<exclude domain="${domain}" path="."/>`)
  .join('');
const COPY_NOTHING = `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules>
  <cloud-backup>${EVERYTHING}</cloud-backup>
  <device-transfer>${EVERYTHING}</device-transfer>
</data-extraction-rules>
`;

/** Since Android 12 `allowBackup` alone doesn't keep what is in the app from being copied to the next phone. */
const withoutCopies: ConfigPlugin = (app) => {
  const withRules = withAndroidManifest(app, (manifest) => {
    const { $: attributes } = AndroidConfig.Manifest.getMainApplicationOrThrow(manifest.modResults);
    Object.assign(attributes, { 'android:dataExtractionRules': '@xml/data_extraction_rules' });
    return manifest;
  });
  return withDangerousMod(withRules, [
    'android',
    async (project) => {
      const folder = `${await AndroidConfig.Paths.getResourceFolderAsync(project.modRequest.projectRoot)}/xml`;
      await mkdir(folder, { recursive: true });
      await writeFile(`${folder}/data_extraction_rules.xml`, COPY_NOTHING);
      return project;
    },
  ]);
};

/**
 * Android would end the screens when people leave with the back button, or change letters, display or language, and
 * leave the code behind them running. They stay.
 */
const withLastingScreens: ConfigPlugin = (app) => {
  const withAllChanges = withAndroidManifest(app, (manifest) => {
    const { $: attributes } = AndroidConfig.Manifest.getMainActivityOrThrow(manifest.modResults);
    const changes = new Set(attributes['android:configChanges']?.split('|'));
    for (const change of ['fontScale', 'density', 'locale', 'layoutDirection']) changes.add(change);
    attributes['android:configChanges'] = [...changes].join('|');
    return manifest;
  });
  return withMainActivity(withAllChanges, (activity) => {
    const { contents } = activity.modResults;
    const atBack = /(override fun invokeDefaultOnBackPressed\(\) \{\n).*?\n {2}\}\n/s;
    if (!atBack.test(contents)) throw new Error('MainActivity has no back button to answer');
    activity.modResults.contents = contents.replace(atBack, '$1    moveTaskToBack(true)\n  }\n');
    return activity;
  });
};

/** Adds to the code that launches the app, right behind what it begins with. */
function launchWith(code: string, start: string, added: string): string {
  if (!code.includes(start)) throw new Error(`No launch begins with ${start}`);
  return code.includes(added) ? code : code.replace(start, () => `${start}    ${added}\n`);
}

const withMainApplicationCode = (app: ExpoConfig, added: string) =>
  withMainApplication(app, (application) => {
    const { contents } = application.modResults;
    application.modResults.contents = launchWith(contents, 'super.onCreate()\n', added);
    return application;
  });

/** The screens are light; so are the window behind them and the system's buttons, also in a dark system. */
const withLightWindow: ConfigPlugin = (app) =>
  withMainApplicationCode(
    app,
    'androidx.appcompat.app.AppCompatDelegate.setDefaultNightMode(androidx.appcompat.app.AppCompatDelegate.MODE_NIGHT_NO)',
  );

/**
 * Phones would write what the back-end answers to their disk as it is, and keep it after a logout. Android would also
 * go on sending over a connection that is dead, and iPhones end a request after a minute's silence, where the app
 * waits longer (`core/http/silencio.ts`).
 */
const withOwnRequests: ConfigPlugin = (app) => {
  const provider = 'com.facebook.react.modules.network.OkHttpClientProvider';
  const withAndroid = withMainApplicationCode(
    app,
    `${provider}.setOkHttpClientFactory(com.facebook.react.modules.network.OkHttpClientFactory {
      ${provider}.createClientBuilder().pingInterval(30, java.util.concurrent.TimeUnit.SECONDS).build()
    })`,
  );
  return withAppDelegate(withAndroid, (delegate) => {
    const { contents } = delegate.modResults;
    delegate.modResults.contents = launchWith(
      contents,
      'let delegate = ReactNativeDelegate()\n',
      `URLCache.shared = URLCache(memoryCapacity: 0, diskCapacity: 0)
    ExpoFetchCustomExtension.setCustomURLSessionConfigurationProvider { @Sendable in
      let configuration = URLSessionConfiguration.ephemeral
      configuration.timeoutIntervalForRequest = 600
      return configuration
    }`,
    );
    return delegate;
  });
};

/** What the generated projects of phones need beside what the libraries write into them. */
const withNativeProjects: ConfigPlugin = (app) =>
  [
    withoutCopies,
    withLastingScreens,
    withLightWindow,
    withOwnRequests,
    withFirebase ? withStaticFrameworks : withoutPush,
  ].reduce((changed, change) => change(changed), app);
export default withNativeProjects;
