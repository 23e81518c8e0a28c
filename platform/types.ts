/** Shapes that the phone's and the browser's form of a module have in common. */

export interface ImageAddress {
  uri: string;
  headers?: Record<string, string>;
}

export interface RemoteImageProps {
  source: ImageAddress;
  fit: 'cover' | 'contain';
  onError: () => void;
}

export interface Shared {
  title?: string;
  message: string;
  url?: string;
}

export type ShareOutcome = 'closed' | 'copied';

export interface Position {
  lat: number;
  lng: number;
}

export interface AuthBrowserEnd {
  /** "success" when the browser came back; "dismiss" or another word when it was left. */
  type: string;
  url?: string;
}

export interface PickedPhoto {
  fileName?: string | null;
  mimeType?: string;
  base64?: string | null;
}

export interface PickedDocument {
  name?: string;
  mimeType?: string;
  /** In bytes, where the picker knows it. */
  size?: number;
  base64: () => Promise<string>;
  /** Removes the copy that the picker made for the app. */
  discard: () => void;
}
