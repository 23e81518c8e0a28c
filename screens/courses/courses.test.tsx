/*
 * Renders the list of courses, a course with its lessons, and the summary of a course against
 * stubbed `api` methods, then checks what the member sees and where a press leads. `openList` and
 * `openCourse` stub the replies before they render, because the pages ask for their data as soon
 * as they open, and then wait until the replies are on the screen. Navigation is recorded by the
 * shared mock `go`, and alerts by `alerts`. The stubs on `api` are undone after each test, so a
 * test sets up the replies it depends on.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';
import V1CourseComplete from './Complete';
import V1Course from './Course';
import V1Courses from './Courses';

// Jest hoists this call above the imports, so the pages already get this storage when they load.
// Reads find nothing saved and writes are dropped.
jest.mock('@/platform/storage', () => ({
  storage: { get: async () => null, set: async () => undefined },
}));

/**
 * Each lesson takes 25 minutes, which is where the total of 1h 15m for three lessons comes from in
 * the summary test.
 */
const lesson = (id: number, isCompleted = false) => ({
  id,
  name: `Lesson ${id}`,
  duration_min: 25,
  completed: isCompleted,
  body: 'Read this.',
});
/**
 * Lesson 1 is complete and 2 and 3 are open, so “Continue lesson” leads to lesson 2 of 3.
 */
const COURSE = {
  id: 7,
  name: 'Selling',
  topic: 'Business',
  enrolled: true,
  lessons: [lesson(1, true), lesson(2), lesson(3)],
};
/**
 * Only the `part` field contains the word “Listen”, so a search for it shows that parts are
 * searched too. There are no lessons, hence “1 part · 0 min”.
 */
const PART = {
  id: 8,
  name: 'Agents',
  topic: 'Agent',
  part: 'Part 1: Listen',
  is_agent_track: true,
};

const alerts = collectAlerts();
const go = jest.fn();
beforeEach(() => go.mockReset());
afterEach(() => jest.restoreAllMocks());

/**
 * An empty async `act` lets promises that have already been answered run their callbacks, and
 * applies the state updates that follow.
 */
const settle = () => act(async () => {});
const press = async (name: string | RegExp) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await settle();
};
const expectText = (text: string | RegExp) => expect(screen.getByText(text)).toBeOnTheScreen();
/**
 * Uses `queryByText`, which returns null if nothing matches, where `getByText` would throw.
 */
const expectNoText = (text: string | RegExp) => expect(screen.queryByText(text)).toBeNull();

/**
 * The id is passed as the text '7', yet the tests expect calls with the number 7, so they also
 * cover the conversion. The stubbed reply stays in place for later reads of the course until a
 * test replaces it.
 */
async function openCourse(course: object) {
  jest.spyOn(api, 'communityCourseGet').mockResolvedValue({ success: true, course });
  render(<V1Course params={{ courseId: '7' }} onNavigate={go} onBack={() => undefined} />);
  await settle();
}

describe('the list of courses', () => {
  // The page asks for the courses and the figures separately, so both need a reply. With 1 of 3
  // started courses complete, the figures show 33%.
  async function openList(courses: object[]) {
    jest.spyOn(api, 'communityCourses').mockResolvedValue({ success: true, courses });
    jest
      .spyOn(api, 'communityCourseStats')
      .mockResolvedValue({ success: true, enrolled: 3, completed: 1 });
    render(<V1Courses onNavigate={go} />);
    await settle();
  }
  const search = (text: string) =>
    fireEvent.changeText(screen.getByPlaceholderText('Search courses or industries'), text);

  test('finds pathways by the name of a part, and says if nothing matches', async () => {
    // Two courses share the name “Selling” and differ in topic and price, so the number of matches
    // for that name tells which of them are listed.
    await openList([COURSE, { ...COURSE, id: 9, topic: 'Digital', price_usd: 5 }, PART]);
    expectText('1 of 3 started courses complete');
    expectText('33%');
    expectText('$5');
    // The spaces and capitals check that the search ignores both. The message below repeats the
    // text without its spaces but with its capitals.
    search(' LISTEN ');
    expectText('1 part · 0 min');
    // The pathway was found by its part, but neither “Selling” course contains the word, so both
    // texts are on the screen at once.
    expectText('Nothing matched “LISTEN”.');
    // More than one button has this name at this point, and the second is pressed. The cast is for
    // the type checker, as an indexed element may be undefined.
    fireEvent.press(screen.getAllByRole('button', { name: 'Clear search' })[1] as never);
    expect(screen.getAllByText('Selling')).toHaveLength(2);
    // The tab leaves only course 9, whose topic is Digital. The pathway can still be opened
    // afterwards, although its topic is Agent.
    fireEvent.press(screen.getByRole('tab', { name: 'Digital' }));
    expect(screen.getAllByText('Selling')).toHaveLength(1);
    await press('View pathway');
    expect(go).toHaveBeenCalledWith('community-course', { courseId: 8 });
  });

  test('shows no sections if there are no courses', async () => {
    await openList([]);
    expectText('No courses available');
    expectNoText('Skills courses');
  });
});

