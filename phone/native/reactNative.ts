import { animations } from './animations.ts';
import { getAppStatus } from './appStatus.ts';
import { now, startTimer, stopTimer } from './clock.ts';
import { dialogs } from './dialogs.ts';
import { measuring } from './measuring.ts';
import { createModuleFinder, dimensions, frame, insets, type Module } from './modules.ts';
import { networking } from './networking.ts';
import { asyncResult, ignoreCall, isAndroid, reportError, sendSignal, settings } from './signals.ts';
import { asyncStorage } from './storage.ts';
import { viewTree } from './views.ts';

type Callback = (value: unknown) => void;
type ScriptError = {
  message: string;
  isFatal?: boolean;
  stack?: { methodName: string; lineNumber?: number }[];
  componentStack?: string;
};

const listenerMethods = { addListener: ignoreCall, removeListeners: ignoreCall };

const links: Module = {
  ...listenerMethods,
  getInitialURL: () => asyncResult(settings.link ?? null),
  canOpenURL: () => asyncResult(true),
  openURL(text: string) {
    sendSignal({ kind: 'opened', text });
    return asyncResult(true);
  },
  openSettings: () => asyncResult(),
};

const modules: Record<string, Module | null> = {
  PlatformConstants: {
    getConstants: () => ({
      isTesting: false,
      isDisableAnimations: false,
      reactNativeVersion: { major: 0, minor: 88, patch: 2, prerelease: null },
      ...(isAndroid
        ? { Version: 36, Release: '16', Serial: '', Fingerprint: '', Model: 'A', Brand: 'A', uiMode: 'normal' }
        : { osVersion: '26.1', systemName: 'iOS', interfaceIdiom: 'phone', forceTouchAvailable: false }),
    }),
  },
  DeviceInfo: { getConstants: () => ({ Dimensions: dimensions, isEdgeToEdge: true }) },
  SourceCode: { getConstants: () => ({ scriptURL: isAndroid ? 'assets://index.android.bundle' : 'file:///main' }) },
  AppState: {
    ...listenerMethods,
    getConstants: () => ({ initialAppState: 'active' }),
    getCurrentAppState: (callback: Callback) => callback({ app_state: getAppStatus() }),
  },
  StatusBarManager: {
    getConstants: () => ({ HEIGHT: insets.top, DEFAULT_BACKGROUND_COLOR: 0 }),
    getHeight: (callback: Callback) => callback({ height: insets.top }),
    setStyle: ignoreCall,
  },
  I18nManager: { getConstants: () => ({ isRTL: false, doLeftAndRightSwapInRTL: true, localeIdentifier: 'en_US' }) },
  NativeMicrotasksCxx: {
    queueMicrotask: (run: () => void) =>
      void asyncResult()
        .then(run)
        .catch((error) => reportError('microtask', error)),
  },
  NativeIdleCallbacksCxx: {
    requestIdleCallback: (run: Callback) => startTimer(() => run({ didTimeout: false, timeRemaining: () => 10 })),
    cancelIdleCallback: stopTimer,
  },
  NativePerformanceCxx: { now, timeOrigin: ignoreCall, getSupportedPerformanceEntryTypes: () => [] },
  ExceptionsManager: {
    reportException({ message, isFatal, stack = [], componentStack = '' }: ScriptError) {
      const places = stack.slice(0, 12).map(({ methodName, lineNumber }) => `${methodName}:${lineNumber}`);
      const text = `${isFatal ? 'Fatal: ' : ''}${message}\n${places.join(' < ')}\n${componentStack.slice(0, 1500)}`;
      sendSignal({ kind: 'fault', text });
    },
  },
  Networking: networking,
  AccessibilityInfo: {
    isReduceMotionEnabled: (callback: Callback) => callback(false),
    isTouchExplorationEnabled: (callback: Callback) => callback(false),
    isAccessibilityServiceEnabled: (callback: Callback) => callback(false),
  },
  AccessibilityManager: {
    ...listenerMethods,
    getCurrentReduceMotionState: (callback: Callback) => callback(false),
    getCurrentVoiceOverState: (callback: Callback) => callback(false),
    announceForAccessibility: ignoreCall,
  },
  DialogManagerAndroid: dialogs,
  AlertManager: dialogs,
  IntentAndroid: links,
  LinkingManager: links,
  RNCSafeAreaContext: { getConstants: () => ({ initialWindowMetrics: { insets, frame } }) },
  ImageLoader: {
    getSize: () => asyncResult({ width: 100, height: 100 }),
    prefetchImage: () => asyncResult(true),
    queryCache: () => asyncResult({}),
  },
  Appearance: { ...listenerMethods, getColorScheme: () => 'light' },
  CookieManager: {
    clearAll: () => asyncResult(true),
    clearAllStores: () => asyncResult(true),
    getAll: () => asyncResult({}),
  },
  RNCAsyncStorage: asyncStorage,
  NativeReactNativeFeatureFlagsCxx: new Proxy(
    {},
    { get: (_flags, name) => (name === 'then' ? undefined : () => false), has: () => true },
  ),
  NativeDOMCxx: {
    ...measuring,
    ...viewTree,
    linkRootNode: (root: number) => ({ root }),
    isConnected: () => true,
    getChildNodes: () => [],
    getOffset: () => [null, 0, 0],
    getScrollPosition: () => [0, 0],
    getScrollSize: () => [frame.width, 700],
    getInnerSize: () => [frame.width, 700],
    getBorderWidth: () => [0, 0, 0, 0],
    getTextContent: () => '',
    getTagName: () => 'RN:View',
  },
  NativeAnimatedModule: animations,
  NativeAnimatedTurboModule: animations,
  KeyboardObserver: listenerMethods,
  DeviceEventManager: { invokeDefaultBackPressHandler: () => sendSignal({ kind: 'opened', text: 'the home screen' }) },
};

// Modules that the app's script can do without. This phone does not have them.
const optionalModulePattern =
  /^(Expo|Native(Unimodule|Intersection|Mutation|Resize)|RedBox|DevLoading|FrameRate|HeadlessJs|Blob|PushNotif|Timing|PlatformLocalStorage|(RNC_)?Async)/;

export const findTurboModule = createModuleFinder(modules, (name) => optionalModulePattern.test(name));
