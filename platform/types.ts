import type { ReactNode, Ref, RefObject } from 'react';
import type { StyleProp, TextProps, TextStyle, View, ViewProps, ViewStyle } from 'react-native';

/** Shapes that the phone's and the browser's form of a module have in common. */

/** Where a picture or a video is, and what has to go along to get it. */
export interface MediaSource {
  uri: string;
  headers?: Record<string, string>;
}

/** How a download ended: with the file's place on this phone, or with what the server said instead. */
export type Download = { uri: string } | { status: number };

export interface RemoteImageProps {
  source: MediaSource;
  fit: 'cover' | 'contain';
  onLoad?: () => void;
  onError: () => void;
}

/** Texts in a row need a bound on how far they grow, or only the short ones do. */
export interface FitTextProps extends Pick<TextProps, 'maxFontSizeMultiplier'> {
  children: string | number;
  /** Its size where there is room. */
  size: number;
  /** How many it may take, if not one. */
  lines?: number;
  style?: StyleProp<TextStyle>;
}

interface Spoken {
  /** Doesn't wait for the end of what is being read. */
  urgent?: boolean;
}

export type LiveViewProps = ViewProps & Spoken & { ref?: Ref<View> };
export type LiveTextProps = TextProps & Spoken;

export type ShareOutcome = 'closed' | 'copied';

export interface Position {
  lat: number;
  lng: number;
}

/** A part of the map by its middle and the degrees that it spans. */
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
  /** An emoji in its head; without one it is a plain pin. */
  glyph?: string;
  selected?: boolean;
}

export interface MapProps {
  pins: readonly MapPin[];
  /** What it opens on. */
  region: MapRegion;
  onPin: (id: number) => void;
  /** It came to rest there. */
  onRest: (region: MapRegion) => void;
  /** Without it a tap beside the pins does nothing. */
  onTap?: (at: Position) => void;
}

export interface AuthBrowserEnd {
  /** "success" when the browser came back; "dismiss" or another word when it was left. */
  type: string;
  url?: string;
}

/** A photo as it comes from the library, whole. */
export interface PickedPhoto {
  fileName?: string | null;
  mimeType?: string;
  base64?: string | null;
}

/** How a photo is made small enough to be sent within a call. */
export interface SmallPhoto {
  /** The longer side at most, in points. */
  longest: number;
  /** From 0 to 1. */
  quality: number;
  /** Lets the member cut out a square, where the phone can. */
  square?: boolean;
}

export interface PickedDocument {
  name?: string;
  mimeType?: string;
  /** In bytes, where the picker knows it. */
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

/** A recording under way. */
export interface SoundRecorder {
  lengthMs: () => number;
  pause: () => void;
  resume: () => void;
  /** Ends it and lets go of the microphone; gives the file. */
  stop: () => Promise<string | undefined>;
}

/** A file of the phone, for a form. */
export interface LocalFile {
  uri: string;
  fileName: string;
  mimeType: string;
}

/** A notification of the app's own, shown at once. */
export interface LocalNotification {
  title: string;
  body: string;
  data: Record<string, unknown>;
}

export interface FileState {
  exists: boolean;
  /** In bytes; 0 where it isn't known. */
  size: number;
}

/** The body of a call that carries a file, kept outside the memory. */
export interface CallBody {
  /** What the file itself had, in bytes. */
  fileSize: number;
  post: (url: string, headers: Record<string, string>) => Promise<Response>;
  discard: () => void;
}

export interface CameraPreviewProps {
  facing: 'front' | 'back';
  onFail: () => void;
}

/** What the back camera sees, read for QR codes. */
export interface QrCameraProps {
  torch: boolean;
  onReady: () => void;
  /** Called again and again while a code is in view. */
  onCode: (text: string) => void;
  onFail: () => void;
}

export interface CameraAccess {
  granted: boolean;
  /** False when only the phone's settings can still change it. */
  canAskAgain: boolean;
}

/** A photo of the member's, searched for QR codes. */
export interface PhotoOfCode {
  /** The text of the first one; none without any. */
  text: string | undefined;
}

export interface ToggleProps {
  value: boolean;
  onChange: (on: boolean) => void;
  accessibilityLabel: string;
  disabled?: boolean;
  /** While it is on, in place of green. */
  color?: string;
}

export interface KeyboardCover {
  /** For the view that gives way to the keyboard. */
  view: RefObject<View | null>;
  /** The height of its part under the keyboard; 0 while that is closed. */
  cover: number;
}

/** How something stands: what isn't named is at rest. */
export interface Stance {
  opacity?: number;
  x?: number;
  y?: number;
  scale?: number;
}

export interface EasedProps {
  /** Where it starts when it is first drawn; without it, at once where it belongs. */
  from?: Stance;
  to: Stance;
  ms: number;
  /** Stays where it starts for so long. */
  delay?: number;
  /** Arrives with a small bounce. The figures are the phone's: the browser has one bounce. */
  spring?: boolean | { tension: number; friction: number };
  /** Called when it has arrived. */
  onRest?: () => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** What a server's answer became on this phone. */
export interface SavedFile {
  uri: string;
  status: number;
  /** Empty when the server named none. */
  mimetype: string;
  /** In bytes. */
  size: number;
}

export interface InnerPageProps {
  ref?: Ref<{ post: (text: string) => void }>;
  title: string;
  html: string;
  /** Where its scripts come from. */
  origin: string;
  onMessage: (text: string) => void;
  /** The page could not be shown, or a part of it not be loaded. */
  onFail: (what: 'page' | 'script') => void;
}

export interface SitePageProps {
  title: string;
  url: string;
  onShown: () => void;
  /** The page, or one that a link in it leads to, can't be shown. */
  onFail: () => void;
  /** A link to another site, or to something that is no web page, such as an e-mail address. */
  onOther: (address: string) => void;
}

/** How far a player has come; times are in seconds. */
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
  /** Why, in the player's words. */
  problem?: string;
}

export interface VideoViewProps {
  ref?: Ref<PlayerControls>;
  uri: string;
  /** For what only members may see. */
  headers?: MediaSource['headers'];
  /** Begins again at its end. */
  loop?: boolean;
  onStatus: (status: VideoStatus) => void;
}