describe('a course', () => {
  // The first case shows that the agent track comes before the price: the course costs $100 but is
  // shown as included. A price of 0 changes both the label and the button.
  test.each([
    [{ is_agent_track: true, price_usd: 100 }, 'Included', 'Enrol and start'],
    [{ price_usd: 0 }, 'Free', 'Start course'],
    [{ price_usd: 5 }, '$5', 'Enrol and start'],
  ])('with %j shows the right price and button', async (fields, price, button) => {
    await openCourse({ ...COURSE, ...fields, enrolled: false });
    expect(screen.getAllByText(price).length).toBeGreaterThan(0);
    expect(screen.getByRole('button', { name: button })).toBeOnTheScreen();
    // Until the member is enrolled, lessons can't be opened, so none of them is a button.
    expect(screen.queryByRole('button', { name: /^Lesson 1/ })).toBeNull();
  });

  // The refusal may be a code or a sentence. Both arrive as an ordinary reply with `success:
  // false`, not as a thrown error, and lead to the plans instead of the general error message.
  test.each(['enrollment_refused', 'Membership needed'])(
    'opens the plans if enrolling fails with %s',
    async (error) => {
      await openCourse({ ...COURSE, enrolled: false });
      jest.spyOn(api, 'communityCourseEnroll').mockResolvedValue({ success: false, error });
      await press('Start course');
      expect(go).toHaveBeenCalledWith('community-course-join', { courseId: 7 });
      expectNoText(/Something went wrong/);
    },
  );

  test('says that enrolling failed, and lets the member try again', async () => {
    await openCourse({ ...COURSE, enrolled: false });
    // Only the first call fails. The second press gets the reply that is set further down, so the
    // same button has to work again after the error.
    const enrol = jest.spyOn(api, 'communityCourseEnroll').mockRejectedValueOnce(new Error('Lost'));
    await press('Start course');
    expectText('Something went wrong. Please try again.');
    enrol.mockResolvedValue({ success: true, course: COURSE });
    await press('Start course');
    expectText('Your progress');
    expectText('LESSON 2 OF 3');
  });
});

describe('a lesson', () => {
  test('is marked as complete, and offers the next one', async () => {
    await openCourse(COURSE);
    await press('Continue lesson');
    expectText('LESSON 2 OF 3');
    // The reply holds the whole course, and the page takes its progress from there: lessons 1 and
    // 2 are now complete, so it shows 2 of 3.
    const updated = { ...COURSE, lessons: [lesson(1, true), lesson(2, true), lesson(3)] };
    const complete = jest
      .spyOn(api, 'communityCourseCompleteLesson')
      .mockResolvedValue({ success: true, course: updated });
    await press('Mark lesson complete');
    expect(complete).toHaveBeenCalledWith(7, 2);
    expectText('2 of 3 lessons complete');
    await press('Continue to lesson 3');
    expectText('LESSON 3 OF 3');
  });

  test('is not marked as complete again if only the reply was lost', async () => {
    await openCourse(COURSE);
    await press('Continue lesson');
    const updated = { ...COURSE, lessons: [lesson(1, true), lesson(2, true), lesson(3)] };
    // From here on, reading the course again shows lesson 2 as complete, as if the request had
    // arrived and only its reply was lost. The page has to find that out by reading, because
    // sending again would raise the call count above 1.
    jest.spyOn(api, 'communityCourseGet').mockResolvedValue({ success: true, course: updated });
    const complete = jest.spyOn(api, 'communityCourseCompleteLesson').mockClear();
    complete.mockRejectedValue(new Unconfirmed('Connection lost.'));
    await press('Mark lesson complete');
    expectText('2 of 3 lessons complete');
    expect(complete).toHaveBeenCalledTimes(1);
  });

  test('tells a member who left the page that it wasn’t marked as complete', async () => {
    // The clock is faked before the page opens, so that the three seconds below pass at once.
    jest.useFakeTimers();
    await openCourse(COURSE);
    await press('Continue lesson');
    jest
      .spyOn(api, 'communityCourseCompleteLesson')
      .mockRejectedValue(new Unconfirmed('Connection lost.'));
    await press('Mark lesson complete');
    // The stub for reading the course still returns lesson 2 as open, so the check after the lost
    // reply finds that nothing was saved. With the page gone, the member can only be told by an
    // alert.
    screen.unmount();
    await act(() => jest.advanceTimersByTimeAsync(3_000));
    jest.useRealTimers();
    const message = '“Lesson 2” wasn’t marked as complete.';
    expect(alerts).toMatchObject([{ title: 'Not done', message }]);
  });

  test('stays open and shows an error if the reply is empty', async () => {
    await openCourse(COURSE);
    await press('Continue lesson');
    // An empty object has neither `success` nor a course. It must count as a failure and not
    // replace the course on the screen.
    jest.spyOn(api, 'communityCourseCompleteLesson').mockResolvedValue({});
    await press('Mark lesson complete');
    expectText('Something went wrong. Please try again.');
    expectText('LESSON 2 OF 3');
  });

  test('stays closed if the member leaves it before the reply', async () => {
    await openCourse(COURSE);
    await press('Continue lesson');
    // Holds the function that resolves the reply, so the test decides when it arrives: here, after
    // the member has gone back to the course.
    let answer = (_reply: object) => {};
    jest
      .spyOn(api, 'communityCourseCompleteLesson')
      .mockReturnValue(new Promise((resolve) => (answer = resolve as never)));
    await press('Mark lesson complete');
    await press('Back to course');
    const lessons = [lesson(1, true), lesson(2, true), lesson(3)];
    await act(async () => answer({ success: true, course: { ...COURSE, lessons } }));
    // The late reply must not open the lesson again, but its progress still counts.
    expectText('Course content');
    expectText('2 of 3 lessons');
  });
});

