/*
 * Tests the recorder from the outside and its actions directly. The first test goes through the
 * whole app with fake timers: it opens an article, arms and starts the recorder, stops it and
 * looks at what the preview screen receives. The others set the shared recording state themselves
 * and check which face is shown and how gestures, limits and button presses change the bubble.
 * That state lives in a module and outlasts a test, so each test first sets the fields it depends
 * on.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions, Text } from 'react-native';
import { api } from '@/api/backend';
import MainApp from '@/app/MainApp';
import { authStore } from '@/services/auth';
import { figures } from '@/services/headerFigures';
import { changeRecording, recording } from '@/services/videos/recording';
import { bubbleFrame, changeShape, changeSize, createTouchHandler } from './actions';
import RecorderOverlay from './RecorderOverlay';

/**
 * Counts the renders of the article. Jest lifts the jest.mock calls above the imports and lets
 * their factories refer to outside variables only if the names begin with "mock".
 */
let mockDraws = 0;
/**
 * The props of the latest render of the preview screen, kept so that the test can read its params
 * and call its callbacks.
 */
let mockRecordProps: Record<string, unknown> = {};

// Both calls succeed at once, and the file's address here is the one that the preview must receive
// in the end.
jest.mock('@/modules/screen-recorder', () => ({
  startRecording: async () => ({ status: 'success' }),
  stopRecording: async () => ({ status: 'success', outputURL: 'file:///clip.mp4' }),
}));
jest.mock('@/platform/camera', () => ({ __esModule: true, default: () => null }));
jest.mock('@/platform/microphone', () => ({ allowMicrophone: async () => true }));
jest.mock('@/platform/pickers', () => ({ allowCamera: async () => true }));
jest.mock('@/platform/notificationTaps', () => ({ onNotificationTap: () => () => {} }));
// The callback is dropped, so work that waits for an idle moment never runs in these tests.
jest.mock('@/platform/idle', () => ({ whenIdle: () => {} }));
jest.mock('@/api/chatSocket', () => ({
  chatSocket: { on: () => {}, getState: () => 'ready' },
}));
jest.mock('@/services/push', () => ({ registerForPushNotifications: async () => undefined }));
// Takes the real table and replaces three screens, so the app's own navigation is tested without
// the contents of those screens.
jest.mock('@/app/screenTable', () => ({
  SCREENS: jest
    .requireActual('@/app/screenTable/standIns')
    .withStandIns(jest.requireActual('@/app/screenTable').SCREENS, {
      'community-home': MockHome,
      'blog-detail': MockArticle,
      'studio-record': MockRecord,
    }),
}));

function MockHome({ onNavigate }: { onNavigate: (key: string) => void }) {
  return <Text onPress={() => onNavigate('blog-detail')}>Read the news</Text>;
}

function MockArticle({ onRecReady }: { onRecReady: () => void }) {
  mockDraws += 1;
  return <Text onPress={onRecReady}>Record and Share</Text>;
}

function MockRecord(props: Record<string, unknown>) {
  mockRecordProps = props;
  return <Text>The preview</Text>;
}

const Face = () => <Text>The face</Text>;

/**
 * Moves the fake clock and lets promises settle in between, inside act so that React applies the
 * updates. With 0 ms it only finishes work that is already due, such as a lazy import or an answer
 * from a mock.
 */
const passTime = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

test('records an article, and opens the preview after Stop', async () => {
  jest.useFakeTimers();
  // Every call to the backend fails, so the recorder has to work without any answer from it.
  jest.spyOn(api, 'call').mockRejectedValue(new Error('offline'));
  jest.spyOn(console, 'log').mockReturnValue(undefined);
  const user = { uid: 11, name: 'Wanjiku', email: 'member@example.com', mustResetPassword: false };
  authStore.set({ user, loading: false });
  figures.set({ ...figures.get(), referralCode: 'ZURI42' });
  const { unmount } = render(<MainApp />);
  await passTime(0);
  fireEvent.press(screen.getByText('Read the news'));
  await passTime(0);
  fireEvent.press(screen.getByText('Record and Share'));
  await passTime(0);
  fireEvent.press(screen.getByLabelText('Start'));
  await passTime(0);
  // Counting begins after the start, so the renders of opening the article and starting don't
  // matter.
  mockDraws = 0;
  await passTime(7_000);
  expect(screen.getByText('ZURI42')).toBeTruthy();
  // Seven ticks of the clock and the watermark must not render the article below again.
  expect(mockDraws).toBe(0);

  // The label is the time itself, so finding the button also proves that the clock shows 7
  // seconds. The press opens the controls.
  fireEvent.press(screen.getByLabelText('0:07'));
  // The open controls are recorded too, so the clock must not look paused.
  await passTime(5_000);
  // The second press closes the controls again, so Stop must be gone.
  fireEvent.press(screen.getByLabelText('0:12'));
  expect(screen.queryByLabelText('Stop')).toBeNull();
  await passTime(1_000);
  fireEvent.press(screen.getByLabelText('0:13'));
  expect(screen.getByLabelText('Mic')).toBeDisabled();
  fireEvent.press(screen.getByLabelText('Stop'));
  await passTime(0);
  expect(screen.getByText('The preview')).toBeTruthy();
  expect(recording.get().isGlobalRecording).toBe(false);
  // The 13 seconds are the 7, 5 and 1 that passed since the start, including those with open
  // controls.
  expect(mockRecordProps).toMatchObject({
    params: { returnToPreview: true, recordedSeconds: 13, videoUri: 'file:///clip.mp4' },
  });
  // The recorder shows no panel on its own screen.
  act(() => (mockRecordProps.onRecReady as () => void)());
  await passTime(0);
  expect(screen.queryByLabelText('Start')).toBeNull();
  // Unmounting runs the cleanup of Recorder, which must also disarm a recorder that was armed but
  // not started.
  unmount();
  expect(recording.get().recArmed).toBe(false);
  jest.useRealTimers();
});

