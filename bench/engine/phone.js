/**
 * A simulated phone for an engine that has no timers, no files and no screen. React Native draws into plain
 * objects. Waiting takes no time: the clock jumps to the next timer. The phone's own code, such as encryption and
 * layout, takes no time either.
 */
const { now } = Date;
/** It is always evening there, so that a receipt is the latest of the day and stands where it can be seen. */
let ahead = new Date(now()).setHours(21, 0, 0, 0) - now();
Date.now = () => now() + ahead;
let apparatus = 0;
const worked = () => now() - apparatus;
function unmeasured(work) {
  const start = now();
  const result = work();
  apparatus += now() - start;
  return result;
}

// Timers and the clock
const timers = new Map();
let lastTimer = 0;
function after(task, ms = 0, every = undefined) {
  timers.set(++lastTimer, { id: lastTimer, task, every, due: Date.now() + Math.max(0, ms || 0) });
  return lastTimer;
}
const cancel = (id) => void timers.delete(id);
/** Tasks of promises. The engine passes them to `setImmediate`, unless it has a queue of its own. */
const jobs = [];
const soon = (task, ...of) => void jobs.push(() => task(...of));
Object.defineProperty(globalThis, 'setImmediate', { value: soon, configurable: false });
/**
 * The longest time that the engine has worked without a pause. Meanwhile, nothing on a real screen would move or react.
 */
let longest = 0;
function live(isOver) {
  let pause = worked();
  for (;;) {
    for (let i = 0; i < jobs.length; i++) jobs[i]();
    jobs.length = 0;
    longest = Math.max(longest, worked() - pause);
    if (isOver()) return;
    let next;
    for (const timer of timers.values()) if (!next || timer.due < next.due) next = timer;
    ahead += Math.max(0, next.due - Date.now());
    if (next.every === undefined) timers.delete(next.id);
    else next.due += Math.max(1, next.every);
    pause = worked();
    next.task();
  }
}
const silent = new Proxy({}, { get: () => () => {} });
Object.assign(globalThis, {
  console: silent,
  performance: { now: Date.now },
  nativePerformanceNow: Date.now,
  setTimeout: (task, ms, ...of) => after(() => task(...of), ms),
  setInterval: (task, ms, ...of) => after(() => task(...of), ms, ms),
  clearTimeout: cancel,
  clearInterval: cancel,
  requestAnimationFrame: (task) => after(() => task(Date.now()), 16),
  cancelAnimationFrame: cancel,
  nativeRuntimeScheduler: {
    unstable_scheduleCallback: (_, task) => after(task),
    unstable_cancelCallback: cancel,
    unstable_shouldYield: () => false,
    unstable_requestPaint() {},
    unstable_now: Date.now,
    unstable_getCurrentPriorityLevel: () => 3,
    ...{ unstable_ImmediatePriority: 1, unstable_UserBlockingPriority: 2, unstable_NormalPriority: 3 },
    ...{ unstable_LowPriority: 4, unstable_IdlePriority: 5 },
  },
});

// The modules of the phone's system. Functions that aren't named here do nothing.
const quiet = (known, unknown = () => undefined) =>
  new Proxy(known, {
    get: (of, name) => (name in of || typeof name === 'symbol' || name === 'then' ? of[name] : unknown(name)),
  });
const constants = (values) => ({ getConstants: () => values });
const size = { width: 390, height: 844, scale: 3, fontScale: 1 };
const animations = {
  startAnimatingNode: (_id, _tag, _how, end) => after(() => end({ finished: true }), 200),
};
const system = {
  PlatformConstants: constants({ reactNativeVersion: { major: 0, minor: 86, patch: 3 }, Version: 35 }),
  DeviceInfo: constants({ Dimensions: { window: size, screen: size } }),
  SourceCode: constants({ scriptURL: 'assets://index.android.bundle' }),
  I18nManager: constants({ isRTL: false, localeIdentifier: 'pt_BR' }),
  AppState: constants({ initialAppState: 'active' }),
  StatusBarManager: constants({ HEIGHT: 47 }),
  NativeMicrotasksCxx: { queueMicrotask: soon },
  NativeIdleCallbacksCxx: { requestIdleCallback: (task) => after(() => task({ timeRemaining: () => 10 })) },
  NativeReactNativeFeatureFlagsCxx: quiet({}, (name) => () => (name.endsWith('Ratio') ? 0 : false)),
  IntentAndroid: { getInitialURL: async () => null },
  ImageLoader: { getSize: async () => [300, 100] },
  RNPermissions: { canScheduleExactAlarms: async () => true },
  RNCNetInfo: { getCurrentState: async () => ({ type: 'none', isConnected: false }) },
  NativeAnimatedModule: animations,
  NativeAnimatedTurboModule: animations,
  NativeDOMCxx: {
    linkRootNode: () => ({ family: {} }),
    measure: (node, tell) => tell(...boxOf(node), 0, 0),
    measureLayout: (node, from, _failed, tell) => {
      const [x, y, width, height] = boxOf(node);
      tell(x, node === from ? 0 : y, width, height);
    },
  },
};
const ABSENT =
  /^(ExpoGo|EXDev|ExpoDev|EXUpdates|NativeUnimodule|.*RNFB|Native(React|Perf|Fantom|Mutation|Inter|View))/;