// Scores are rounded to whole percentages: 83.4 becomes 83% and 61.5 becomes 62%. An exam without
// any result reads as not sat.
test.each([
  [{ has_passed: true, passed_score: 83.4, attempt_count: 1 }, '83%', 'Certificate issued'],
  [{ last_score: 61.5, next_fee_usd: 100 }, '62% (not passed)', /costing \$100\.$/],
  [{}, 'Not sat', 'No certificate yet'],
])('the summary of a course shows the exam’s result with %j', async (exam, best, card) => {
  jest
    .spyOn(api, 'communityCourseGet')
    .mockResolvedValue({ success: true, course: { ...COURSE, certification_id: 4 } });
  jest.spyOn(api, 'certStatus').mockResolvedValue({ success: true, ...exam });
  render(<V1CourseComplete params={{ courseId: 7 }} onNavigate={go} onBack={() => undefined} />);
  await settle();
  expectText('1h 15m');
  expectText(best);
  expectText(card);
});

test('a course only opens its exam if it has one', async () => {
  await openCourse(COURSE);
  expectText('Final exam');
  expectText('LOCKED');
  // Without a `certification_id` the exam is listed as locked and can't be pressed.
  expect(screen.queryByRole('button', { name: /^Final exam/ })).toBeNull();
  screen.unmount();

  await openCourse({ ...COURSE, certification_id: 4 });
  await press(/^Final exam/);
  const examParams = { certificationId: 4, courseId: 7 };
  expect(go).toHaveBeenLastCalledWith('community-exam-intro', examParams);
});

test('a course still lists all its lessons after the member has read one', async () => {
  // With five lessons the list is shortened, and “Lesson 5” appears only after the whole list is
  // opened. That choice has to survive opening a lesson and coming back.
  await openCourse({ ...COURSE, lessons: [1, 2, 3, 4, 5].map((id) => lesson(id)) });
  expectNoText('Lesson 5');
  await press('View all 5 lessons');
  await press(/^Lesson 5/);
  await press('Back to course');
  expectText('Lesson 5');
});

// A course counts as complete only if it has lessons and all of them are done. The empty list
// guards against treating “no open lessons” as complete.
test.each([
  [[lesson(1, true)], 'Course complete'],
  [[lesson(1, true), lesson(2)], 'Your course so far'],
  [[], 'Your course so far'],
])(
  'the summary of a course without an exam has no link to one (%j: %s)',
  async (lessons, title) => {
    const course = { ...COURSE, lessons };
    jest.spyOn(api, 'communityCourseGet').mockResolvedValue({ success: true, course });
    render(<V1CourseComplete params={{ courseId: 7 }} onNavigate={go} onBack={() => undefined} />);
    await settle();
    expectText(title);
    expect(screen.queryAllByText('COURSE COMPLETE')).toHaveLength(
      title === 'Course complete' ? 1 : 0,
    );
    expectText('No certificate yet');
    expect(screen.queryByRole('button', { name: 'See the exam' })).toBeNull();
  },
);

// After one attempt, the last score is also the best. After two failed ones, an earlier score may
// have been higher, so the label says “Last”. After a pass, the passed score of 90 is shown, even
// though the last score is 20.
test.each([
  [{ attempt_count: 1, last_score: 70 }, 'Best exam score', '70% (not passed)'],
  [{ attempt_count: 2, last_score: 20 }, 'Last exam score', '20% (not passed)'],
  [
    { attempt_count: 3, last_score: 20, has_passed: true, passed_score: 90 },
    'Best exam score',
    '90%',
  ],
])(
  'the summary of a course doesn’t call the last exam score the best one (%j)',
  async (exam, label, value) => {
    const course = { ...COURSE, lessons: [lesson(1, true)], certification_id: 5 };
    jest.spyOn(api, 'communityCourseGet').mockResolvedValue({ success: true, course });
    jest.spyOn(api, 'certStatus').mockResolvedValue({ success: true, ...exam });
    render(<V1CourseComplete params={{ courseId: 7 }} onNavigate={go} onBack={() => undefined} />);
    await settle();
    expectText(label);
    expectText(value);
  },
);
