/*
 * Runs the Android bundle inside Node and plays the phone's native side for it. Calls from the app
 * reach mocked modules, while its HTTP requests and web sockets go over the real network. React
 * hands its finished view trees to the mocked screen, where a test reads them, and events fired by
 * the test go back through the handler that React registered. Errors noticed on the way collect in
 * one shared set of faults. Timers and sockets are tracked so that ending the app stops them, and
 * the two stores can then be passed to the next start.
 */
import { webcrypto } from 'node:crypto';
import vm from 'node:vm';
import { WebSocket } from 'ws';

/** A native view that the app has rendered, with React Native's name for it. */
export interface View {
  name: string;
  props: Record<string, unknown>;
  children: View[];
  /**
   * Sent as the target of each event. Clones keep it along with the handle, so a view taken from
   * an earlier tree can still receive events.
   */
  tag: number;
  /** React's instance handle, which events of the view carry. */
  handle: unknown;
}

/** The data that stays on the phone when the app is closed. */
interface Stores {
  storage: Map<string, string>;
  secrets: Map<string, string>;
}

/**
 * Both stores are optional: leaving them out starts the app with empty storage, as after a fresh
 * installation.
 */
interface Installed extends Partial<Stores> {
  /** The production bundle, without byte code. */
  bundle: vm.Script;
  /** The app's manifest, which the package carries. */
  manifest: object;
}

export interface RunningApp extends Stores {
  /** Errors in the log, the error page, and texts outside a text element, which crash on Android. */
  faults: Set<string>;
  views(): View[];
  /** An event of a view, for instance `topClick`. */
  fire(view: View, type: string, event?: object): void;
  /**
   * Stops timers and closes sockets. The stores stay readable, so they can be given to another
   * start.
   */
  end(): void;
}

type Callback = (...values: unknown[]) => void;
type Emit = (name: string, event?: object) => void;
/**
 * The app registers a function that returns the object, not the object itself, so each use has to
 * call it first.
 */
type Callable = () => Record<'emit' | 'runApplication', Callback>;

/**
 * Physical pixels, while FRAME is in layout units: 1080 / 3 = 360 and 2340 / 3 = 780. Change the
 * two together.
 */
const WINDOW = { width: 1080, height: 2340, scale: 3, fontScale: 1, densityDpi: 480 };
const FRAME = { x: 0, y: 0, width: 360, height: 780 };
const INSETS = { top: 24, bottom: 0, left: 0, right: 0 };

/**
 * Starts the app in a separate JavaScript context, with mocks of all native modules. Using a module that isn't listed
 * here is a fault: add it with the functions that the app calls. There is no layout, and embedded pages stay empty.
 */
