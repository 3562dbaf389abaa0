/**
 * Measures the app on the made-up phone of `phone/device.js`, in an engine that has no timers. Waiting takes no time: the
 * clock jumps to the next timer. What the phone itself does, such as encryption and layout, takes no time either.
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
  NitroModulesProxy: {
    version: NITRO_VERSION,
    createHybridObject: () => ({ createCipher: () => ({ setAutoPadding() {}, update: (bytes) => bytes }) }),
  },
});

const disk = {};
for (const [name, letters] of Object.entries(STORED.files))
  disk[`file:///doc/${name}`] = Uint8Array.from(letters, (letter) => letter.charCodeAt(0));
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
const device = makeDevice({
  ...{ after, cancel, soon, disk, aside: unmeasured },
  expo: {
    ExponentImagePicker: {
      launchCameraAsync: async () => ({ canceled: false, assets: [given('file:///cache/photo.jpeg')] }),
    },
    ExpoImageManipulator: { manipulate: () => darkroom },
    ExpoSecureStore: { getValueWithKeyAsync: async (name) => STORED.secrets[name] ?? null },
    ExpoCrypto: { getRandomValues: (bytes) => bytes.fill(7) },
  },
});

/** The text that must appear before the next step. */
let awaited;
device.onView = ({ props }) => {
  if (awaited && (props.text ?? props.source?.[0]?.uri)?.includes(awaited.text)) awaited.isMade = true;
};
device.onPicture = () => {
  if (awaited) awaited.isThere = awaited.isMade;
};

const tappable = () => device.find((node) => device.propsOf(node).onClick);
const actions = {
  start: device.openScreens,
  tap(label) {
    const node = unmeasured(() => tappable().findLast((each) => device.labelOf(each).startsWith(label)));
    if (!node) throw new Error(`No "${label}": ${tappable().map(device.labelOf).join(' | ')}`);
    device.tap(node);
  },
  write(text) {
    const field = unmeasured(() => device.find(({ name }) => /TextInput/.test(name)).at(-1));
    device.happen(field, 'topChange', { text, eventCount: text.length });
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
    if (!awaited.isThere) throw new Error(`No "${text}": ${device.root.map(device.textOf).join(' ')}`);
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
