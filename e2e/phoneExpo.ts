/*
 * Builds the native side that Expo's packages expect: base classes for events and shared objects,
 * and a `modules` proxy that creates a part when the app first asks for an unknown one. Requests
 * go through `NativeRequest`, which counts them while they run, so `isCalling` tells whether the
 * app still waits for a reply. The remaining results let a test read the opened address, steer the
 * media parts, or send a notification tap to the app's listeners.
 */
import { randomFillSync, randomUUID } from 'node:crypto';
import { type Files, fileParts } from './phoneFiles';
import { mediaParts } from './phoneMedia';

/** Native modules that packages and the app look for, but that no build has. */
export const MISSING = /^(EXDev|ExpoGo|ExpoObserve|ExpoUpdates|ScreenRecorder|VideoEditor)/;

/** Returns a native part whose other functions all succeed and return null. */
export function withFallbacks(implemented: object): object {
  return new Proxy(implemented, {
    get: (part, name) => {
      // `in` also finds inherited methods, such as `addListener` of an emitter. Without the
      // exception for `then`, an `await` of the part would take it for a promise and hang, because
      // the fallback never calls back.
      if (name in part || typeof name === 'symbol' || name === 'then')
        return Reflect.get(part, name);
      return async () => null;
    },
  });
}

type Listener = (event: unknown) => void;

/** Returns the native parts of the Expo packages, and what tests need to know or change in them. */
export function expoParts(
  backend: string,
  token: string | undefined,
  files: Files,
  fetching: typeof fetch,
) {
  let calls = 0;
  class EventEmitter {
    private listeners: [string, Listener][] = [];
    addListener(name: string, listener: Listener) {
      this.listeners.push([name, listener]);
      return { remove: () => this.removeListener(name, listener) };
    }
    removeListener(_name: string, listener: Listener) {
      // Makes a new array, so a listener can remove itself while `emit` still loops over the old
      // one.
      this.listeners = this.listeners.filter(([, other]) => other !== listener);
    }
    emit(name: string, event: unknown) {
      for (const [eventName, listener] of this.listeners) if (eventName === name) listener(event);
    }
  }
  class SharedObject extends EventEmitter {
    release() {}
  }
  class NativeResponse extends SharedObject {
    reply: Response | undefined;
    get status() {
      return this.reply?.status;
    }
    get _rawHeaders() {
      return [...(this.reply?.headers ?? [])];
    }
    text = () => this.reply?.text();
    arrayBuffer = () => this.reply?.arrayBuffer();
  }
  class NativeRequest extends SharedObject {
    constructor(private readonly response: NativeResponse) {
      super();
    }
    async start(url: string, init: RequestInit, body: BodyInit | null) {
      calls += 1;
      try {
        // A body can be read only once. The clone is read to its end below, which leaves the
        // original for `text` or `arrayBuffer`.
        this.response.reply = await fetching(url, { ...init, body });
        // The call ends with the last part of the reply.
        await this.response.reply.clone().arrayBuffer();
      } finally {
        // Runs after a failed request too; otherwise `isCalling` would stay true for good.
        calls -= 1;
      }
    }
  }
  class VideoPlayer extends SharedObject {
    replace() {}
    async replaceAsync() {}
    play() {}
    pause() {}
  }
  // Without a token, each key reads as null from the secure store.
  const stored: Record<string, string | undefined> = token
    ? { plendo_access_token: token, logged_in: 'true' }
    : {};
  const extra = { backendOrigin: backend, publicWebOrigin: backend, distribution: 'direct' };
  let openedUrl = '';
  const media = mediaParts(files, SharedObject);
  // The same object becomes the `ExpoNotificationsEmitter` module below, so listeners that the app
  // adds there hear `tap`.
  const taps = new EventEmitter();
  const implemented: Record<string, object> = {
    ExpoCrypto: { getRandomValues: randomFillSync },
    ExpoCryptoAES: { EncryptionKey: SharedObject, SealedData: SharedObject },
    ExpoFetchModule: { NativeRequest, NativeResponse },
    ExponentConstants: { manifest: JSON.stringify({ version: '1.20.91', extra }) },
    ExpoSecureStore: { getValueWithKeyAsync: async (key: string) => stored[key] ?? null },
    ExpoVideo: { VideoPlayer },
    ...fileParts(files, SharedObject),
    ...media.parts,
    ExpoWebBrowser: {
      async openBrowserAsync(url: string) {
        openedUrl = url;
        return { type: 'opened' };
      },
    },
    ExpoFontLoader: { getLoadedFonts: () => ['ionicons'] },
    ExpoNotificationsEmitter: Object.assign(taps, { getLastNotificationResponse: () => null }),
  };
  const modules = new Proxy(implemented, {
    get: (_, name) => {
      const key = String(name);
      // Must come before the fallback, which would create a part and make the module look present.
      if (MISSING.test(key)) return undefined;
      // Kept after the first lookup, so that listeners added through one lookup are still there in
      // the next.
      implemented[key] ??= new EventEmitter();
      return withFallbacks(implemented[key]);
    },
  });
  let tapCount = 0;
  return {
    isCalling: () => calls > 0,
    openedUrl: () => openedUrl,
    media,
    global: {
      EventEmitter,
      SharedObject,
      modules,
      uuidv4: randomUUID,
      NativeModule: EventEmitter,
      SharedRef: SharedObject,
      getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
    },
    tap(data: object) {
      // Gives each tap its own identifier, so the app can tell two taps with equal data apart.
      tapCount += 1;
      const request = { identifier: String(tapCount), content: { data }, trigger: null };
      const notification = { date: Date.now(), request };
      taps.emit('onDidReceiveNotificationResponse', { notification });
    },
  };
}