export function startApp({ bundle, manifest, ...stored }: Installed): RunningApp {
  // Copies, so that a restarted app doesn't write into the maps of the run before it.
  const storage = new Map(stored.storage);
  const secrets = new Map(stored.secrets);
  const faults = new Set<string>();
  const callables = new Map<string, Callable>();
  const timers = createTimers();
  const screen = createScreen(faults, timers);
  const blobs = createBlobs();
  // The emitter is looked up at each event because the bundle registers it only later, while it
  // runs. Events before that are dropped.
  const sockets = createSockets((name, event) => callables.get('RCTDeviceEventEmitter')?.().emit(name, event));

  const modules: Record<string, object | null> = {
    ...reactNativeModules(timers),
    RNCAsyncStorage: asyncStorage(storage),
    WebSocketModule: sockets.module,
    ...blobs.modules,
  };
  const nativeModule = (name: string) => {
    // The check is for the key, not the value: a module listed as null counts as known and is
    // handed out as null without a fault.
    if (!(name in modules)) faults.add(`The app uses a native module that has no mock: ${name}`);
    return modules[name];
  };

  // A new context has the language's own globals but no timers, encoders or console of Node, so
  // whatever else the bundle needs has to be given here.
  const engine = vm.createContext({
    ...timers.globals,
    ...{ TextEncoder, atob, btoa },
    RN$Bridgeless: true,
    // Otherwise React Native uses promises of its own, which swallow unhandled rejections; with these the test fails.
    HermesInternal: { hasPromise: () => true, enablePromiseRejectionTracker() {} },
    __turboModuleProxy: nativeModule,
    nativeModuleProxy: new Proxy({}, { get: (_, name) => nativeModule(String(name)) }),
    nativeFabricUIManager: screen.uiManager,
    nativeRuntimeScheduler: createScheduler(timers),
    nativePerformanceNow: () => performance.now(),
    nativeLoggingHook: (text: string, level: number) => {
      if (level >= LOG_ERROR) faults.add(`The log has an error: ${text}`);
    },
    RN$registerCallableModule: (name: string, callable: Callable) => callables.set(name, callable),
    expo: {
      ...{ EventEmitter, NativeModule: EventEmitter, SharedObject, SharedRef: SharedObject },
      modules: expoModules({ manifest, secrets, keepBlob: blobs.keep }),
      getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
    },
  });
  // This has to come before the bundle, which may look for these at load. The context has an
  // Array.prototype of its own, so the test process keeps its method.
  vm.runInContext('globalThis.window = globalThis; delete Array.prototype.toSorted;', engine); // Hermes has none
  // Running the bundle fills the callables. The start below finds AppRegistry only after that, and
  // without it would silently do nothing.
  bundle.runInContext(engine);
  const parameters = { rootTag: 1, initialProps: {}, fabric: true, concurrentRoot: true };
  callables.get('AppRegistry')?.().runApplication('main', parameters, 1);

  return {
    ...{ storage, secrets, faults },
    views: screen.views,
    fire: screen.fire,
    end() {
      timers.end();
      sockets.end();
    },
  };
}

const LOG_ERROR = 3;

/** Timers that are cleared when the app ends. */
function createTimers() {
  const running = new Set<NodeJS.Timeout>();
  // A response that arrives after the end may still make the app set a timer. The flag gets such a
  // timer cleared at once; otherwise an interval could keep the process alive.
  let hasEnded = false;
  const keep = (timer: NodeJS.Timeout) => {
    if (hasEnded) clearTimeout(timer);
    else running.add(timer);
    return timer;
  };
  const later = (callback: Callback, ms?: number, ...values: unknown[]) => keep(setTimeout(callback, ms, ...values));
  const repeat = (callback: Callback, ms?: number, ...values: unknown[]) => keep(setInterval(callback, ms, ...values));
  const stop = (timer?: NodeJS.Timeout) => {
    // In Node this clears intervals as well, so one function serves timeouts, intervals and
    // animation frames.
    clearTimeout(timer);
    if (timer) running.delete(timer);
  };
  return {
    later,
    globals: {
      ...{ setTimeout: later, clearTimeout: stop, setInterval: repeat, clearInterval: stop },
      requestAnimationFrame: (callback: Callback) => later(() => callback(performance.now()), 16),
      cancelAnimationFrame: stop,
    },
    end() {
      hasEnded = true;
      // The set also holds timeouts that have already fired; clearing those has no effect.
      for (const timer of running) clearTimeout(timer);
    },
  };
}
type Timers = ReturnType<typeof createTimers>;

/**
 * A callback may return another function when it has work left, and that function becomes the
 * task's next callback.
 */
interface Task {
  callback?: (isLate: boolean) => Task['callback'] | null;
}

/** Without this scheduler React renders in microtasks, which can starve timers and responses. */
const createScheduler = ({ later }: Timers) => ({
  ...{ unstable_ImmediatePriority: 1, unstable_UserBlockingPriority: 2, unstable_NormalPriority: 3 },
  ...{ unstable_LowPriority: 4, unstable_IdlePriority: 5 },
  // The priority is ignored: tasks run in the order in which their timers fire.
  unstable_scheduleCallback(_priority: number, callback: Task['callback']) {
    const task: Task = { callback };
    const run = () => {
      // A cancelled task has no callback, so nothing runs and nothing is scheduled again. If the
      // callback returns a function, that is stored and gets a timer of its own; if it returns
      // null, the task is finished.
      task.callback = task.callback?.(false) ?? undefined;
      if (task.callback) later(run);
    };
    // Goes through a timer even for the first run, so the caller has the task, and can cancel it,
    // before its callback starts.
    later(run);
    return task;
  },
  unstable_cancelCallback(task: Task) {
    task.callback = undefined;
  },
  unstable_getCurrentPriorityLevel: () => 3,
  unstable_now: () => performance.now(),
  unstable_requestPaint() {},
  // React is never asked to pause, so a render isn't cut into slices. Other timers get their turn
  // between tasks.
  unstable_shouldYield: () => false,
});

