export interface RecorderResult {
  status: 'success' | 'permission_denied' | 'error';
  /** The reason for an "error". */
  error?: string;
  /** The recorded video, after a stop. */
  outputURL?: string;
}

/** Gets a piece of the recording each second, in browsers only. A phone writes its file itself. */
export type OnPiece = (piece: Blob) => void;

export interface ScreenRecorder {
  startRecording: (withMic: boolean) => Promise<RecorderResult>;
  stopRecording: () => Promise<RecorderResult>;
  isRecording: () => Promise<boolean>;
}