const modules = {};
function systemModule(name) {
  if (!(name in modules)) {
    const known = system[name] ?? (ABSENT.test(name) ? undefined : {});
    modules[name] = known
      ? quiet(known, (of) => (of === 'getConstants' ? () => ({}) : () => undefined))
      : null;
  }
  return modules[name];
}
const callable = {};
Object.assign(globalThis, {
  RN$Bridgeless: true,
  RN$registerCallableModule: (name, get) => {
    callable[name] = get;
  },
  RN$LegacyInterop_UIManager_getConstants: () => ({}),
  RN$LegacyInterop_UIManager_getConstantsForViewManager: () => undefined,
  RN$LegacyInterop_UIManager_getDefaultEventTypes: () => [],
  __nativeComponentRegistry__hasComponent: () => true,
  __turboModuleProxy: systemModule,
  nativeModuleProxy: new Proxy({}, { get: (_, name) => systemModule(String(name)) }),
  NitroModulesProxy: {
    version: NITRO_VERSION,
    createHybridObject: () => ({ createCipher: () => ({ setAutoPadding() {}, update: (bytes) => bytes }) }),
  },
});

// Expo's modules, with files in memory
const { EventEmitter, NativeModule, SharedObject, SharedRef } = ExpoCore;
const disk = {};
for (const [name, letters] of Object.entries(STORED.files))
  disk[`file:///doc/${name}`] = Uint8Array.from(letters, (letter) => letter.charCodeAt(0));
class Path extends SharedObject {
  constructor(uri) {
    super();
    this.uri = uri;
  }
  validatePath() {}
  get exists() {
    return this.uri in disk;
  }
  get size() {
    return disk[this.uri].length;
  }
  create() {
    disk[this.uri] = new Uint8Array();
  }
  delete() {
    delete disk[this.uri];
  }
  async bytes() {
    return disk[this.uri].slice();
  }
  moveSync(to) {
    disk[to.uri] = disk[this.uri];
    delete disk[this.uri];
  }
  /** Only reads anywhere and appends at the end: the measured code needs nothing else. */
  open() {
    const writeBytes = (bytes) =>
      unmeasured(() => {
        const all = new Uint8Array(this.size + bytes.length);
        all.set(disk[this.uri]);
        all.set(bytes, this.size);
        disk[this.uri] = all;
      });
    const { uri } = this;
    return {
      offset: 0,
      readBytes(length) {
        const bytes = unmeasured(() => disk[uri].slice(this.offset, this.offset + length));
        this.offset += bytes.length;
        return bytes;
      },
      writeBytes,
      close() {},
    };
  }
  listAsRecords() {
    const inside = Object.keys(disk).filter((uri) => uri.startsWith(this.uri));
    return inside.map((uri) => ({ uri, isDirectory: false }));
  }
}
/** The photo that the camera gives. It is upright and small enough, so nothing has to be changed. */
const photo = new Uint8Array(10_000_000).fill(7);
// Every JPEG ends with this.
photo.set([0xff, 0xd9], photo.length - 2);
const given = (uri) => {
  disk[uri] = photo.slice();
  return { uri, width: 4000, height: 3000 };
};
const release = () => {};
const picture = {
  saveAsync: async () => given('file:///cache/upright.jpeg'),
  ...{ width: 4000, height: 3000, release },
};
const darkroom = { rotate: () => darkroom, crop: () => darkroom, resize: () => darkroom, release };
darkroom.renderAsync = async () => picture;
const expoModules = {
  ExponentImagePicker: {
    launchCameraAsync: async () => ({ canceled: false, assets: [given('file:///cache/photo.jpeg')] }),
  },
  ExpoImageManipulator: { manipulate: () => darkroom },
  FileSystem: {
    ...{ FileSystemFile: class extends Path {}, FileSystemDirectory: class extends Path {} },
    ...{ documentDirectory: 'file:///doc/', cacheDirectory: 'file:///cache/' },
  },
  ExpoSecureStore: { getValueWithKeyAsync: async (name) => STORED.secrets[name] ?? null },
  ExpoCrypto: { getRandomValues: (bytes) => bytes.fill(7) },
  ExpoCryptoAES: { EncryptionKey: class {}, SealedData: class {} },
  ExpoLocalization: { getLocales: () => [{ languageTag: 'pt-BR', languageCode: 'pt', regionCode: 'BR' }] },
  ExpoFontLoader: { getLoadedFonts: () => [] },
};
const granted = { granted: true, status: 'granted' };
const METHOD = /Async$|^(get|set|add|remove|is|show|hide|define|prevent|internal|register|notify|start|stop)/;
const asked = (name) => async () => (/Permission/.test(name) ? granted : /^getAll/.test(name) ? [] : null);
globalThis.expo = {
  ...{ EventEmitter, NativeModule, SharedObject, SharedRef },
  uuidv4: () => '00000000-0000-4000-8000-000000000000',
  getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
  modules: new Proxy(
    {},
    {
      get(found, name) {
        if (/Updates|ExpoGo|DevLauncher|DevMenu|Topic|FontUtils|NativeModulesProxy/.test(String(name)))
          return undefined;
        const known = Object.assign(new NativeModule(), expoModules[name]);
        found[name] ??= quiet(known, (of) => (METHOD.test(of) ? asked(of) : undefined));
        return found[name];
      },
    },
  ),
};

