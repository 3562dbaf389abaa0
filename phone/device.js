/**
 * A made-up phone for the app's bundle: the modules of its system, its files and its screen are plain objects. It runs in
 * the same engine as the app, before it. Functions of the system that aren't named here do nothing.
 *
 * `Phone.ts` makes one to test the app, `bench/engine/measure.js` one to measure it. They give
 * - `after(task, ms)` and `cancel(id)`: the phone's clock,
 * - `soon(task)`: runs a task once the present one has ended,
 * - `disk`: the files, by their addresses,
 * - `system` and `expo`: modules, or functions of them, that only they need,
 * - `aside(work)`: does what isn't the app's own work, such as layout.
 */
globalThis.makeDevice = ({ after, cancel, soon, disk, system, expo, aside }) => {
  // The modules of React Native
  const quiet = (known, unknown = () => undefined) =>
    new Proxy(known, {
      get: (of, name) =>
        name in of || typeof name === 'symbol' || name === 'then' ? of[name] : unknown(name),
    });
  const constants = (values) => ({ getConstants: () => values });
  const size = { width: 390, height: 844, scale: 3, fontScale: 1 };
  const animations = {
    startAnimatingNode: (_id, _tag, { toValue }, end) =>
      after(() => end({ finished: true, value: toValue }), 200),
    getValue: (_tag, tell) => tell(0),
  };
  const no = (tell) => tell(false);
  const known = {
    PlatformConstants: constants({
      reactNativeVersion: { major: 0, minor: 86, patch: 3 },
      Version: 35,
      osVersion: '26.0',
      interfaceIdiom: 'phone',
    }),
    DeviceInfo: constants({ Dimensions: { window: size, screen: size } }),
    SourceCode: constants({ scriptURL: 'assets://index.android.bundle' }),
    I18nManager: constants({ isRTL: false, localeIdentifier: 'pt_BR' }),
    AppState: constants({ initialAppState: 'active' }),
    StatusBarManager: constants({ HEIGHT: 47 }),
    AccessibilityInfo: { isReduceMotionEnabled: no, isTouchExplorationEnabled: no },
    AccessibilityManager: { getCurrentReduceMotionState: no, getCurrentVoiceOverState: no },
    NativeMicrotasksCxx: { queueMicrotask: soon },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (task) => after(() => task({ timeRemaining: () => 10 })),
      cancelIdleCallback: cancel,
    },
    NativeReactNativeFeatureFlagsCxx: quiet({}, (name) => () => (name.endsWith('Ratio') ? 0 : false)),
    IntentAndroid: { getInitialURL: async () => null },
    LinkingManager: { getInitialURL: async () => null },
    // Android gives an object, iPhones a list.
    ImageLoader: { getSize: async () => Object.assign([300, 100], { width: 300, height: 100 }) },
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
    ...system,
  };
  const ABSENT =
    /^(ExpoGo|EXDev|ExpoDev|EXUpdates|NativeUnimodule|.*RNFB|Native(React|Perf|Fantom|Mutation|Inter|View))/;
  const modules = {};
  function systemModule(name) {
    if (!(name in modules)) {
      const module = known[name] ?? (ABSENT.test(name) ? undefined : {});
      modules[name] = module
        ? quiet(module, (of) => (of === 'getConstants' ? () => ({}) : () => undefined))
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
    nativeRuntimeScheduler: {
      unstable_scheduleCallback: (_, task) => after(task),
      unstable_cancelCallback: cancel,
      unstable_shouldYield: () => false,
      unstable_requestPaint() {},
      unstable_now: Date.now,
      unstable_getCurrentPriorityLevel: () => 3,
      unstable_ImmediatePriority: 1,
      unstable_UserBlockingPriority: 2,
      unstable_NormalPriority: 3,
      unstable_LowPriority: 4,
      unstable_IdlePriority: 5,
    },
  });

  // The modules of Expo
  const { EventEmitter, NativeModule, SharedObject, SharedRef } = ExpoCore;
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
      return new Uint8Array(disk[this.uri]);
    }
    /** From then on, this object stands for the file at its new place. */
    moveSync(to) {
      disk[to.uri] = disk[this.uri];
      delete disk[this.uri];
      this.uri = to.uri;
    }
    /**
     * An open file can be read even after others have moved or deleted it. Bytes are only written at the end: the app
     * needs nothing else while the disk isn't full.
     */
    open() {
      const { uri } = this;
      const opened = disk[uri];
      return {
        offset: 0,
        readBytes(length) {
          const bytes = aside(() => new Uint8Array(opened.subarray(this.offset, this.offset + length)));
          this.offset += bytes.length;
          return bytes;
        },
        writeBytes: (bytes) =>
          aside(() => {
            const all = new Uint8Array(disk[uri].length + bytes.length);
            all.set(disk[uri]);
            all.set(bytes, disk[uri].length);
            disk[uri] = all;
          }),
        close() {},
      };
    }
  }
  class Directory extends Path {
    get exists() {
      return this.listAsRecords().length > 0;
    }
    listAsRecords() {
      const folder = this.uri.replace(/\/?$/, '/');
      const inside = Object.keys(disk).filter((uri) => uri.startsWith(folder));
      return inside.map((uri) => ({ uri, isDirectory: uri.includes('/', folder.length) }));
    }
  }
  const expoKnown = {
    FileSystem: {
      FileSystemFile: class extends Path {},
      FileSystemDirectory: Directory,
      documentDirectory: 'file:///doc/',
      cacheDirectory: 'file:///cache/',
      availableDiskSpace: 1e10,
    },
    ExpoCryptoAES: { EncryptionKey: class {}, SealedData: class {} },
    ExpoLocalization: { getLocales: () => [{ languageTag: 'pt-BR', languageCode: 'pt', regionCode: 'BR' }] },
    ExpoApplication: { nativeApplicationVersion: '1.0.0', nativeBuildVersion: '1' },
    ExpoFontLoader: { getLoadedFonts: () => [] },
    ...expo,
  };
  const granted = { granted: true, status: 'granted' };
  const METHOD =
    /Async$|^(get|set|add|remove|is|show|hide|define|prevent|internal|register|notify|start|stop)/;
  const asked = (name) => async () => (/Permission/.test(name) ? granted : /^getAll/.test(name) ? [] : null);
  const expoModules = {};
  function expoModule(name) {
    if (/Updates|ExpoGo|DevLauncher|DevMenu|Topic|FontUtils|NativeModulesProxy/.test(String(name)))
      return undefined;
    expoModules[name] ??= quiet(
      Object.assign(new NativeModule(), { __expo_module_name__: name }, expoKnown[name]),
      (of) => (METHOD.test(of) ? asked(of) : undefined),
    );
    return expoModules[name];
  }
  globalThis.expo = {
    EventEmitter,
    NativeModule,
    SharedObject,
    SharedRef,
    uuidv4: () => '00000000-0000-4000-8000-000000000000',
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
    modules: new Proxy({}, { get: (_, name) => expoModule(name) }),
  };

  // The screen
  let root = [];
  /** Android can close the app's screens and open new ones in the same running app. */
  let surface = 1;
  let tellApp;
  const boxes = new WeakMap();
  const boxOf = ({ family }) => boxes.get(family) ?? [0, 0, 390, 60];
  const device = {
    /** Hears of each view that the app makes or changes, and of each finished picture. */
    onView(_node) {},
    onPicture() {},
    /** Hears of what the app asks of a view, such as another text. */
    onCommand(_node, _command, _data) {},
    get root() {
      return root;
    },
    openScreens() {
      surface += 10;
      callable.AppRegistry().runApplication('main', { rootTag: surface, initialProps: {} }, 1);
    },
    closeScreens: () => RN$stopSurface(surface),
    /** Tells the app of an event of the system. */
    emit: (event, data) => callable.RCTDeviceEventEmitter().emit(event, data),
    expoModule,
    happen,
    textOf,
    labelOf,
    propsOf,
    tap,
    find: (is) => all(root).filter(is),
  };
  function make(node) {
    device.onView(node);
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
  function happen({ tag, family }, type, what) {
    after(() => tellApp(family.latest.handle, type, { target: tag, ...what }));
  }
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
      completeRoot(of, children) {
        if (of !== surface) return;
        root = children;
        device.onPicture();
        aside(() => {
          for (const node of root) {
            place(node, 844, 390);
            settle(node, 0, 390);
          }
        });
      },
      dispatchCommand: (...of) => device.onCommand(...of),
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

  // What people see and do
  function all(nodes) {
    return nodes.flatMap((node) => [node, ...all(node.children)]);
  }
  function textOf({ props, children }) {
    return props.text ?? children.map(textOf).join('');
  }
  function labelOf(node) {
    // Of a field without a name, people hear the hint.
    return (node.props.accessibilityLabel ?? (node.props.placeholder || textOf(node)))
      .replace(/[\ue000-\uf8ff\ud800-\udfff]/g, '')
      .trim();
  }
  /** What the app has given to a view, with its functions. */
  function propsOf({ family }) {
    return family.latest.handle?.stateNode?.canonical?.currentProps ?? {};
  }
  function tap(node) {
    const touch = { identifier: 0, pageX: 50, pageY: 50, timestamp: Date.now(), target: node.tag };
    happen(node, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
    happen(node, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
  }
  return device;
};
