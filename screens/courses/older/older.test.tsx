/*
 * Checks the lesson parser with a table, and three course screens by rendering them with the api
 * methods replaced by spies. The screens load asynchronously, so a test renders, awaits settle,
 * and only then looks for text or presses a button. Navigation is checked through go, one mock
 * shared by the tests and reset before each.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { Unconfirmed } from '@/utils/failure';
import CoursesScreen from './AppCourses';
import CourseDetailScreen from './CourseDetail';
import { toLessonBlocks } from './lessonBlocks';
import StageStudyScreen from './StageStudy';

// toMatchObject ignores extra keys, such as bold: false on plain text, but the number of blocks
// must match. In the last row the br becomes a line break inside one block, while the closing p
// and the li start new ones.
test.each([
  ['Only words', [{ kind: 'text', text: 'Only words' }]],
  ['- one', [{ kind: 'bullet', text: 'one' }]],
  [
    '<h2 id="a">Start</h2><div><p>A <b>bold</b> word<br/>here</p></div><li>• point</li>',
    [
      { kind: 'heading', text: 'Start' },
      { kind: 'text', text: 'A bold word\nhere', bold: true },
      { kind: 'bullet', text: 'point' },
    ],
  ],
])('%j becomes the right blocks', (html, blocks) =>
  expect(toLessonBlocks(html)).toMatchObject(blocks),
);

const go = jest.fn();
beforeEach(() => go.mockReset());
/**
 * An empty async act lets resolved promises run and their state updates reach the screen.
 */
const settle = () => act(async () => {});
/**
 * getByRole throws if no button has this name, so a press also checks that the button is there.
 */
const press = async (name: string) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await settle();
};
const expectText = (text: string) => expect(screen.getByText(text)).toBeOnTheScreen();

/**
 * Five lessons against a limit of three leave the "2 more" expected below. The second module has
 * no entry in user_stages, so it stands for a stage without progress.
 */
const COURSE = {
  name: 'Car Wash',
  price: '$15/mo',
  modules: [{ title: 'x', lessons: [1, 2, 3, 4, 5].map((n) => ({ title: `L${n}` })) }, {}],
  user_stages: [{ status: 'passed', certId: 4, courseId: 4 }],
};

test('the list loads the passed stages from each live course', async () => {
  const [slug, isLive] = ['car-wash', true];
  // Neither course here carries user_stages, so the passed stage can only come from
  // getCourseDetail, which is called for a live course.
  const courses = [{ slug, live: isLive, name: 'Car Wash' }, { slug: 'inventory' }];
  jest.spyOn(api, 'getCourses').mockResolvedValue({ success: true, courses });
  jest.spyOn(api, 'getCourseDetail').mockResolvedValue({ success: true, course: COURSE });
  render(<CoursesScreen onNavigate={go} />);
  await settle();
  expectText('1 of 3');
  expectText('Start Stage 2');
});

test('a passed stage opens its result, and the others open their exam', async () => {
  jest.spyOn(api, 'getCourseDetail').mockResolvedValue({ success: true, course: COURSE });
  const status = { success: true, has_passed: true, passed_score: 81.25, question_count: 40 };
  jest.spyOn(api, 'certStatus').mockResolvedValue(status);
  render(<CourseDetailScreen params={{}} onNavigate={go} />);
  await settle();
  expectText('1 of 2');
  expectText('+ 2 more lessons');
  await press('Review stage 1');
  // 81.25 percent of 40 questions is 32.5, and the expected score is the next whole number, 33.
  const outcome = { certId: 4, passed: true, score: 33, scorePct: 81.25 };
  expect(go).toHaveBeenLastCalledWith('exam-results', expect.objectContaining(outcome));
  await press('Start stage 2');
  // Stage 2 has no progress entry, and buildStages gives such a stage 0 for both ids.
  expect(go).toHaveBeenLastCalledWith('course-exam', {
    slug: 'car-wash',
    stageN: '2',
    certId: 0,
    courseId: 0,
  });
});

test('a stage loads its lessons, and counts a completed lesson only once', async () => {
  jest.spyOn(api, 'getCourseDetail').mockResolvedValue({ success: true, course: COURSE });
  const lessons = jest.spyOn(api, 'getCourseLessons').mockResolvedValue({
    success: true,
    total_lessons: 2,
    completed_count: 1,
    sections: [{ name: 'One', lessons: [{ id: 1, title: 'First' }] }],
  });
  const complete = jest
    .spyOn(api, 'completeCourseLesson')
    .mockResolvedValue({ success: true, completed: true });
  render(<StageStudyScreen params={{}} onNavigate={go} onBack={() => undefined} />);
  await settle();
  // The params hold no course id, so 4 can only come from the first stage in getCourseDetail.
  expect(lessons).toHaveBeenCalledWith(4);
  await press('First');
  await press('Mark as complete');
  expectText('2 of 2 lessons complete');
  // The reply says completed: true again. withMark sees no change in the mark and returns the same
  // course, so the count stays at 2 and does not become 3.
  await press('Marked complete');
  expect(complete).toHaveBeenCalledTimes(2);
  expectText('2 of 2 lessons complete');
});

// The number is how many reloads of the lessons fail after the lost reply.
test.each([
  ['at once', 0],
  ['at the next tap, if that failed', 1],
])('after a lost reply, the marks of the lessons load again %s', async (_, failureCount) => {
  const reply = (isCompleted: boolean) => ({
    success: true,
    total_lessons: 1,
    completed_count: Number(isCompleted),
    sections: [{ name: 'One', lessons: [{ id: 1, title: 'First', completed: isCompleted }] }],
  });
  const lessons = jest.spyOn(api, 'getCourseLessons').mockResolvedValue(reply(false));
  // Plays a server that stores the mark although its reply is lost: from this call on, the lessons
  // come back as completed.
  const complete = jest.spyOn(api, 'completeCourseLesson').mockImplementation(async () => {
    lessons.mockResolvedValue(reply(true));
    // A value set with "Once" is used before the default one, so just the first reload fails and
    // the next one succeeds.
    if (failureCount > 0) lessons.mockRejectedValueOnce(new Error('Connection lost.'));
    throw new Unconfirmed('Connection lost.');
  });
  // spyOn returns the existing spy when the method is already replaced, so calls from an earlier
  // test would otherwise be counted.
  complete.mockClear();
  render(<StageStudyScreen params={{ courseId: 4 }} onNavigate={go} onBack={() => undefined} />);
  await settle();
  await press('First');
  // With no failure, one tap is enough. With one, the second tap reloads first, finds the mark
  // already changed, and stops.
  for (let tap = 0; tap <= failureCount; tap += 1) await press('Mark as complete');
  expect(screen.getByRole('button', { name: 'Marked complete' })).toBeOnTheScreen();
  // A second call would toggle the stored mark off again.
  expect(complete).toHaveBeenCalledTimes(1);
});