// ---- React Native's modules, and those of its libraries ----

const constants = (values: object) => ({ getConstants: () => values });
/** Methods that do nothing in the mock. */
const silent = (...names: string[]) => Object.fromEntries(names.map((name) => [name, () => {}]));

/** Optional modules that the app looks for but phones don't have. */
const ABSENT = [
  ...['EXDevLauncher', 'ExpoGo', 'ExpoUpdates', 'FrameRateLogger', 'LinkingManager', 'NativePerformanceCxx'],
  ...['NativeUnimoduleProxy', 'PlatformLocalStorage', 'RNC_AsyncSQLiteDBStorage'],
];

const reactNativeModules = ({ later }: Timers) => ({
  ...Object.fromEntries(ABSENT.map((name) => [name, null])),
  AppState: {
    ...constants({ initialAppState: 'active' }),
    getCurrentAppState: (answer: Callback) => answer({ app_state: 'active' }),
  },
  Appearance: { ...silent('setColorScheme'), getColorScheme: () => 'light' },
  DeviceEventManager: silent('invokeDefaultBackPressHandler'),
  DeviceInfo: constants({
    Dimensions: { windowPhysicalPixels: WINDOW, screenPhysicalPixels: WINDOW },
    isEdgeToEdge: true,
  }),
  ExceptionsManager: silent('reportException'), // the log has them too
  I18nManager: constants({ isRTL: false, localeIdentifier: 'zh_CN' }),
  ImageLoader: {},
  IntentAndroid: {},
  KeyboardObserver: {},
  ModalManager: {},
  NativeAnimatedModule: {
    ...silent('createAnimatedNode', 'updateAnimatedNodeConfig', 'dropAnimatedNode', 'restoreDefaultValues', 'getValue'),
    ...silent('connectAnimatedNodes', 'disconnectAnimatedNodes', 'connectAnimatedNodeToShadowNodeFamily'),
    ...silent('connectAnimatedNodeToView', 'disconnectAnimatedNodeFromView', 'stopAnimation'),
    ...silent('startListeningToAnimatedNodeValue', 'stopListeningToAnimatedNodeValue', 'setAnimatedNodeValue'),
    ...silent('setAnimatedNodeOffset', 'flattenAnimatedNodeOffset', 'extractAnimatedNodeOffset'),
    ...silent('addAnimatedEventToView', 'removeAnimatedEventFromView', 'startOperationBatch', 'finishOperationBatch'),
    // Skips the frames in between: whatever its length, an animation reports after 50 ms that it
    // has finished at its target value. Code that waits for the end of an animation depends on
    // this answer.
    startAnimatingNode: (_id: number, _node: number, { toValue }: { toValue?: number }, end: Callback) =>
      later(() => end({ finished: true, value: toValue }), 50),
  },
  NativeDOMCxx: {
    linkRootNode: () => ({}),
    // There is no layout to measure, so each view is said to be 360 wide and 40 high at the
    // origin. The answer comes through a timer, after the call has returned.
    measure: (_view: View, answer: Callback) => later(() => answer(0, 0, FRAME.width, 40, 0, 0)),
    measureInWindow: (_view: View, answer: Callback) => later(() => answer(0, 0, FRAME.width, 40)),
  },
  NativeMicrotasksCxx: { queueMicrotask },
  NativeReactNativeFeatureFlagsCxx: {},
  PlatformConstants: constants({
    ...{ reactNativeVersion: { major: 0, minor: 85, patch: 3 }, Version: 34, Release: '14', uiMode: 'normal' },
    ...{ Model: 'Test', Brand: 'Test', Manufacturer: 'Test' },
  }),
  RNCSafeAreaContext: constants({ initialWindowMetrics: { insets: INSETS, frame: FRAME } }),
  RNCWebViewModule: {},
  RNSModule: {},
  SoundManager: silent('playTouchSound'),
  SourceCode: constants({ scriptURL: 'file:///index.android.bundle' }),
  StatusBarManager: {
    ...constants({ HEIGHT: INSETS.top }),
    ...silent('setColor', 'setTranslucent', 'setStyle', 'setHidden'),
  },
});

