/*
 * Stands in for a phone's media functions on top of the in-memory files. Whatever is picked,
 * recorded or edited becomes a new file in the cache, and the app gets its URI. A test steers this
 * from outside: `pick` sets the file that both pickers return until the next call, and
 * `closeNextQuestion` has one permission request refused. The camera and the microphone keep
 * separate permissions but share that switch.
 */
import { randomUUID } from 'node:crypto';
import { pictureSize } from '@/local-server/kernel/pictures';
import type { Files } from './phoneFiles';

export interface PickedFile {
  name: string;
  content: Buffer;
}

interface SharedObject {
  emit(event: string, details: unknown): void;
}

/** The first bytes of a WAV or an M4A file. */
const SOUND = /^(RIFF|.{4}ftyp)/s;
/**
 * Has "ftyp" after its first four bytes, so `SOUND` matches and a recording can be played back.
 */
const RECORDING = Buffer.from('\0\0\0\x18ftypM4A ');

/**
 * Returns the native parts for pickers, the camera, the microphone, sounds and the gallery. `Shared`
 * is the app's class for shared objects.
 */
export function mediaParts(files: Files, Shared: new () => SharedObject) {
  let pickedFile: PickedFile = { name: '', content: Buffer.alloc(0) };
  let isQuestionClosed = false;

  const addToCache = (name: string, content: Buffer) => {
    // The random folder keeps two files with the same name apart.
    const uri = `file:///cache/${randomUUID()}/${name}`;
    files.set(uri, content);
    return uri;
  };

  const createPermission = () => {
    let permission = { granted: false, canAskAgain: true };
    return {
      get: async () => permission,
      async request() {
        // A permission that was granted once stays granted, even if the next question is closed.
        const granted = permission.granted || !isQuestionClosed;
        // Used up by the first request, whether it is for the camera or the microphone, so asking
        // again succeeds.
        isQuestionClosed = false;
        // Since Android 11, a closed question looks like a final refusal.
        permission = { granted, canAskAgain: granted };
        return permission;
      },
    };
  };
  const camera = createPermission();
  const microphone = createPermission();

  /** Accepts every file, and only reads it later. */
  class AudioPlayer extends Shared {
    private isReady = false;
    private isStarted = false;
    constructor({ uri }: { uri: string }) {
      super();
      // Waits until the constructor has returned, so the app can add its listener before the first
      // report.
      setTimeout(() => {
        // Latin-1 turns each byte into one character, so the pattern's four dots match four bytes.
        // A missing file counts as no sound.
        this.isReady = SOUND.test(files.get(uri)?.toString('latin1') ?? '');
        this.report(this.isReady ? null : 'Source error');
      });
    }
    private report(error: string | null = null) {
      // Needs both flags: `play` before the file is read reports false, and the timer's report
      // then says true.
      this.emit('playbackStatusUpdate', { playing: this.isReady && this.isStarted, error });
    }
    play() {
      this.isStarted = true;
      this.report();
    }
    pause() {
      this.isStarted = false;
      this.report();
    }
    replace() {}
    setPlaybackRate() {}
    remove() {}
  }

  class AudioRecorder extends Shared {
    private uri = '';
    private startedAt = 0;
    async prepareToRecordAsync() {
      // Only looks at the permission and never asks, so the app has to request it before
      // recording.
      if (!(await microphone.get()).granted) throw new Error('The microphone is not allowed');
      this.uri = addToCache('recording.m4a', RECORDING);
    }
    record() {
      this.startedAt = Date.now();
    }
    getStatus = () => ({ durationMillis: Date.now() - this.startedAt });
    stop = async () => ({ url: this.uri });
  }

  /** The gallery only knows a file's type from its name. */
  class Asset extends Shared {
    static async create(uri: string) {
      // Names are encoded in a URI: "my%20photo.jpg" becomes "my photo.jpg" in the gallery.
      const name = decodeURIComponent(uri.split('/').at(-1) ?? '');
      // Checks the name alone, whatever the bytes are, and throws before anything is stored.
      if (!/\.(jpg|png|mp4)$/.test(name)) throw new Error(`The gallery does not accept ${name}`);
      files.set(`file:///storage/emulated/0/DCIM/${name}`, files.get(uri) ?? Buffer.alloc(0));
    }
  }

  // Accepts any URI; a file that is no photo fails only in `renderAsync`. `resize` does nothing,
  // so the saved photo has the bytes of the original under a new URI.
  const manipulate = (uri: string) => {
    const content = files.get(uri) ?? Buffer.alloc(0);
    const saveAsync = async () => ({ uri: addToCache('photo.jpg', content) });
    const renderAsync = async () => {
      const size = pictureSize(content);
      if (!size) throw new Error('This file is not a photo');
      return Object.assign(new Shared(), size, { saveAsync });
    };
    return Object.assign(new Shared(), { resize() {}, renderAsync });
  };

  const parts = {
    ExpoCamera: {
      getCameraPermissionsAsync: camera.get,
      requestCameraPermissionsAsync: camera.request,
    },
    ExpoAudio: {
      AudioPlayer,
      AudioRecorder,
      getRecordingPermissionsAsync: microphone.get,
      requestRecordingPermissionsAsync: microphone.request,
    },
    ExpoMediaLibraryNext: {
      Asset,
      Album: Shared,
      Query: Shared,
      // Since Android 11, apps that only add to the gallery need no permission.
      getPermissionsAsync: async () => ({ granted: true }),
    },
    ExpoImageManipulator: { manipulate },
    ExpoDocumentPicker: {
      async getDocumentAsync() {
        // Read at the time of the call, so `pick` must come first; before that, the file has no
        // name and no content.
        const { name, content } = pickedFile;
        return { assets: [{ uri: addToCache(name, content), name, size: content.length }] };
      },
    },
    ExponentImagePicker: {
      async launchImageLibraryAsync() {
        const { name: fileName, content } = pickedFile;
        const uri = addToCache(fileName, content);
        // Type and MIME type are the same for every file; only the size comes from the content.
        const photo = { type: 'image', mimeType: 'image/jpeg', ...pictureSize(content) };
        return { assets: [{ ...photo, uri, fileName }] };
      },
    },
  };
  return {
    parts,
    pick(file: PickedFile) {
      pickedFile = file;
    },
    closeNextQuestion() {
      isQuestionClosed = true;
    },
  };
}
