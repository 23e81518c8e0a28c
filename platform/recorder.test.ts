import { startRecorder } from './recorder';

const mockNative = {
  isRecording: false,
  uri: 'file:note.m4a',
  prepareToRecordAsync: async () => {},
  record: () => {
    mockNative.isRecording = true;
  },
  pause: () => {
    mockNative.isRecording = false;
  },
  stop: async () => {},
  release: () => {},
};
jest.mock('expo-audio', () => ({
  AudioModule: { AudioRecorder: jest.fn(() => mockNative) },
  RecordingPresets: { HIGH_QUALITY: {} },
  setAudioModeAsync: async () => {},
}));

test('what the member has paused stays so, though Android goes on when the app comes back', async () => {
  const recorder = await startRecorder();
  jest.useFakeTimers();
  recorder.pause();
  mockNative.record();
  jest.advanceTimersByTime(200);
  expect(mockNative.isRecording).toBe(false);
  recorder.resume();
  jest.advanceTimersByTime(200);
  expect(mockNative.isRecording).toBe(true);
  recorder.pause();
  expect(await recorder.stop()).toBe('file:note.m4a');
  expect(jest.getTimerCount()).toBe(0);
});