// The bubble and the full face exclude each other, so there is never more than one camera preview.
test.each([
  ['full', 1],
  ['bubble', 1],
  ['off', 0],
] as const)('with the camera set to "%s", shows %i face', (cameraMode, faces) => {
  changeRecording({ isGlobalRecording: true, cameraMode, Camera: Face });
  render(<RecorderOverlay routeKey="community-home" go={() => {}} />);
  expect(screen.queryAllByText('The face')).toHaveLength(faces);
  screen.unmount();
  changeRecording({ isGlobalRecording: false, Camera: undefined });
});

test('moves the bubble with one finger and resizes it with two, without a jump', () => {
  const finger = (identifier: number, pageX: number, pageY = 0) => ({ identifier, pageX, pageY });
  const bubble = () => {
    const { bubbleX, bubbleY, bubbleSize } = recording.get();
    return [bubbleX, bubbleY, bubbleSize];
  };
  changeRecording({ bubbleX: -10, bubbleY: 0, bubbleSize: 100 });
  const handleTouches = createTouchHandler();
  // The first call of a gesture only notes where it starts, and nothing moves yet.
  handleTouches([finger(1, 50)]);
  handleTouches([finger(1, 20, 5)]);
  // The finger went from 50 to 20, so the offset goes from -10 to -40.
  expect(bubble()).toEqual([-40, 5, 100]);
  // A second finger starts the gesture again with a distance of 100 and the size of 100.
  handleTouches([finger(1, 20), finger(2, 120)]);
  handleTouches([finger(1, 20), finger(2, 140)]);
  // The distance grew from 100 to 120, so the size becomes 100 * 1.2 = 120, and the position
  // stays.
  expect(bubble()).toEqual([-40, 5, 120]);
  handleTouches([finger(1, 20), finger(2, 21)]);
  // A distance of 1 would give a size of 1, which is raised to the minimum of 48.
  expect(bubble()).toEqual([-40, 5, 48]);
  handleTouches([finger(1, 0), finger(2, 900)]);
  expect(bubble()).toEqual([-40, 5, 200]);
  // Lifting the first finger leaves the second one as the only touch. Its new identifier starts
  // the gesture again at 900, so the next step moves the bubble by -10 and not by the gap between
  // the fingers.
  handleTouches([finger(2, 900)]);
  handleTouches([finger(2, 890)]);
  expect(bubble()).toEqual([-50, 5, 200]);
});

test('keeps the whole bubble on the screen if it is dragged over the edge', () => {
  const screen = Dimensions.get('window');
  // Turns the offsets from the home corner, 16 from the right and 120 from the bottom, into the
  // distance from the top left.
  const cornerOf = () => {
    const { width, height, bubbleX, bubbleY } = bubbleFrame(recording.get(), screen);
    return {
      left: screen.width - 16 - width + bubbleX,
      top: screen.height - 120 - height + bubbleY,
    };
  };
  const drag = (...points: [number, number][]) => {
    const handleTouches = createTouchHandler();
    for (const [pageX, pageY] of points) handleTouches([{ identifier: 1, pageX, pageY }]);
  };
  changeRecording({ bubbleX: 0, bubbleY: 0, bubbleSize: 200, bubbleShape: 'rectangle' });
  drag([500, 500], [-5_000, -5_000]);
  expect(cornerOf()).toEqual({ left: 0, top: 0 });
  // The drag before went far beyond the corner. This one must start from the visible place, or the
  // bubble would not move until the excess was used up.
  drag([10, 10], [40, 30]);
  expect(cornerOf()).toEqual({ left: 30, top: 20 });
  drag([0, 0], [5_000, 5_000]);
  // A rectangle of size 200 is 200 * 1.4 = 280 wide and 200 * 0.8 = 160 high.
  expect(cornerOf()).toEqual({ left: screen.width - 280, top: screen.height - 160 });
});

test('goes through all sizes and shapes, and starts again', () => {
  // The first value is a regular step, the second one is a size that only a pinch leaves. 120
  // counts as medium, so large comes next.
  const sizes = [170, 120].map((bubbleSize) => {
    changeRecording({ bubbleSize });
    return [1, 2, 3].map(() => {
      changeSize();
      return recording.get().bubbleSize;
    });
  });
  expect(sizes).toEqual([
    [100, 130, 170],
    [170, 100, 130],
  ]);
  changeRecording({ bubbleShape: 'square' });
  const shapes = [1, 2, 3].map(() => {
    changeShape();
    return recording.get().bubbleShape;
  });
  expect(shapes).toEqual(['rectangle', 'circle', 'square']);
});