/**
 * Works on the map it is given, so whoever holds the map sees each write at once. The callbacks
 * get null as their first value, which stands for no error, and are called before the method
 * returns.
 */
const asyncStorage = (storage: Map<string, string>) => ({
  multiGet(keys: string[], answer: Callback) {
    // A key without a value yields null, not undefined: with only "a" stored as "1", asking for
    // "a" and "b" gives [["a", "1"], ["b", null]].
    const entries = keys.map((key) => [key, storage.get(key) ?? null]);
    answer(null, entries);
  },
  multiSet(entries: [string, string][], answer: Callback) {
    for (const [key, text] of entries) storage.set(key, text);
    answer(null);
  },
  multiRemove(keys: string[], answer: Callback) {
    for (const key of keys) storage.delete(key);
    answer(null);
  },
  getAllKeys: (answer: Callback) => answer(null, [...storage.keys()]),
});

/** Blobs that the app has loaded, by id. */
function createBlobs() {
  const blobs = new Map<string, Uint8Array>();
  return {
    // The app gets only the id; the bytes stay here until the file reader asks for them by that
    // id.
    keep(bytes: Uint8Array) {
      const id = webcrypto.randomUUID();
      blobs.set(id, bytes);
      return id;
    },
    modules: {
      BlobModule: silent('createFromParts'),
      FileReaderModule: {
        // An unknown id gives a data URL with no content instead of an error.
        readAsDataURL: async ({ blobId, type }: { blobId: string; type: string }) =>
          `data:${type};base64,${Buffer.from(blobs.get(blobId) ?? []).toString('base64')}`,
      },
    },
  };
}

function createSockets(emit: Emit) {
  const sockets = new Map<number, WebSocket>();
  return {
    module: {
      // The app chooses the id, and every event carries it back, which is how the app tells its
      // sockets apart.
      connect(url: string, protocols: string[] | null, { headers }: { headers?: Record<string, string> }, id: number) {
        const socket = new WebSocket(url, protocols ?? [], { headers });
        // Stored before the connection is open, so that the app can also close a socket that is
        // still connecting.
        sockets.set(id, socket);
        socket.on('open', () => emit('websocketOpen', { id, protocol: '' }));
        socket.on('message', (data) => emit('websocketMessage', { id, type: 'text', data: String(data) }));
        socket.on('close', (code, reason) => emit('websocketClosed', { id, code, reason: String(reason) }));
        socket.on('error', ({ message }) => emit('websocketFailed', { id, message }));
      },
      send: (text: string, id: number) => sockets.get(id)?.send(text),
      close: (code: number, reason: string, id: number) => sockets.get(id)?.close(code, reason),
    },
    end() {
      for (const socket of sockets.values()) {
        // The app's listeners go first, so that ending a socket sends no more events into an app
        // that is over. The empty error listener is needed because Node throws an error event that
        // nobody listens to.
        socket.removeAllListeners().on('error', () => {}); // a socket that is still connecting reports its end
        socket.terminate();
      }
    },
  };
}

// ---- Expo's modules ----

class EventEmitter {
  private listeners = new Map<string, Set<Callback>>();

  addListener(name: string, listener: Callback) {
    // Listeners are kept in a set, so adding the same function twice under one name keeps it once,
    // and a single removal takes it away.
    const listeners = this.listeners.get(name) ?? new Set();
    this.listeners.set(name, listeners.add(listener));
    return { remove: () => listeners.delete(listener) };
  }
}

class SharedObject extends EventEmitter {
  release() {}
}

