import { execFile } from 'node:child_process';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { promisify } from 'node:util';
import { createContext, runInContext } from 'node:vm';
import { phoneDisplay } from './phoneDisplay';
import { expoParts, MISSING, withFallbacks } from './phoneExpo';
import { type Files, networking } from './phoneFiles';
import { type Box, loadingYoga, type PhoneSize, type Shadow } from './phoneLayout';
import type { PickedFile } from './phoneMedia';
import { DENSITY } from './phoneText';

/**
 * Runs the app's Android code in Node, with only those native parts that it uses. Finds code that
 * needs a browser, and elements that Android doesn't accept.
 */
export interface Phone {
  /** Returns the text on the screen. */
  text(): string;
  /** Opens a screen like a tapped notification. */
  open(screen: string, params?: object): void;
  /** Presses the element with this name for screen readers, or with this text. */
  tap(label: string): void;
  /** Writes in a field, which keeps the focus until another field gets it. */
  write(label: string, text: string): void;
  /**
   * Repeats the last tap, like a late double tap with a screen reader. It reaches the same view, if
   * that is still there.
   */
  tapAgain(): void;
  /** The texts to which the app has moved the screen reader, in order. */
  announcements: string[];
  /**
   * Taps the element with a finger, `after` milliseconds after the last touch and at the height
   * `y`. The machine's speed doesn't matter. Without `after`, nothing on the screen is new.
   */
  touch(label: string, after?: number, y?: number): void;
  /** Opens a link from another app. */
  follow(url: string): void;
  /** Returns the last address that the app opened in the browser. */
  openedUrl(): string;
  /** The files on the phone, by URI. */
  files: Files;
  /** Sets the file or photo that the member chooses next. */
  pick(file: PickedFile): void;
  /**
   * Lets the member close the next question about a permission without an answer. They agree to all
   * others.
   */
  closeNextQuestion(): void;
  /** Returns where everything on the screen is, outermost first. */
  layout(): Box[];
  /** Puts the focus in a field, and returns where the keyboard begins. */
  openKeyboard(field: Box): number;
  closeKeyboard(): void;
  /** Waits until all calls have ended and their replies are rendered. */
  settle(): Promise<void>;
  /** The source files that have run, in order. */
  ranFiles: string[];
  /** Errors that the app has logged, and elements that a phone can't render. */
  problems: string[];
}

export interface Bundle {
  code: string;
  /** The source file of each module. */
  files: Map<number, string>;
}

