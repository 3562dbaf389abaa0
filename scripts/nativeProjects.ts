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

/**
 * Adds lines to a generated file, right after the line `place`. Without that line, Expo has begun to generate other
 * code, and the change needs a new look.
 */
function add<T extends { modResults: { contents: string } }>(file: T, place: string, lines: string): T {
  const { contents } = file.modResults;
  if (!contents.includes(`${place}\n`)) throw new Error(`The generated code has no line "${place}"`);
  if (!contents.includes(lines)) {
    file.modResults.contents = contents.replace(`${place}\n`, (found) => `${found}${lines}\n`);
  }
  return file;
}

const addToMainActivity = (app: ExpoConfig, place: string, lines: string) =>
  withMainActivity(app, (activity) => add(activity, place, lines));

/** Runs when Android starts the app, before everything else. */
const addToMainApplication = (app: ExpoConfig, lines: string) =>
  withMainApplication(app, (application) => add(application, '    super.onCreate()', lines));

const addToAppDelegate = (app: ExpoConfig, place: string, lines: string) =>
  withAppDelegate(app, (delegate) => add(delegate, place, lines));

/** The places in the class of the iPhone's `AppDelegate`: for what runs when the app starts, and for functions. */
const LAUNCH = '    let delegate = ReactNativeDelegate()';
const FUNCTIONS = '  var reactNativeFactory: RCTReactNativeFactory?';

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
 * Keeps people's data out of an iPhone's backups: they would lie there unencrypted, and a restored phone would send
 * again what was waiting there.
 */
const withoutBackups: ConfigPlugin = (app) =>
  addToAppDelegate(
    app,
    LAUNCH,
    `    try? (FileManager.default.urls(for: .documentDirectory, in: .userDomainMask)[0] as NSURL)
      .setResourceValue(true, forKey: .isExcludedFromBackupKey)`,
  );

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

/**
 * Opens on Android what people have just tapped: a link, or a shortcut of the app's icon. If the system has ended the app
 * meanwhile, the libraries only see the tap with which it was first opened, and would repeat that one at each start.
 */
const withLatestTap: ConfigPlugin = (app) => {
  const Intent = 'android.content.Intent';
  const shortcuts = 'expo.modules.quickactions';
  const withNew = addToMainActivity(
    app,
    'class MainActivity : ReactActivity() {',
    `  override fun onNewIntent(intent: ${Intent}) {
    setIntent(intent)
    ${shortcuts}.QuickActionsSingleton.launchAction =
      ${shortcuts}.ExpoQuickActionsModule.convertShortcutIntent(intent)
    super.onNewIntent(intent)
  }
`,
  );
  const withoutOld = addToMainActivity(
    withNew,
    '  override fun onCreate(savedInstanceState: Bundle?) {',
    `    val fromHistory = intent.flags and ${Intent}.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0
    if (savedInstanceState != null || fromHistory) intent = ${Intent}(${Intent}.ACTION_MAIN)`,
  );
  // The app's code may run already, since a push message came. Then it has asked for the shortcut before there was one.
  return addToMainActivity(
    withoutOld,
    '    super.onCreate(null)',
    `    ${shortcuts}.ExpoQuickActionsModule.handleShortcutIntent(intent)`,
  );
};

/**
 * Opens the shortcut that starts the app on an iPhone. Since iOS tells it to the app's scene, the library doesn't find it
 * among the launch options.
 */
const withLaunchShortcut: ConfigPlugin = (app) =>
  addToAppDelegate(
    addToAppDelegate(app, 'internal import Expo', 'internal import ExpoQuickActions'),
    FUNCTIONS,
    `
  public override func application(
    _ application: UIApplication,
    performActionFor shortcutItem: UIApplicationShortcutItem,
    completionHandler: @escaping (Bool) -> Void
  ) {
    _ = ExpoQuickActionsAppDelegate()
      .application(application, didFinishLaunchingWithOptions: [.shortcutItem: shortcutItem])
    super.application(application, performActionFor: shortcutItem, completionHandler: completionHandler)
  }`,
  );

