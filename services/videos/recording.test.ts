/*
 * Drives the recording functions with a mocked recorder, mocked permissions and fake timers, and
 * checks the `recording` store, the clock, the alerts and the navigation spy `go`. The mocked
 * recorder delivers no pieces, so a video shows only in the URI that stopping returns. The store
 * and the running work outlive a test, so the setup first abandons what the previous test left
 * behind.
 */
import { account } from '@/api/account';
import * as recorder from '@/modules/screen-recorder';
import { allowMicrophone } from '@/platform/microphone';
import { allowCamera } from '@/platform/pickers';
import { bvAlert } from '@/services/alert';
import { keepVideo } from './keptVideos';
import {
  abandonRecording,
  armRecorder,
  changeRecording,
  closeRecorder,
  globalSeconds,
  recording,
  startRecording,
  stopRecording,
} from './recording';

jest.mock('@/modules/screen-recorder');
jest.mock('@/platform/camera', () => ({ default: () => null, __esModule: true }));
jest.mock('@/platform/microphone');
jest.mock('@/platform/pickers');
jest.mock('@/services/alert');
jest.mock('./keptVideos');

const native = jest.mocked(recorder);
const alerts = jest.mocked(bvAlert);
const go = jest.fn();
const passTime = (seconds: number) => jest.advanceTimersByTime(seconds * 1_000);

beforeEach(async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'log').mockReturnValue(undefined);
  jest.mocked(allowCamera).mockResolvedValue(true);
  jest.mocked(allowMicrophone).mockResolvedValue(true);
  native.startRecording.mockResolvedValue({ status: 'success' });
  native.stopRecording.mockResolvedValue({ status: 'success', outputURL: 'file:///clip.mp4' });
  native.isRecording.mockResolvedValue(false);
  // The recorder's answers are set first, because abandoning a leftover recording stops the
  // recorder. That stop runs in the background: it has to finish before the calls are cleared, or
  // the next test would count it.
  abandonRecording();
  await jest.advanceTimersByTimeAsync(0);
  jest.clearAllMocks();
});

afterEach(() => jest.useRealTimers());

test('opens the preview with the recorded time', async () => {
  armRecorder();
  await startRecording({ id: 4 });
  const ticks: number[] = [];
  // Subscribing reports the current second at once, hence the leading 0 before the five ticks.
  const stopListening = globalSeconds.subscribe((seconds) => ticks.push(seconds));
  passTime(5);
  expect(ticks).toEqual([0, 1, 2, 3, 4, 5]);
  // While the phone sleeps, time passes but no timer runs.
  jest.setSystemTime(Date.now() + 60_000);
  await stopRecording(go);
  stopListening();
  // 5 seconds with timers plus 60 asleep give 65, since the clock subtracts `startedAt` from the
  // current time.
  expect(go).toHaveBeenCalledWith('studio-record', {
    returnToPreview: true,
    recordedSeconds: 65,
    topic: { id: 4 },
    videoUri: 'file:///clip.mp4',
  });
  expect(globalSeconds.get()).toBe(0);
  expect(jest.getTimerCount()).toBe(0);
});

test('stops the clock after ten minutes, but not the recording', async () => {
  await startRecording();
  passTime(700);
  // The elapsed 700,000 ms are cut to 600,000 when the clock is read, without a subscriber or a
  // timer.
  expect(globalSeconds.get()).toBe(600);
  expect(native.stopRecording).not.toHaveBeenCalled();
  expect(recording.get().isGlobalRecording).toBe(true);
});

