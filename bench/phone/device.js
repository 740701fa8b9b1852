// A phone below the app's scripts, with as little as a start needs. Any other native function can
// be called too, and answers nothing.

/** Runs in the world of the bundle, beside it: all that it uses from outside comes as `host`. */
export function playDevice(host) {
  // `run.ts` evaluates this function from its source text inside the bundle's context, so
  // `globalThis` is the app's global object. A reference to an import or to a constant outside the
  // function would throw there.
  const world = globalThis;
  // React Native replaces `Promise` later; this one is the engine's own.
  const settled = Promise.resolve();
  const nothing = () => {};
  const soon = (value) => new Promise((done) => world.setTimeout(() => done(value), 1));
  // An awaited object with a `then` function counts as a promise, and one whose `then` is
  // `nothing` would never settle. `JSON.stringify` would likewise call a made-up `toJSON`. These
  // keys, and symbols, therefore stay undefined unless an object has them itself.
  const isName = (key) => typeof key === 'string' && !['then', 'toJSON', '$$typeof'].includes(key);

  /** An object that has every method; `own` are those that matter. */
  const everything = (own = {}, unnamed = () => nothing) =>
    new Proxy(own, {
      // A missing member is made on first use and stored, so later reads give the same function.
      // The test is `in`, not the value: an entry that was made as undefined stays undefined, and
      // inherited members, such as those of an emitter class, are kept.
      get(held, key) {
        if (!(key in held) && isName(key)) held[key] = unnamed(key);
        return held[key];
      },
    });
  const constants = (values, own) => everything({ getConstants: () => values, ...own });
  const subscription = () => ({ remove: nothing });

  // The modules of React Native, and of packages that build on its own.

  const window = { width: 390, height: 844, scale: 3, fontScale: 1 };
  const frame = { x: 0, y: 0, width: 390, height: 844 };
  const box = [0, 0, 390, 844];
  const insets = { top: 24, bottom: 24, left: 0, right: 0 };
  const version = { major: 0, minor: 88, patch: 2 };
  const emit = (name, body) => world.__rctDeviceEventEmitter.emit(name, body);

  const modules = {
    AccessibilityInfo: everything({}, () => (tell) => typeof tell === 'function' && tell(false)),
    AppState: constants(
      { initialAppState: 'active' },
      { getCurrentAppState: (tell) => tell({ app_state: 'active' }) },
    ),
    Appearance: everything({ getColorScheme: () => 'dark' }),
    BlobModule: constants({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: null }),
    DeviceInfo: constants({ Dimensions: { window, screen: window } }),
    ExceptionsManager: everything({ reportException: ({ message }) => host.fail(message) }),
    ExpoModulesCore: everything(),
    I18nManager: constants({ isRTL: false, localeIdentifier: 'en_US' }),
    IntentAndroid: everything({ getInitialURL: () => soon(null) }),
    KeyboardController: constants({}),
    NativeDOMCxx: everything({ getBoundingClientRect: () => box, isConnected: () => true }),
    NativeIdleCallbacksCxx: everything({
      requestIdleCallback: (run) =>
        world.setTimeout(() => run({ didTimeout: false, timeRemaining: () => 10 }), 20),
    }),
    NativeMicrotasksCxx: { queueMicrotask: (run) => void settled.then(run) },
    NativePerformanceCxx: everything({
      now: host.now,
      getSupportedPerformanceEntryTypes: () => [],
    }),
    Networking: everything({
      // An answer arrives as three events in one turn, in this order and under the same `id`:
      // status and headers, the whole text, then completion with null for no error. A failed
      // connection gives no event, as the host ends the run. Only text bodies are passed on, from
      // `data.string`.
      sendRequest(method, url, id, headers, data) {
        host.request({ method, url, headers, body: data?.string }, (status, told, text) => {
          emit('didReceiveNetworkResponse', [id, status, told, url]);
          emit('didReceiveNetworkData', [id, text]);
          emit('didCompleteNetworkResponse', [id, null]);
        });
      },
    }),
    PlatformConstants: constants({ Version: 35, Release: '15', reactNativeVersion: version }),
    RNCSafeAreaContext: constants({ initialWindowMetrics: { insets, frame } }),
    RNGestureHandlerModule: everything({ installUIRuntimeBindings: () => true }),
    SourceCode: constants({ scriptURL: 'file:///main.js' }),
    StatusBarManager: constants({ HEIGHT: 24, DEFAULT_BACKGROUND_COLOR: 0 }),
    ReanimatedModule: everything({
      installTurboModule() {
        world.__reanimatedModuleProxy = everything({}, () => () => 1);
        return true;
      },
    }),
    WorkletsModule: everything({
      installTurboModule() {
        world.__workletsModuleProxy = everything({}, () => () => ({}));
        return true;
      },
    }),
  };
  // Modules for developers, and older forms of others.
  const absent =
    /^(UIManager|NativeUnimoduleProxy|NativeAnimatedTurboModule|SegmentFetcher|Expo.*|.*(Dev|HMR|Heap|Box).*)$/;
  const firebase = {
    NATIVE_FIREBASE_APPS: [{ appConfig: { name: '[DEFAULT]' }, options: { appId: 'app' } }],
    FIREBASE_RAW_JSON: '{}',
  };
  // Its packages look for the methods that are there.
  const firebaseMethods = [
    ...['eventsNotifyReady', 'eventsAddListener', 'eventsRemoveListener', 'setLogLevel'],
    ...['setAnalyticsCollectionEnabled', 'logEvent', 'setUserId', 'setUserProperties'],
    ...['setCrashlyticsCollectionEnabled', 'setAttribute', 'setAttributes', 'log', 'recordError'],
    ...['setConfigSettings', 'setDefaults', 'fetch', 'activate', 'fetchAndActivate'],
    ...['getIsHeadless', 'signalBackgroundMessageHandlerSet'],
  ];
  const answer = () => soon({ result: true, constants: { values: {} } });
  const firebaseModule = {
    ...Object.fromEntries(firebaseMethods.map((name) => [name, answer])),
    getToken: () => soon('token'),
    getInitialNotification: () => soon(null),
    getConstants: () => firebase,
    addListener: nothing,
    removeListeners: nothing,
  };

  world.__turboModuleProxy = (name) => {
    // The table is asked before the pattern, because the pattern is broad: `DeviceInfo` contains
    // `Dev` and `ExpoModulesCore` begins with `Expo`, yet both must be found. An unknown name that
    // matches gives null. Any other gets a module that is stored, so that asking twice gives the
    // same object. New names that begin with `NativeRNFB` share one plain object, which has no
    // made-up methods.
    if (!modules[name] && absent.test(name)) return null;
    modules[name] ??= name.startsWith('NativeRNFB') ? firebaseModule : constants({});
    return modules[name];
  };
  world.nativeModuleProxy = new Proxy({}, { get: (_, name) => world.__turboModuleProxy(name) });

  // The renderer. Each change makes a new tree, which goes to the host.

  let handleEvent = nothing;
  // Nodes are copied when they change, but the copies keep their tag, so the tag tells which views
  // know their layout. Without this set, an `onLayout` that changes state could bring a new tree
  // and another event, without end.
  const measured = new Set();

  function tellLayouts(views) {
    for (const { tag, props, children, handle } of views) {
      if (props?.onLayout && !measured.has(tag)) {
        measured.add(tag);
        // The event is put off until the running commit is over, as `completeRoot` gets here in
        // the middle of it. Each view is told the size of the whole screen, 390 by 844.
        // `handleEvent` is read when the job runs.
        host.schedule(() => handleEvent(handle, 'topLayout', { layout: frame }));
      }
      tellLayouts(children);
    }
  }

  world.nativeFabricUIManager = everything({
    createNode: (tag, name, _root, props, handle) => ({ tag, name, props, handle, children: [] }),
    // The list of children is copied too: `appendChild` pushes into it, and a shared list would
    // change the tree that was drawn before.
    cloneNode: (view) => ({ ...view, children: [...view.children] }),
    cloneNodeWithNewChildren: (view, children = []) => ({ ...view, children }),
    cloneNodeWithNewProps: (view, props) => ({ ...view, props: { ...view.props, ...props } }),
    // Props come last, with or without children before them, hence the reversal. `(view, props)`
    // gives `[props]` and no children; `(view, children, props)` turns into `[props, children]`.
    cloneNodeWithNewChildrenAndProps: (view, ...changes) => {
      const [props, children = []] = changes.reverse();
      return { ...view, props: { ...view.props, ...props }, children };
    },
    createChildSet: () => [],
    appendChild: (view, child) => {
      view.children.push(child);
      return view;
    },
    appendChildToSet: (views, view) => void views.push(view),
    completeRoot(_root, views) {
      tellLayouts(views);
      host.draw(views);
    },
    registerEventHandler: (handle) => {
      handleEvent = handle;
    },
    // The six numbers are x, y, width, height and the place on the page: 0, 0, 390, 844, 0, 0. The
    // answer is scheduled, so it doesn't come inside the call that asks.
    measure: (_view, tell) => host.schedule(() => tell(...box, 0, 0)),
    measureInWindow: (_view, tell) => host.schedule(() => tell(...box)),
    measureLayout: (_view, _around, _fail, tell) => host.schedule(() => tell(...box)),
    getBoundingClientRect: () => box,
    unstable_getCurrentEventPriority: () => 32,
    unstable_DefaultEventPriority: 32,
    unstable_DiscreteEventPriority: 2,
    unstable_ContinuousEventPriority: 8,
    unstable_IdleEventPriority: 268435456,
  });
  const viewManager = { Constants: {}, Commands: {}, NativeProps: {} };
  const viewEvents = { bubblingEventTypes: {}, directEventTypes: {} };

  Object.assign(world, {
    window: world,
    global: world,
    self: world,
    RN$Bridgeless: true,
    RN$enableMicrotasksInReact: true,
    // Only the way to start is kept: `load` isn't called until the host calls `open`, after the
    // whole bundle has run. Other callable modules are ignored.
    RN$registerCallableModule: (name, load) => {
      if (name === 'AppRegistry') host.open = () => load().runApplication('main', { rootTag: 11 });
    },
    RN$hasHandledFatalException: () => false,
    RN$handleException: (error) => {
      host.fail(error?.stack ?? String(error));
      return true;
    },
    RN$LegacyInterop_UIManager_getConstants: () => ({ LazyViewManagersEnabled: true }),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => ({
      ...viewManager,
      ...viewEvents,
    }),
    RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({}),
    __nativeComponentRegistry__hasComponent: () => true,
    nativeRuntimeScheduler: {
      unstable_ImmediatePriority: 1,
      unstable_UserBlockingPriority: 2,
      unstable_NormalPriority: 3,
      unstable_LowPriority: 4,
      unstable_IdlePriority: 5,
      unstable_getCurrentPriorityLevel: () => 3,
      unstable_now: host.now,
      unstable_shouldYield: () => false,
      unstable_requestPaint: nothing,
      // The job that already waits in the host can't be taken back. It still runs, finds no `run`
      // and does nothing.
      unstable_cancelCallback: (task) => {
        task.run = null;
      },
      // Priorities are ignored: tasks go to the host in the order in which they come. A task that
      // returns a function isn't done; that function replaces `run` and is scheduled as a further
      // turn, until one returns something else.
      unstable_scheduleCallback: (_priority, run) => {
        const task = { run };
        const go = () => {
          const next = task.run?.(false);
          task.run = typeof next === 'function' ? next : null;
          if (task.run) host.schedule(go);
        };
        host.schedule(go);
        return task;
      },
    },
  });

  // The modules of Expo.

  class EventEmitter {
    addListener = subscription;
    removeListener() {}
    removeAllListeners() {}
    emit() {}
    listenerCount = () => 0;
  }
  class NativeModule extends EventEmitter {}
  class SharedObject extends EventEmitter {
    release() {}
  }
  class SharedRef extends SharedObject {}

  /** One table of keys and texts, which is all that the preferences are. */
  class Statement {
    rows = [];
    /**
     * `prepareSync` puts `query` on the statement, so it must come first. Parameters are taken by
     * position, named ones before listed: `{}` and `['theme', 'dark']` give the key `theme` and
     * the value `dark`.
     */
    run(named, listed) {
      const [key, value] = [...Object.values(named), ...Object.values(listed)];
      const { storage } = host;
      if (/^\s*INSERT/i.test(this.query)) storage[key] = value;
      if (/^\s*DELETE/i.test(this.query)) delete storage[key];
      if (/user_version/i.test(this.query)) this.rows = [[1]];
      else if (/^\s*SELECT value/i.test(this.query))
        this.rows = key in storage ? [[storage[key]]] : [];
      // The first row leaves `rows` with this result, so the step methods give only what follows.
      // For a stored `x`, `firstRowValues` is `['x']` and the next step is null; for a missing key
      // it is `[]`.
      return { lastInsertRowId: 0, changes: 1, firstRowValues: this.rows.shift() ?? [] };
    }
    columns = () => [/user_version/i.test(this.query) ? 'user_version' : 'value'];
    runSync = (_database, named, listed) => this.run(named, listed);
    runAsync = (_database, named, listed) => soon(this.run(named, listed));
    stepSync = () => this.rows.shift() ?? null;
    stepAsync = () => soon(this.stepSync());
    getAllSync = () => this.rows.splice(0);
    getAllAsync = () => soon(this.getAllSync());
    getColumnNamesSync = () => this.columns();
    getColumnNamesAsync = () => soon(this.columns());
    resetSync() {}
    resetAsync = () => soon();
    finalizeSync() {}
    finalizeAsync = () => soon();
  }
  class Database {
    initSync() {}
    initAsync = () => soon();
    execSync() {}
    execAsync = () => soon();
    prepareSync = (statement, query) => void Object.assign(statement, { query });
    prepareAsync = (statement, query) => soon(this.prepareSync(statement, query));
  }

  const granted = () => soon({ granted: true, status: 'granted' });
  const expoModules = {
    ExponentConstants: {
      manifest: JSON.stringify({ name: 'App', scheme: 'app', version: '1.0.0' }),
    },
    ExpoCrypto: { getRandomValues: (bytes) => bytes.fill(7), randomUUID: () => 'made-up' },
    ExpoFontLoader: { getLoadedFonts: () => [] },
    ExpoLinking: { getLinkingURL: () => null },
    ExpoNetwork: {
      getNetworkStateAsync: () => soon({ isConnected: true, isInternetReachable: true }),
    },
    ExpoNotificationPermissionsModule: {
      getPermissionsAsync: granted,
      requestPermissionsAsync: granted,
    },
    ExpoSecureStore: {
      getValueWithKeyAsync: (key) => soon(host.secrets[key] ?? null),
      setValueWithKeyAsync: (value, key) => {
        host.secrets[key] = value;
        return soon();
      },
    },
    ExpoSQLite: {
      defaultDatabaseDirectory: '/data',
      NativeDatabase: Database,
      NativeStatement: Statement,
    },
    NativeModulesProxy: { exportedMethods: {}, modulesConstants: {}, viewManagersMetadata: {} },
  };
  const absentInApps =
    /^(ExpoGo|ExpoUpdates|ExpoObserve|ExpoAppMetrics|DevMenu|ExpoRouter|ExpoDom)/;

  /** Classes have names that begin with a capital letter. */
  const unnamedMember = (key) => {
    // A name such as `Player` gives a class to extend or construct, `loadAsync` or `setMode` a
    // function that answers null a little later, and `stop` one that returns undefined at once.
    if (/^[A-Z]/.test(key)) return class extends SharedObject {};
    return /Async$|^(set|lock|activate)/.test(key) ? () => soon(null) : nothing;
  };
  // Members from the table are laid over a `NativeModule`, so each module has the listener methods
  // as well. For names that apps lack, `everything` stores the undefined result, and the module
  // reads as missing from then on.
  const expoModule = (name) =>
    absentInApps.test(name)
      ? undefined
      : everything(Object.assign(new NativeModule(), expoModules[name]), unnamedMember);

  world.expo = {
    EventEmitter,
    NativeModule,
    SharedObject,
    SharedRef,
    modules: everything({}, expoModule),
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
    installOnUIRuntime: nothing,
    uuidv4: () => 'made-up',
  };
}