/**
 * The app creates this object before the request is sent and hands it to the request, which fills
 * in both fields. The getters read the current answer, so they show the real status only once the
 * request's start has resolved.
 */
class NativeResponse extends SharedObject {
  answer = Response.error();
  body = new ArrayBuffer();

  get status() {
    return this.answer.status;
  }
  get statusText() {
    return this.answer.statusText;
  }
  get url() {
    return this.answer.url;
  }
  /**
   * A list of name and value pairs, such as [["content-type", "application/json"]].
   */
  get _rawHeaders() {
    return [...this.answer.headers];
  }
  /**
   * Hands over the whole body in one piece, since it has been read completely by then.
   */
  startStreaming = async () => new Uint8Array(this.body);
  arrayBuffer = async () => this.body;
  text = async () => new TextDecoder().decode(this.body);
}

class NativeRequest extends SharedObject {
  private controller = new AbortController();

  constructor(private response: NativeResponse) {
    super();
  }
  async start(url: string, request: RequestInit, body: Uint8Array | null) {
    const { signal } = this.controller;
    // An empty body has to become undefined: fetch rejects a GET request that has any body, even
    // one of no bytes.
    const answer = await fetch(url, { ...request, signal, body: body?.length ? Buffer.from(body) : undefined });
    // The body is read in full before start resolves, so the response's methods can return it any
    // number of times, although a fetch body can be read only once.
    this.response.body = await answer.arrayBuffer();
    this.response.answer = answer;
  }
  /**
   * Aborting makes a running fetch, and with it the promise from start, reject.
   */
  cancel = () => this.controller.abort();
}

/** The file that the customer picks in the document picker. */
const PICKED = { uri: 'file:///cache/proof.pdf', name: '凭证.pdf', mimeType: 'application/pdf', bytes: '%PDF-1.4' };

/**
 * The answer to both looking up and requesting the location permission, so the app runs as if the
 * customer had declined.
 */
const refused = async () => ({ status: 'denied', granted: false, canAskAgain: true, expires: 'never' });

interface ExpoParts {
  manifest: object;
  secrets: Map<string, string>;
  keepBlob: (bytes: Uint8Array) => string;
}

function expoModules({ manifest, secrets, keepBlob }: ExpoParts) {
  const modules = {
    ExpoAsset: { downloadAsync: async (url: string) => url },
    ExpoCrypto: {
      getRandomValues: (array: Uint8Array) => void webcrypto.getRandomValues(array),
    },
    ExpoCryptoAES: { EncryptionKey: SharedObject, SealedData: SharedObject },
    ExpoDevice: { isDevice: true, brand: 'Test', modelName: 'Test', osName: 'Android', osVersion: '14' },
    ExpoDocumentPicker: {
      // The size is the length of the text, which equals its bytes only while the content is plain
      // ASCII, as the 8 characters are here.
      getDocumentAsync: async () => ({ canceled: false, assets: [{ ...PICKED, size: PICKED.bytes.length }] }),
    },
    ExpoFetchModule: {
      ...{ NativeRequest, NativeResponse },
      unstable_createBlobData: async (bytes: Uint8Array) => keepBlob(bytes),
    },
    ExpoFontLoader: { getLoadedFonts: () => [], loadAsync: async () => {} },
    ExpoFontUtils: {},
    ExpoLinearGradient: {},
    ExpoLocation: { getForegroundPermissionsAsync: refused, requestForegroundPermissionsAsync: refused },
    ExpoNavigationBar: silent('setStyle', 'setHidden'),
    ExpoNetwork: {
      getNetworkStateAsync: async () => ({ type: 'WIFI', isConnected: true, isInternetReachable: true }),
    },
    ExpoSecureStore: {
      getValueWithKeyAsync: async (key: string) => secrets.get(key) ?? null,
      // The value comes before the key here, the other way round from the map's own method.
      setValueWithKeyAsync: async (text: string, key: string) => void secrets.set(key, text),
      deleteValueWithKeyAsync: async (key: string) => void secrets.delete(key),
    },
    ExpoSplashScreen: silent('hide', 'preventAutoHideAsync', 'setOptions'),
    ExpoSystemUI: silent('setBackgroundColorAsync'),
    ExponentConstants: { manifest, executionEnvironment: 'bare' },
    FileSystem: {
      cacheDirectory: 'file:///cache/',
      FileSystemDirectory: class {
        exists = false;
        validatePath() {}
      },
      FileSystemFile: class {
        validatePath() {}
        /**
         * Gives the content of the picked file whatever path the object was made with.
         */
        bytes = async () => new TextEncoder().encode(PICKED.bytes);
      },
    },
  };
  // Each module becomes an event emitter as well, so the app can add listeners to any of them,
  // including those listed as empty.
  return Object.fromEntries(
    Object.entries(modules).map(([name, members]) => [name, Object.assign(new EventEmitter(), members)]),
  );
}

