/*
 * Tests the recorder of voice notes on top of a fake native recorder. The tests change
 * `mockNative` directly to play what Android does by itself, and `mockAwake` holds the names that
 * currently keep the screen on.
 */
import { startRecorder } from './recorder';

/**
 * Every `AudioRecorder` that is constructed is this same object, so its state carries over from
 * one test to the next.
 */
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
  stop: async () => ({ url: 'file:note.m4a' }),
  release: () => {},
};
const mockDrop = jest.fn();
const mockMode = jest.fn();
jest.mock('./fileCopy', () => ({ dropCopy: async (uri: string) => mockDrop(uri) }));
jest.mock('expo-audio', () => ({
  AudioModule: { AudioRecorder: jest.fn(() => mockNative) },
  RecordingPresets: { HIGH_QUALITY: {} },
  setAudioModeAsync: async (mode: object) => mockMode(mode),
}));

const mockAwake = new Set<string>();
jest.mock('expo-keep-awake', () => ({
  activateKeepAwakeAsync: async (name: string) => mockAwake.add(name),
  deactivateKeepAwake: async (name: string) => mockAwake.delete(name),
}));

test('a paused recording stays paused, even if Android continues it when the member comes back', async () => {
  const recorder = await startRecorder();
  jest.useFakeTimers();
  expect(mockAwake.size).toBe(1);
  recorder.pause();
  expect(mockAwake.size).toBe(0);
  // Plays Android's part: the native recorder continues without a call of `resume`.
  mockNative.record();
  // Within this time, the recorder has to notice and pause again.
  jest.advanceTimersByTime(200);
  expect(mockNative.isRecording).toBe(false);
  recorder.resume();
  jest.advanceTimersByTime(200);
  expect(mockNative.isRecording).toBe(true);
  expect(mockAwake.size).toBe(1);
  recorder.pause();
  expect(await recorder.stop()).toBe('file:note.m4a');
  // A timer that is left over would go on after the recording has ended.
  expect(jest.getTimerCount()).toBe(0);
  expect(mockAwake.size).toBe(0);
});

test('voice notes can still be heard on a phone set to vibrate', async () => {
  mockMode.mockClear();
  jest.spyOn(mockNative, 'prepareToRecordAsync').mockRejectedValueOnce(new Error('In a call'));
  await expect(startRecorder()).rejects.toThrow('In a call');
  await (await startRecorder()).stop();
  const audible = [expect.objectContaining({ playsInSilentMode: true })];
  // Two starts, of which the first fails, and one stop change the mode four times. Each change has
  // to keep sound audible, including those after a failure or a stop.
  expect(mockMode.mock.calls).toEqual([audible, audible, audible, audible]);
});

test('a recording that Android could not finish is deleted, and not sent', async () => {
  const recorder = await startRecorder();
  // The package doesn't throw, and still has the file's address.
  jest.spyOn(mockNative, 'stop').mockResolvedValueOnce({ canRecord: false } as never);
  // The result above has no `url`, unlike that of a finished recording.
  await expect(recorder.stop()).rejects.toThrow('Your phone may be full.');
  expect(mockDrop).toHaveBeenCalledWith('file:note.m4a');
});
