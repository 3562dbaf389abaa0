import { mkdir, writeFile } from 'node:fs/promises';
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

/** The screens are light; so are the window behind them and the system's buttons, also in a dark system. */
const withLightWindow: ConfigPlugin = (app) =>
  withMainApplication(app, (application) => {
    const { contents } = application.modResults;
    const start = 'super.onCreate()\n';
    if (!contents.includes(start)) throw new Error('MainApplication has no onCreate to begin in');
    const light =
      'androidx.appcompat.app.AppCompatDelegate.setDefaultNightMode(androidx.appcompat.app.AppCompatDelegate.MODE_NIGHT_NO)';
    if (!contents.includes(light)) {
      application.modResults.contents = contents.replace(start, () => `${start}    ${light}\n`);
    }
    return application;
  });

/** iPhones would write what the back-end answers to their disk as it is, and keep it after a logout. Android doesn't. */
const withoutCache: ConfigPlugin = (app) =>
  withAppDelegate(app, (delegate) => {
    const { contents } = delegate.modResults;
    const start = 'let delegate = ReactNativeDelegate()\n';
    if (!contents.includes(start)) throw new Error('AppDelegate has no launch to begin in');
    const none = 'URLCache.shared = URLCache(memoryCapacity: 0, diskCapacity: 0)';
    if (!contents.includes(none)) {
      delegate.modResults.contents = contents.replace(start, () => `${none}\n    ${start}`);
    }
    return delegate;
  });

/** What the generated projects of phones need beside what the libraries write into them. */
const withNativeProjects: ConfigPlugin = (app) =>
  [
    withoutCopies,
    withLastingScreens,
    withLightWindow,
    withoutCache,
    withFirebase ? withStaticFrameworks : withoutPush,
  ].reduce((changed, change) => change(changed), app);
export default withNativeProjects;