// ---- The screen ----

const TEXTS = ['RCTText', 'RCTVirtualText'];
/**
 * Compared with the whole text of a view, so it has to match the title on the app's error page
 * exactly.
 */
const ERROR_PAGE = '应用出现错误';

function createScreen(faults: Set<string>, { later }: Timers) {
  let roots: View[] = [];
  // Does nothing until React registers its handler, so an event fired before that is lost.
  let dispatch: (handle: unknown, type: string, event: object) => void = () => {};
  const fire = (view: View, type: string, event = {}) => dispatch(view.handle, type, { target: view.tag, ...event });

  /** Reports the size of the screen and of views, which the app waits for before it renders its pages. */
  const layOut = (view: View) => {
    // The provider has an event of its own for insets and doesn't rely on onLayout, so a view of
    // this kind can get both events.
    if (view.name === 'RNCSafeAreaProvider') fire(view, 'topInsetsChange', { insets: INSETS, frame: FRAME });
    if (view.props.onLayout) fire(view, 'topLayout', { layout: { ...FRAME, height: 600 } });
  };

  // Walks the whole tree after each commit, so a fault is noted even if the next commit removes it
  // from the screen. The set keeps repeated messages once.
  const examine = (view: View, parent?: View) => {
    const { text } = view.props;
    if (text === ERROR_PAGE) faults.add('The error page is open');
    // A raw text without any parent counts too, since the missing name becomes an empty string,
    // which isn't in the list.
    if (view.name === 'RCTRawText' && !TEXTS.includes(parent?.name ?? '')) {
      faults.add(`A text is outside a text element: "${text}"`);
    }
    for (const child of view.children) examine(child, view);
  };

  const uiManager = {
    ...silent('dispatchCommand', 'setNativeProps', 'sendAccessibilityEvent'),
    registerEventHandler(handler: typeof dispatch) {
      dispatch = handler;
    },
    createNode(tag: number, name: string, _root: number, props: object, handle: unknown): View {
      const view = { tag, name, props: { ...props }, handle, children: [] };
      // Waits for a timer because React creates nodes in the middle of rendering, when an event
      // would come too early. Only creation triggers this: a clone isn't laid out again, even if
      // it gains onLayout.
      later(() => layOut(view));
      return view;
    },
    // The clone shares its list of children with the original, so a child may be appended only to
    // a new node or to one of the clones below that start with an empty list.
    cloneNode: (view: View): View => ({ ...view }),
    // New props are laid over the old ones, so a prop that isn't mentioned keeps its value.
    cloneNodeWithNewProps: (view: View, props: object): View => ({ ...view, props: { ...view.props, ...props } }),
    cloneNodeWithNewChildren: (view: View): View => ({ ...view, children: [] }), // the children are appended afterwards
    cloneNodeWithNewChildrenAndProps: (view: View, props: object): View => ({
      ...view,
      children: [],
      props: { ...view.props, ...props },
    }),
    appendChild(parent: View, child: View) {
      parent.children.push(child);
      return parent;
    },
    createChildSet: (): View[] => [],
    appendChildToSet: (set: View[], child: View) => void set.push(child),
    // React passes the complete list of top views at each commit. It replaces the former one, so a
    // test has to ask for the views again to see a change.
    completeRoot(_root: number, set: View[]) {
      roots = set;
      for (const root of roots) examine(root);
    },
  };
  return { uiManager, fire, views: () => roots };
}