/** Loads the app's code for Android, and builds it first if it is out of date. */
export async function androidBundle(): Promise<Bundle> {
  await loadingYoga;
  const script = join(__dirname, '../scripts/export-android.mjs');
  const { stdout } = await promisify(execFile)(process.execPath, [script]);
  const folder = stdout.trim().split('\n').at(-1) ?? '';
  const outputFolder = join(folder, '_expo/static/js/android');
  const [code = '', map = ''] = readdirSync(outputFolder)
    .sort()
    .map((name) => readFileSync(join(outputFolder, name), 'utf8'));
  const ids = code
    .split(/\n(?=__d\()/)
    .slice(1)
    .map((module) => Number([...module.matchAll(/\},\s*(\d+),\s*[[{]/g)].at(-1)?.[1]));
  // The source map lists the files in the same order, after the scripts that prepare the engine.
  const sources: string[] = JSON.parse(map).sources.slice(-ids.length);
  return { code, files: new Map(ids.map((id, index) => [id, sources[index] ?? ''])) };
}

interface Settings extends Partial<PhoneSize> {
  /** How long the phone is busy before it runs idle callbacks, in milliseconds. */
  idleAfter?: number;
  /** The version of Android's interface: 29 is Android 10, 34 is Android 14. */
  apiLevel?: number;
}

/** How many times in a row nothing may change until the screen has settled. */
const CALM_TURNS = 4;
/** Some animations never end, so the screen has also settled after these changes. */
const MAX_CHANGES = 100;

/** The heights of Android's own bars, which cover parts of the app's window. */
const BARS = { top: 24, bottom: 48 };
/** The height of a keyboard with suggestions, with the bar below it. */
const KEYBOARD_HEIGHT = 270;

/** Starts the app. */
export function startPhone(
  bundle: Bundle,
  backend: string,
  token?: string,
  { idleAfter = 50, apiLevel = 34, width = 360, height = 640, textScale = 1 }: Settings = {},
): Phone {
  const ranFiles: string[] = [];
  const problems: string[] = [];
  let tappedNode: Shadow | undefined;
  let touchedAt = performance.now();

  const display = phoneDisplay({ width, height, textScale }, problems);
  const { dispatch } = display;

  const size = {
    width: width * DENSITY,
    height: height * DENSITY,
    scale: DENSITY,
    fontScale: textScale,
    densityDpi: DENSITY * 160,
  };
  const insets = { ...BARS, left: 0, right: 0 };
  const frame = { x: 0, y: 0, width, height };
  const constants: Record<string, object> = {
    PlatformConstants: { Version: apiLevel },
    DeviceInfo: { Dimensions: { windowPhysicalPixels: size, screenPhysicalPixels: size } },
    RNCSafeAreaContext: { initialWindowMetrics: { insets, frame } },
  };
  const stored = new Map<string, string>();
  type Callback = (problem: null, pairs?: [key: string, value: string | undefined][]) => void;
  const storage = {
    multiGet: (keys: string[], callback: Callback) =>
      callback(
        null,
        keys.map((key) => [key, stored.get(key)]),
      ),
    multiSet(pairs: [key: string, value: string][], callback: Callback) {
      for (const [key, value] of pairs) stored.set(key, value);
      callback(null);
    },
    multiRemove(keys: string[], callback: Callback) {
      for (const key of keys) stored.delete(key);
      callback(null);
    },
  };
  const animated = {
    // Without this, animations run one by one, and each reports its end.
    queueAndExecuteBatchedOperations: undefined,
    startAnimatingNode(
      _id: number,
      _tag: number,
      { toValue, iterations }: { toValue?: number; iterations?: number },
      end: (ending: object) => void,
    ) {
      const isEndless = iterations === -1;
      if (!isEndless) setTimeout(end, 0, { finished: true, value: toValue });
    },
  };
  const files: Files = new Map();
  const client = withCookies();
  const registry = new Map<string, () => AppPart>();
  const partOfApp = (name: string): AppPart => {
    const part = registry.get(name);
    if (!part) throw new Error(`The app has not registered ${name}.`);
    return part();
  };
  const emit = (event: string, details: unknown) =>
    partOfApp('RCTDeviceEventEmitter').emit(event, details);
  /** Counts what the app does once the phone is idle. */
  let waitingWork = 0;
  const parts: Record<string, object> = {
    Networking: {
      ...networking(files, client.fetch, emit),
      clearCookies: client.clear,
    },
    NativeAnimatedModule: animated,
    NativeAnimatedTurboModule: animated,
    PlatformLocalStorage: storage,
    NativeMicrotasksCxx: { queueMicrotask },
    NativeDOMCxx: display.elements,
    NativePerformanceCxx: { now: () => performance.now() },
    NativeIdleCallbacksCxx: {
      requestIdleCallback(work: () => void) {
        waitingWork += 1;
        setTimeout(() => {
          waitingWork -= 1;
          work();
        }, idleAfter);
      },
    },
  };
  const reactNativePart = (name: string) => {
    if (MISSING.test(name)) return null;
    if (name === 'NativeReactNativeFeatureFlagsCxx') return FLAGS;
    return withFallbacks({ getConstants: () => constants[name] ?? {}, ...parts[name] });
  };

  const expo = expoParts(backend, token, files, client.fetch);
  const context = createContext({
    setTimeout,
    clearTimeout,
    setInterval,
    clearInterval,
    setImmediate,
    TextEncoder,
    performance,
    queueMicrotask,
    btoa,
    requestAnimationFrame: (work: () => void) => setTimeout(work, 16),
    cancelAnimationFrame: clearTimeout,
    console: {
      log() {},
      info() {},
      debug() {},
      warn() {},
      error: (...words: unknown[]) => problems.push(words.map(wordsOf).join(' ')),
    },
    RN$Bridgeless: true,
    RN$registerCallableModule: (name: string, part: () => AppPart) => registry.set(name, part),
    __turboModuleProxy: reactNativePart,
    nativeModuleProxy: new Proxy({}, { get: (_, name) => reactNativePart(String(name)) }),
    nativeFabricUIManager: withFallbacks(display.fabric),
    __nativeComponentRegistry__hasComponent: () => true,
    expo: expo.global,
    __ran: (id: number) => ranFiles.push(bundle.files.get(id) ?? ''),
  });
  runInContext('global = window = self = globalThis', context);
  // Hermes only has these parts of `Intl`.
  runInContext(
    'Intl = (({ NumberFormat, DateTimeFormat, Collator }) => ({ NumberFormat, DateTimeFormat, Collator }))(Intl)',
    context,
  );
  const load = /function loadModuleImplementation\(moduleId,.*\{/;
  runInContext(bundle.code.replace(load, '$& __ran(moduleId);'), context);
  const options = { rootTag: 1, initialProps: {}, fabric: true };
  partOfApp('AppRegistry').runApplication('main', options);

  /** `top` is where the keyboard begins. */
  const reportKeyboard = (event: string, top: number) => {
    // Android's own bar is below the keyboard.
    const endCoordinates = { screenX: 0, screenY: top, width, height: height - top - BARS.bottom };
    emit(event, { duration: 0, easing: 'keyboard', endCoordinates });
  };

  return {
    ranFiles,
    problems,
    text: display.text,
    open: (key, params) => expo.tap({ screen: key, params }),
    announcements: display.announcements,
    tap(label) {
      tappedNode = display.find(label);
      dispatch(tappedNode.handle, 'topClick', {});
    },
    write(label, text) {
      const { handle } = display.find(label);
      dispatch(handle, 'topFocus', {});
      dispatch(handle, 'topChange', { text, eventCount: 1 });
    },
    tapAgain() {
      if (tappedNode && display.elements.isConnected(tappedNode))
        dispatch(tappedNode.handle, 'topClick', {});
    },
    follow: (url) => emit('url', { url }),
    openedUrl: expo.openedUrl,
    files,
    pick: expo.media.pick,
    closeNextQuestion: expo.media.closeNextQuestion,
    touch(label, after, y = 0) {
      const { handle } = display.find(label);
      touchedAt =
        after === undefined ? Math.max(touchedAt, performance.now()) + 5_000 : touchedAt + after;
      const finger = { identifier: 0, pageX: 0, pageY: y, timestamp: touchedAt };
      const touchEvent = { ...finger, changedTouches: [finger] };
      dispatch(handle, 'topTouchStart', { ...touchEvent, touches: [finger] });
      dispatch(handle, 'topTouchEnd', { ...touchEvent, touches: [] });
    },
    layout: display.layout,
    openKeyboard(field) {
      const top = height - KEYBOARD_HEIGHT;
      dispatch(field.view.handle, 'topFocus', {});
      reportKeyboard('keyboardDidShow', top);
      return top;
    },
    closeKeyboard: () => reportKeyboard('keyboardDidHide', height),
    async settle() {
      const maxChanges = display.changes() + MAX_CHANGES;
      for (let calm = 0; calm < CALM_TURNS && display.changes() < maxChanges; ) {
        const previousChanges = display.changes();
        await pause(5);
        const isBusy = expo.isCalling() || waitingWork > 0;
        calm = isBusy || display.changes() !== previousChanges ? 0 : calm + 1;
      }
    },
  };
}

const on = () => true;
/** The feature flags that React Native's releases turn on. The others keep their default values. */
const FLAGS = {
  enableBridgelessArchitecture: on,
  enableFabricRenderer: on,
  useNativeViewConfigsInBridgelessMode: on,
  useTurboModuleInterop: on,
  useTurboModules: on,
};

/** The functions of the app that Android calls. Each part of the app has some of them. */
interface AppPart {
  runApplication(name: string, options: object): void;
  emit(event: string, details: unknown): void;
}

/** Stores the cookies of replies. They replace those that a call sets itself. */
function withCookies() {
  const jar = new Map<string, string>();
  return {
    async fetch(url: string | URL | Request, init: RequestInit = {}) {
      const headers = new Headers(init.headers);
      if (jar.size > 0) headers.set('cookie', [...jar].map((pair) => pair.join('=')).join('; '));
      const reply = await fetch(url, { ...init, headers });
      for (const cookie of reply.headers.getSetCookie()) {
        const [, name = '', value = ''] = /^([^=]+)=([^;]*)/.exec(cookie) ?? [];
        if (value) jar.set(name, value);
        else jar.delete(name);
      }
      return reply;
    },
    clear(done: () => void) {
      jar.clear();
      done();
    },
  };
}

function wordsOf(value: unknown): string {
  return String((value as Error | undefined)?.stack ?? value);
}
