/*
 * Checks the detail screen from the outside: where its button leads, what it hands to the recorder
 * and when it asks for submissions. Each screen test renders through open, which waits for the
 * first loads, and then presses what a member would press. Requests are watched through a spy on
 * the shared api object, so the data modules in between run for real.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pause } from '@/utils/pause';
import StudioChallengeDetailScreen from './StudioChallengeDetailScreen';
import { heightAt } from './Submissions';

const go = jest.fn();
const onRecReady = jest.fn();
const read = jest.spyOn(api, 'read');
/**
 * Waits 20 ms inside act, so that promises settling meanwhile are rendered before the next check.
 */
const settle = () => act(() => pause(20));

async function open(challenge?: object) {
  render(
    <StudioChallengeDetailScreen
      params={{ challenge }}
      onNavigate={go}
      onBack={jest.fn()}
      onRecReady={onRecReady}
    />,
  );
  await settle();
}

// Forgets the recorded calls but leaves the spy in place, so the call counts start at 0 in each
// test.
beforeEach(() => jest.clearAllMocks());

test.each([
  ['task', '/task/3006', 'Task', 'task-detail', { taskId: '3006' }],
  ['quiz_play', '/quiz/17', 'Quiz', 'quiz-detail', { config: { id: '17' } }],
  ['pool_preview', '/pool/4', 'Pool', 'pools', undefined],
  ['article', '/blog/3', 'Article', 'blog-detail', { articleId: '3' }],
])(
  'a topic about a %s opens its page, to record there',
  async (source_type, source_ref, label, key, params) => {
    await open({ id: 2, source_type, source_ref });
    fireEvent.press(screen.getByRole('button', { name: `🎯 Go to ${label} & Start Recording` }));
    expect(onRecReady).toHaveBeenCalledWith(expect.objectContaining({ id: 2 }));
    // The pool page is opened with no second argument. The expected list then has one item,
    // because toEqual compares the lengths of arrays.
    expect(go.mock.lastCall).toEqual(params ? [key, params] : [key]);
  },
);

// None of these starts with a known prefix. "task/5" lacks the leading slash, so it gets no label
// either.
test.each([
  [{ source_ref: '/other/5' }, '🎯 Go to Article & Start Recording'],
  [{ source_ref: 'task/5' }, '🔴 Record & Post'],
  [undefined, '🔴 Record & Post'],
])('opens the recorder at once for a topic with %j', async (topic, button) => {
  await open(topic);
  fireEvent.press(screen.getByRole('button', { name: button }));
  expect(go).toHaveBeenCalledWith('studio-record', { topic: expect.any(Object) });
});

test('loads the submissions again until there are some', async () => {
  const clip = { id: 9, caption: 'Nine of ten', views: 12_345, likes: 999 };
  const show = async (name: string) => {
    fireEvent.press(screen.getByRole('tab', { name }));
    await settle();
  };
  await open({ id: 2 });
  expect(read).not.toHaveBeenCalled();
  // Three replies are queued but two are used. The empty one makes the second visit ask again, the
  // second brings a clip, and the third visit keeps it.
  for (const reply of [{ submissions: [] }, { submissions: [clip] }, { submissions: [] }]) {
    read.mockResolvedValueOnce(reply);
    await show('Submissions');
    await show('Introduction');
  }
  expect(read).toHaveBeenCalledTimes(2);
  await show('Submissions');
  // The reply names no creator, so this label also covers the default name and the rounding of the
  // views.
  fireEvent.press(screen.getByRole('button', { name: 'Nine of ten, Creator, 12.3K views' }));
  expect(go).toHaveBeenCalledWith('studio-clip', {
    clip: expect.objectContaining({ id: 9, is_mine: false, creator_name: 'Creator' }),
  });
});

test('the tiles have different heights', () =>
  expect([0, 1, 2, 3, 4, 5, 6, 7].map(heightAt)).toEqual([150, 170, 190, 210, 160, 180, 200, 150]));