/**
 * Makes the window behind the screens and the system's buttons light, since the screens are. Otherwise a system in dark
 * mode would make them dark.
 */
const withLightWindow: ConfigPlugin = (app) =>
  addToMainApplication(
    app,
    '    androidx.appcompat.app.AppCompatDelegate.setDefaultNightMode(androidx.appcompat.app.AppCompatDelegate.MODE_NIGHT_NO)',
  );

/**
 * After a lost connection, OkHttp would silently send a request once more, although the back-end may have carried it out
 * already. It doesn't do that with bodies that can be read only once, so here all are such, also missing ones.
 */
const SENT_ONCE = `{ chain ->
          val request = chain.request()
          val body = request.body
          val once = object : okhttp3.RequestBody() {
            override fun contentType() = body?.contentType()
            override fun contentLength() = body?.contentLength() ?: 0
            override fun isOneShot() = true
            override fun writeTo(sink: okio.BufferedSink) { body?.writeTo(sink) }
          }
          val reads = request.method == "GET" || request.method == "HEAD"
          chain.proceed(if (reads) request else request.newBuilder().method(request.method, once).build())
        }`;

/**
 * Sets up requests on phones:
 * - Answers aren't stored on the disk, where they would be unencrypted and stay after a logout.
 * - Android doesn't go on using a dead connection, and sends a request that changes something only once.
 * - Android takes little of a photo at a time. Otherwise it would take megabytes at once, and on a slow network the app
 *   would see no movement for minutes, and give up.
 * - Android leaves an address of the back-end that doesn't answer, and tries the next one.
 * - iPhones don't end a request after a minute without data. `core/http/silencio.ts` says how long the app waits.
 */
const withOwnRequests: ConfigPlugin = (app) => {
  const network = 'com.facebook.react.modules.network';
  const withAndroid = addToMainApplication(
    app,
    `    ${network}.OkHttpClientProvider.setOkHttpClientFactory(${network}.OkHttpClientFactory {
      ${network}.OkHttpClientProvider.createClientBuilder()
        .connectTimeout(30, java.util.concurrent.TimeUnit.SECONDS)
        .pingInterval(30, java.util.concurrent.TimeUnit.SECONDS)
        .addInterceptor ${SENT_ONCE}
        .addNetworkInterceptor { chain ->
          chain.connection()?.socket()?.sendBufferSize = 128 * 1024
          chain.proceed(chain.request())
        }
        .build()
    })`,
  );
  return addToAppDelegate(
    withAndroid,
    LAUNCH,
    `    URLCache.shared = URLCache(memoryCapacity: 0, diskCapacity: 0)
    ExpoFetchCustomExtension.setCustomURLSessionConfigurationProvider { @Sendable in
      let configuration = URLSessionConfiguration.ephemeral
      configuration.timeoutIntervalForRequest = 600
      return configuration
    }`,
  );
};

/**
 * Lets an iPhone go on sending after people have locked it or left the app, for the half minute that the system gives to
 * apps that ask for it.
 */
const withTimeToSend: ConfigPlugin = (app) =>
  addToAppDelegate(
    app,
    FUNCTIONS,
    `
  var timeToSend = UIBackgroundTaskIdentifier.invalid

  public override func applicationDidEnterBackground(_ application: UIApplication) {
    endTimeToSend()
    timeToSend = application.beginBackgroundTask { self.endTimeToSend() }
    super.applicationDidEnterBackground(application)
  }

  func endTimeToSend() {
    if timeToSend == .invalid { return }
    UIApplication.shared.endBackgroundTask(timeToSend)
    timeToSend = .invalid
  }`,
  );

/** Changes to the generated Android and iOS projects, in addition to those by the libraries. */
const withNativeProjects: ConfigPlugin = (app) =>
  [
    withoutCopies,
    withoutBackups,
    withLastingScreens,
    withLatestTap,
    withLaunchShortcut,
    withLightWindow,
    withOwnRequests,
    withTimeToSend,
    withFirebase ? withStaticFrameworks : withoutPush,
  ].reduce((changed, change) => change(changed), app);
export default withNativeProjects;