// The screen
let root = [];
let tellApp;
/** The text that must appear before the next step. */
let awaited;
const boxes = new WeakMap();
const boxOf = ({ family }) => boxes.get(family) ?? [0, 0, 390, 60];
function make(node) {
  if (awaited && (node.props.text ?? node.props.source?.[0]?.uri)?.includes(awaited.text))
    awaited.isMade = true;
  node.family.latest = node;
  return node;
}
const copy = (node, children, props) =>
  make({
    ...node,
    children: [...children],
    props: props ? { ...node.props, ...props } : node.props,
    height: undefined,
  });
const happen = ({ tag, family }, type, what) =>
  after(() => tellApp(family.latest.handle, type, { target: tag, ...what }));
globalThis.nativeFabricUIManager = quiet(
  {
    createNode: (tag, name, _root, props, handle) =>
      make({ tag, name, handle, props: props ?? {}, children: [], family: {} }),
    cloneNode: (node) => copy(node, node.children),
    cloneNodeWithNewChildren: (node, children = []) => copy(node, children),
    cloneNodeWithNewProps: (node, props) => copy(node, node.children, props),
    cloneNodeWithNewChildrenAndProps: (node, children, props) =>
      props ? copy(node, children, props) : copy(node, [], children),
    createChildSet: () => [],
    appendChild: (parent, child) => void parent.children.push(child),
    appendChildToSet: (set, child) => void set.push(child),
    completeRoot(_, children) {
      root = children;
      if (awaited) awaited.isThere = awaited.isMade;
      unmeasured(() => {
        for (const node of root) {
          place(node, 844, 390);
          settle(node, 0, 390);
        }
      });
    },
    registerEventHandler: (tell) => {
      tellApp = tell;
    },
    unstable_DefaultEventPriority: 32,
    unstable_DiscreteEventPriority: 2,
    unstable_getCurrentEventPriority: () => 32,
  },
  () => () => undefined,
);

const isFull = ({ name }) => /SafeAreaProvider|RNSScreen/.test(name);
const isFree = (node) => node.props.position === 'absolute' || isFull(node);
const grows = (node) =>
  isFree(node) ? node.props.bottom !== undefined || isFull(node) : node.props.flex || node.props.flexGrow;
/**
 * A rough layout: things stand below each other or side by side, and what grows gets the room that the others leave.
 * Gives the height. What React hasn't changed isn't placed again.
 */
