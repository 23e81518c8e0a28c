export interface RecorderResult {
  status: 'success' | 'permission_denied' | 'error';
  /** Why, with "error". */
  error?: string;
  /** The recorded video, after a stop. */
  outputURL?: string;
}

/** Told each second of what a browser has recorded; a phone writes its file itself. */
export type OnPiece = (piece: Blob) => void;

export interface ScreenRecorder {
  startRecording: (withMic: boolean) => Promise<RecorderResult>;
  stopRecording: () => Promise<RecorderResult>;
  isRecording: () => Promise<boolean>;
}
