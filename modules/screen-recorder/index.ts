import { requireOptionalNativeModule } from 'expo';
import type { OnPiece, RecorderResult, ScreenRecorder } from './types';

/** The recorder is a native module. In a build without it, recording returns an error. */
const native = requireOptionalNativeModule<ScreenRecorder>('ScreenRecorder');

const MISSING: RecorderResult = { status: 'error', error: 'Not available on this platform' };

export async function startRecording(withMic = true, _onPiece?: OnPiece): Promise<RecorderResult> {
  return native ? native.startRecording(withMic) : MISSING;
}

export async function stopRecording(): Promise<RecorderResult> {
  return native ? native.stopRecording() : MISSING;
}

export async function isRecording(): Promise<boolean> {
  return native ? native.isRecording() : false;
}
