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