// The last column says whether the clock runs. A denied permission leaves the panel armed for
// another try, while a recorder error starts the clock without a video. In the last row
// `isRecording` fails too, which counts as not filming.
test.each([
  ['refuses', { status: 'permission_denied' }, false],
  ['fails', { status: 'error', error: 'No encoder' }, true],
  ['breaks', new Error('gone'), true],
] as const)('tells the member at once about a recorder that %s', async (_, answer, clockRuns) => {
  if (answer instanceof Error) {
    native.startRecording.mockRejectedValue(answer);
    native.isRecording.mockRejectedValue(answer);
  } else native.startRecording.mockResolvedValue(answer);
  armRecorder();
  await startRecording();
  expect(alerts).toHaveBeenCalledTimes(1);
  expect(recording.get()).toMatchObject({
    isGlobalRecording: clockRuns,
    recArmed: !clockRuns,
    filming: false,
  });
  native.stopRecording.mockRejectedValue(new Error('nothing to stop'));
  await stopRecording(go);
  // Without a video, no preview opens.
  expect(go).not.toHaveBeenCalled();
  // The first alert came from the start. Stopping adds one only if the clock ran, as it otherwise
  // returns before it reaches the recorder.
  expect(alerts.mock.calls.slice(1).map(([title]) => title)).toEqual(
    clockRuns ? ['Nothing was recorded'] : [],
  );
});

test('starts once and stops once after double taps', async () => {
  await Promise.all([startRecording(), startRecording()]);
  await Promise.all([stopRecording(go), stopRecording(go)]);
  expect(native.startRecording).toHaveBeenCalledTimes(1);
  expect(native.stopRecording).toHaveBeenCalledTimes(1);
  expect(go).toHaveBeenCalledTimes(1);
});

test('keeps the topic and the controls of a running recording when another page asks for a recorder', async () => {
  armRecorder({ id: 4 });
  await startRecording(recording.get().topic);
  passTime(3);
  armRecorder({ id: 5 });
  expect(recording.get()).toMatchObject({ recArmed: false, topic: { id: 4 } });
  expect(globalSeconds.get()).toBe(3);
});

test('does not film members who have turned the camera off', async () => {
  armRecorder();
  changeRecording({ cameraMode: 'off' });
  await startRecording();
  expect(recording.get().cameraMode).toBe('off');
});

test.each([
  ['closing the panel', () => closeRecorder(go)],
  ['signing out', abandonRecording],
])('%s while the recorder is asking for permission leaves nothing running', async (_, leave) => {
  armRecorder();
  const started = startRecording();
  // Not awaited: both ways out raise the close count before their first pause. The start notices
  // this once the recorder has answered and stops it itself, so closing finds nothing left to
  // stop.
  leave();
  await started;
  expect(native.stopRecording).toHaveBeenCalledTimes(1);
  expect(recording.get()).toMatchObject({ isGlobalRecording: false, recArmed: false });
  expect(go).not.toHaveBeenCalled();
});

test('keeps the running recording if a second start is refused or cancelled', async () => {
  await startRecording();
  native.isRecording.mockResolvedValue(true);
  native.startRecording.mockResolvedValue({ status: 'permission_denied' });
  armRecorder();
  await startRecording();
  expect(alerts).not.toHaveBeenCalled();
  expect(recording.get().isGlobalRecording).toBe(true);

  // This start also sees the changed close count, but leaves the older recording alone.
  // `closeRecorder` waits for it and then stops once, with a preview.
  const secondStart = startRecording();
  await closeRecorder(go);
  await secondStart;
  expect(native.stopRecording).toHaveBeenCalledTimes(1);
  expect(go).toHaveBeenCalledTimes(1);
  expect(recording.get()).toMatchObject({ isGlobalRecording: false, recArmed: false });
});

test('ends a recording without a preview if the session expires, and keeps the video for its member', async () => {
  // `keepForLater` calls `catch` on the result, so the mock must return a promise.
  jest.mocked(keepVideo).mockResolvedValue({} as never);
  account.setMember(11);
  await startRecording({ id: 4 });
  passTime(7);
  account.setMember(undefined, true);
  account.setMember(12);
  // Member 12 is signed in by now, so the owner has to come from the recording. The 7 seconds are
  // read before the store is reset.
  abandonRecording();
  await jest.advanceTimersByTimeAsync(0);
  expect(recording.get().isGlobalRecording).toBe(false);
  expect(go).not.toHaveBeenCalled();
  const about = { seconds: 7, topic: { id: 4 } };
  expect(jest.mocked(keepVideo).mock.calls).toEqual([['file:///clip.mp4', about, 11]]);
});