function place(node, room, width) {
  const { props, name, children } = node;
  if (node.height !== undefined && node.room === room && node.within === width) return node.height;
  const scrolls = /ScrollView/.test(name);
  const isRow = props.flexDirection === 'row';
  const own = props.width > 0 ? props.width : width;
  const given = props.height > 0 ? props.height : grows(node) ? room : 0;
  const { padding = 0, paddingTop = padding, paddingBottom = padding } = props;
  const text = /Paragraph|RCTText/.test(name) && textOf(node).split('\n').length * (props.lineHeight ?? 20);
  let content = text || (/TextInput/.test(name) ? 20 : 0);
  let left = scrolls || isRow ? 0 : Math.max(0, given - paddingTop - paddingBottom);
  for (const isLast of [false, true]) {
    for (const child of children) {
      if (Boolean(grows(child)) !== isLast) continue;
      const height = place(child, isFree(child) ? given : left, own);
      if (isFree(child)) continue;
      content = isRow ? Math.max(content, height) : content + height;
      if (!isRow) left = Math.max(0, left - height);
    }
  }
  let top = paddingTop;
  for (const child of children) {
    settle(child, isFree(child) ? (child.props.top ?? 0) : top, own);
    if (!isFree(child) && !isRow) top += child.height;
  }
  node.height = given || Math.max(paddingTop + content + paddingBottom, props.minHeight ?? 0);
  node.room = room;
  node.within = width;
  return node.height;
}
/** Remembers where a node stands, and tells the app if that has changed. */
function settle(node, y, within) {
  const { props, name, family, height } = node;
  const width = props.width > 0 ? props.width : within;
  const before = boxes.get(family);
  if (before?.[1] === y && before[2] === width && before[3] === height) return;
  boxes.set(family, [0, y, width, height]);
  if (props.onLayout) happen(node, 'topLayout', { layout: { x: 0, y, width, height } });
  if (!before && /SafeAreaProvider/.test(name)) {
    const insets = { top: 47, left: 0, right: 0, bottom: 34 };
    happen(node, 'topInsetsChange', { insets, frame: { x: 0, y: 0, width: 390, height: 844 } });
  }
}

// The user's actions
const all = (nodes) => nodes.flatMap((node) => [node, ...all(node.children)]);
const textOf = ({ props, children }) => props.text ?? children.map(textOf).join('');
const canTap = ({ family }) => family.latest.handle?.stateNode?.canonical?.currentProps?.onClick;
const labelOf = (node) =>
  (node.props.accessibilityLabel ?? textOf(node)).replace(/[\ue000-\uf8ff\ud800-\udfff]/g, '');

const tappable = () => all(root).filter(canTap);
const actions = {
  start: () => callable.AppRegistry().runApplication('main', { rootTag: 11, initialProps: {} }, 1),
  tap(label) {
    const node = unmeasured(() => tappable().findLast((each) => labelOf(each).startsWith(label)));
    if (!node) throw new Error(`No "${label}": ${tappable().map(labelOf).join(' | ')}`);
    const touch = { identifier: 0, pageX: 50, pageY: 50, timestamp: Date.now(), target: node.tag };
    happen(node, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
    happen(node, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
  },
  write(text) {
    const field = unmeasured(() => all(root).findLast(({ name }) => /TextInput/.test(name)));
    happen(field, 'topChange', { text, eventCount: text.length });
  },
};

/** Leaves garbage of any size: else the engine would free its memory in the same step of every round. */
function litter() {
  let last;
  for (let left = 60_000 * Math.random(); left > 0; left--) last = [last?.length];
}

/** What the engine does from here on is the app's own code, and counts for its start. A phone has used no memory then. */
gc();
let start = worked();
/**
 * Runs these steps one after the other. For each, prints how long the engine works until its text appears, and its
 * longest work without a pause, including what follows soon after.
 */
globalThis.use = (steps) => {
  for (const [, action, what, text] of steps) {
    awaited = { text };
    const limit = Date.now() + 20_000;
    actions[action](what);
    live(() => awaited.isThere || Date.now() > limit);
    if (!awaited.isThere) throw new Error(`No "${text}": ${root.map(textOf).join(' ')}`);
    const work = worked() - start;
    const rested = Date.now() + 2000;
    after(() => {}, 2000);
    live(() => Date.now() >= rested);
    print(`${work} ${longest}`);
    longest = 0;
    litter();
    start = worked();
  }
};
