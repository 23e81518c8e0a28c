export interface RecorderResult {
  status: 'success' | 'permission_denied' | 'error';
  /** Why, with "error". */
  error?: string;
  /** The recorded video, after a stop. */
  outputURL?: string;
}

export interface ScreenRecorder {
  startRecording: (withMic: boolean) => Promise<RecorderResult>;
  stopRecording: () => Promise<RecorderResult>;
  isRecording: () => Promise<boolean>;
}
