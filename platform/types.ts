import type { ReactNode, Ref, RefObject } from 'react';
import type { StyleProp, TextProps, TextStyle, View, ViewProps, ViewStyle } from 'react-native';

/** Types that the phone's and the browser's version of a module share. */

/** The address of a picture or video, and the headers that are needed to load it. */
export interface MediaSource {
  uri: string;
  headers?: Record<string, string>;
}

/**
 * The result of a download: the file's address on this phone, or the server's status if that
 * failed.
 */
export type Download = { uri: string } | { status: number };

export interface RemoteImageProps {
  source: MediaSource;
  fit: 'cover' | 'contain';
  onLoad?: () => void;
  onError: () => void;
}

/** Texts side by side need a `maxFontSizeMultiplier`, or only the short ones grow in large type. */
export interface FitTextProps extends Pick<TextProps, 'maxFontSizeMultiplier'> {
  children: string | number;
  /** The font size if there is enough room. */
  size: number;
  /** The maximum number of lines. 1 by default. */
  maxLines?: number;
  style?: StyleProp<TextStyle>;
}

interface UrgentProps {
  /** Interrupts what the screen reader is reading. */
  urgent?: boolean;
}

export type LiveViewProps = ViewProps & UrgentProps & { ref?: Ref<View> };
export type LiveTextProps = TextProps & UrgentProps;

export type ShareOutcome = 'closed' | 'copied';

export interface Position {
  lat: number;
  lng: number;
}

/** A part of the map: its centre, and its height and width in degrees. */
export interface MapRegion {
  lat: number;
  lng: number;
  latDelta: number;
  lngDelta: number;
}

export interface MapPin extends Position {
  id: number;
  title: string;
  text?: string;
  /** An emoji for the pin. Without one, the pin is plain. */
  glyph?: string;
  selected?: boolean;
}

export interface MapProps {
  pins: readonly MapPin[];
  /** The region that the map shows first. */
  region: MapRegion;
  onPin: (id: number) => void;
  /** Called when the map has stopped moving. */
  onRest: (region: MapRegion) => void;
  /** Called for taps beside the pins. */
  onTap?: (position: Position) => void;
}

export interface AuthBrowserEnd {
  /**
   * "success" if the browser came back to the app, and "dismiss" or another word if the member
   * closed it.
   */
  type: string;
  url?: string;
}

/** A photo from the library, in its full size. */
export interface PickedPhoto {
  fileName?: string | null;
  mimeType?: string;
  base64?: string | null;
}

/** How to make a photo small enough for sending it within a call. */
export interface SmallPhoto {
  /** The maximum length of the longer side, in pixels. */
  maxSide: number;
  /** From 0 to 1. */
  quality: number;
  /** Lets the member crop the photo to a square, if the phone can do that. */
  isSquare?: boolean;
}

export interface PickedDocument {
  name?: string;
  mimeType?: string;
  /** In bytes, if the picker knows the size. */
  size?: number;
  /** The picked file itself, or the copy that the picker made for the app. */
  file: () => LocalFile;
  /** Removes the copy that the picker made for the app. */
  discard: () => void;
}

/** A file that the member picked to send. */
export interface PickedMedia {
  uri: string;
  isVideo: boolean;
  mimeType?: string;
  fileName?: string;
  durationMs?: number;
}

/** A running sound recording. */
export interface SoundRecorder {
  lengthMs: () => number;
  pause: () => void;
  resume: () => void;
  /** Ends the recording, releases the microphone and returns the file. */
  stop: () => Promise<string | undefined>;
}

/** A file on the phone, with what a form needs to send it. */
export interface LocalFile {
  uri: string;
  fileName: string;
  mimeType: string;
}

/** A notification that the app itself shows at once. */
export interface LocalNotification {
  title: string;
  body: string;
  data: Record<string, unknown>;
}

export interface FileState {
  exists: boolean;
  /** In bytes. 0 if it isn't known. */
  size: number;
}

/** Receives how much of a file has been sent, in percent. */
export type OnProgress = (percent: number) => void;

/** The body of a call with files. It isn't kept in memory. */
export interface CallBody {
  /** The size of the files alone, in bytes. */
  fileSize: number;
  post: (
    url: string,
    headers: Record<string, string>,
    onProgress?: OnProgress,
  ) => Promise<Response>;
  discard: () => void;
}

export interface CameraPreviewProps {
  facing: 'front' | 'back';
  onFail: () => void;
}

/** Shows what the back camera sees, and reads QR codes in it. */
export interface QrCameraProps {
  isTorchOn: boolean;
  onReady: () => void;
  /** Called again and again while a code is in view. */
  onCode: (text: string) => void;
  onFail: () => void;
}

/** Whether the app may use the camera or the microphone. */
export interface DeviceAccess {
  granted: boolean;
  /** False if only the phone's settings can change it now. */
  canAskAgain: boolean;
}

/** The result of searching a photo for QR codes. */
export interface ScannedPhoto {
  /** The text of the first code, or undefined if there is none. */
  text: string | undefined;
}

export interface ToggleProps {
  value: boolean;
  onChange: (isOn: boolean) => void;
  accessibilityLabel: string;
  disabled?: boolean;
  /** The colour while the switch is on, instead of green. */
  color?: string;
}

export interface KeyboardCover {
  /** The ref of the view that makes room for the keyboard. */
  view: RefObject<View | null>;
  /** How much of the view the keyboard covers, or 0 while it is closed. */
  cover: number;
}

/** The position and look of a view. What is missing has its normal value. */
export interface Stance {
  opacity?: number;
  x?: number;
  y?: number;
  scale?: number;
}

export interface EasedProps {
  /** Where the view starts when it first renders. Without this, it starts at `to`. */
  from?: Stance;
  to: Stance;
  ms: number;
  /** How long the view waits before it moves. */
  delay?: number;
  /** Ends the movement with a small bounce. Browsers ignore the two figures. */
  spring?: boolean | { tension: number; friction: number };
  /** Called when the view has stopped moving. */
  onRest?: () => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A server's reply that was saved on this phone. */
export interface SavedFile {
  uri: string;
  status: number;
  /** Empty if the server didn't send a type. */
  mimetype: string;
  /** In bytes. */
  size: number;
}

export interface InnerPageProps {
  ref?: Ref<{ post: (text: string) => void }>;
  title: string;
  html: string;
  /** The origin of the page's scripts. */
  origin: string;
  onMessage: (text: string) => void;
  /** Called if the page can't be shown, or one of its scripts can't be loaded. */
  onFail: (part: 'page' | 'script') => void;
}

export interface SitePageProps {
  title: string;
  url: string;
  onLoad: () => void;
  /** Called if the page, or one that it links to, can't be shown. */
  onFail: () => void;
  /**
   * Called for a link to another site, or to something that isn't a web page, such as an email
   * address.
   */
  onOtherLink: (address: string) => void;
}

/** The state of a player. Times are in seconds. */
export interface PlayerStatus {
  seconds: number;
  /** 0 while it isn't known. */
  duration: number;
  playing: boolean;
}

export interface PlayerControls {
  play: () => void;
  pause: () => void;
  seekTo: (seconds: number) => void;
  setRate: (rate: number) => void;
}

export interface VideoStatus extends PlayerStatus {
  ready: boolean;
  failed: boolean;
  /** The player's own error message. */
  problem?: string;
}

export interface VideoViewProps {
  ref?: Ref<PlayerControls>;
  uri: string;
  /** Needed for videos that only members may see. */
  headers?: MediaSource['headers'];
  /** Starts again at the end. */
  loop?: boolean;
  onStatus: (status: VideoStatus) => void;
}
