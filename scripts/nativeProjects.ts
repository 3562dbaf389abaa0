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

/** On iOS, Firebase's libraries only work as static frameworks. */
const withStaticFrameworks: ConfigPlugin = (app) =>
  withPodfileProperties(app, (podfile) => {
    podfile.modResults['ios.useFrameworks'] = 'static';
    return podfile;
  });

/**
 * Removes the right to push messages. The library of local notifications adds it, but doesn't need it, and Apple only
 * gives it to apps that send push messages.
 */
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

/**
 * Keeps the app's data from being copied to a new phone. Since Android 12, `allowBackup` alone doesn't prevent that.
 */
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
 * Keeps the screens when people leave with the back button, or change the font size, the display or the language. By
 * default, Android would end the screens then, but leave the app's code running.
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

/** Inserts a line into the code that launches the app, right after `start`. */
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

/**
 * Makes the window behind the screens and the system's buttons light, since the screens are. Otherwise a system in dark
 * mode would make them dark.
 */
const withLightWindow: ConfigPlugin = (app) =>
  withMainApplicationCode(
    app,
    'androidx.appcompat.app.AppCompatDelegate.setDefaultNightMode(androidx.appcompat.app.AppCompatDelegate.MODE_NIGHT_NO)',
  );

/**
 * Sets up requests on phones:
 * - Answers aren't stored on the disk, where they would be unencrypted and stay after a logout.
 * - Android doesn't go on using a dead connection.
 * - iPhones don't end a request after a minute without data. `core/http/silencio.ts` says how long the app waits.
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

/** Changes to the generated Android and iOS projects, in addition to those by the libraries. */
const withNativeProjects: ConfigPlugin = (app) =>
  [
    withoutCopies,
    withLastingScreens,
    withLightWindow,
    withOwnRequests,
    withFirebase ? withStaticFrameworks : withoutPush,
  ].reduce((changed, change) => change(changed), app);
export default withNativeProjects;
