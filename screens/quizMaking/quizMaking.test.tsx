/*
 * Tests the two screens for making a quiz: the hand-written form with its validation, and the
 * generator that drafts questions from a topic. The first tests call the pure helpers directly;
 * the others render a screen, replace the API methods with spies and drive it by label or role.
 * Those run on fake timers, so time moves just when a test advances it, inside act so that React
 * applies the updates. Alerts are observed through a listener, which also works once the screen is
 * gone.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { formatQuestion } from '@/member-frame/data/quizDrafts';
import { onAlert } from '@/services/alert';
import { pause } from '@/utils/pause';
import AIQuizScreen from './AIQuiz';
import CreateQuizScreen, { problemOf } from './CreateQuiz';

/**
 * The least that passes validation: a text, two non-blank options at indexes 0 and 2, and a
 * correct_index that points to one of them.
 */
const filledQuestion = { key: 1, question: 'Q', options: ['a', '', 'c', ''], correct_index: 0 };
/**
 * A valid draft with exactly the three questions required. Each case below overrides one part of
 * it, so a message can be traced to that one change.
 */
const draft = {
  title: 'My town',
  description: 'All about it',
  categoryId: 2,
  difficulty: 'medium',
  questions: [filledQuestion, filledQuestion, filledQuestion],
};
/**
 * Spoils the last question only, so the number 3 in the expected message proves that the earlier
 * questions passed and that counting starts at 1.
 */
const changeThird = (changes: object) => ({
  questions: [filledQuestion, filledQuestion, { ...filledQuestion, ...changes }],
});

// An empty message means that the draft is valid. Texts of spaces count as blank, and the last
// case fails because correct_index 1 points to an empty option although two others are filled.
it.each([
  ['', {}],
  ['Quiz title is required', { title: '  ' }],
  ['Quiz description is required', { description: '' }],
  ['Please select a category', { categoryId: 0 }],
  ['At least 3 questions required', { questions: [filledQuestion] }],
  ['Question 3 is missing text', changeThird({ question: ' ' })],
  ['Question 3 needs at least 2 answers', changeThird({ options: ['a', ' ', '', ''] })],
  ['Question 3 needs a correct answer', changeThird({ correct_index: 1 })],
])('says “%s”', (problem, changes) => expect(problemOf({ ...draft, ...changes })).toBe(problem));

it('leaves empty options out', () => {
  // Dropping the blank at index 1 moves 'c' from index 2 to 1. The correct flag has to be worked
  // out from the index before that move. The text ' a ' also comes out trimmed.
  expect(formatQuestion({ ...filledQuestion, options: [' a ', '', 'c', ''] })).toEqual({
    title: 'Q',
    answers: [
      { text: 'a', is_correct: true },
      { text: 'c', is_correct: false },
    ],
  });
});

it('keeps at least three of the generated questions, and saves them unchanged', async () => {
  // The screen waits on timers, so press moves this clock by hand instead of letting the test
  // sleep.
  jest.useFakeTimers();
  const completeQuestions = ['One', 'Two', 'Two'].map((title) => ({
    title,
    answers: [
      { text: `${title} a`, is_correct: true },
      { text: `${title} b`, is_correct: false },
    ],
  }));
  // The fourth question has no answers. It is expected in the saved quiz as it came, which shows
  // that generated questions are passed on without being reshaped. Two others share a title, so a
  // title can't identify a question.
  const questions = [...completeQuestions, { title: 'Half' }];
  jest.spyOn(api, 'getCategories').mockResolvedValue([{ id: 4, name: 'Music' }] as never);
  const generate = jest
    .spyOn(api, 'aiGenerateQuiz')
    .mockResolvedValue({ success: true, questions });
  // A refusal keeps the test on this screen, where the server's message has to appear.
  const create = jest
    .spyOn(api, 'createQuiz')
    .mockResolvedValue({ success: false, error: 'Full.' });
  render(<AIQuizScreen onNavigate={jest.fn()} onBack={jest.fn()} />);
  const press = async (name: string) => {
    await act(async () => jest.advanceTimersByTime(600));
    // Tries the accessibility label first and the visible text second, because the remove buttons
    // are found by label.
    await act(async () => fireEvent.press(screen.queryByLabelText(name) ?? screen.getByText(name)));
  };
  await press('🤖 Generate 10 Questions');
  screen.getByText('Describe your topic in at least 10 characters');
  // The spaces around the topic matter: the generator call and the title expect it trimmed, while
  // the description expects it as typed, hence the two spaces after the colon.
  fireEvent.changeText(screen.getByLabelText('Topic'), ' Benga and its guitars ');
  await press('🤖 Generate 10 Questions');
  expect(generate).toHaveBeenCalledWith('Benga and its guitars', 4, 10, 'medium');
  await press('Remove question 1');
  // Four questions less one leaves three, the minimum. This second press must change nothing, as
  // the save button then still counts 3 and the saved list is the original without its first
  // question.
  await press('Remove question 1');
  await press('Save Quiz (3 Qs)');
  expect(create).toHaveBeenCalledWith(
    'Benga and its guitars',
    'AI-generated quiz about:  Benga and its guitars ',
    4,
    'medium',
    questions.slice(1),
  );
  screen.getByText('Full.');
  jest.useRealTimers();
});

it('asks before the member leaves an unfinished quiz, but not after it was sent', async () => {
  jest.useFakeTimers();
  jest.spyOn(api, 'getCategories').mockResolvedValue([{ id: 4, name: 'Music' }] as never);
  // Collects the titles in order, so that the test can check both which alerts came and that no
  // others did.
  const alerts: string[] = [];
  onAlert(({ title }) => alerts.push(title));
  const onBack = jest.fn();
  render(<CreateQuizScreen onNavigate={jest.fn()} onBack={onBack} />);
  const press = async (name: RegExp) => {
    await act(async () => jest.advanceTimersByTime(600));
    await act(async () => fireEvent.press(screen.getByRole('button', { name })));
  };
  // Nothing has been typed yet, so Back leaves at once. After the title is written, the same press
  // raises an alert and the count of calls stays at 1.
  await press(/back/i);
  expect(onBack).toHaveBeenCalledTimes(1);
  // Types a field's own label into it, which gives every field a distinct, non-blank text.
  const write = (label: string) => fireEvent.changeText(screen.getByLabelText(label), label);
  write('Quiz Title');
  await press(/back/i);
  expect(onBack).toHaveBeenCalledTimes(1);
  expect(alerts).toEqual(['Discard changes?']);

  jest.spyOn(api, 'createQuiz').mockResolvedValue({ success: true });
  write('Description');
  await press(/Submit/);
  screen.getByText('Question 1 is missing text');
  // Fills two options in each of the three questions, the minimum that validation accepts. No
  // correct answer is picked here, and the check that follows expects no complaint about it.
  for (const questionNumber of [1, 2, 3]) {
    for (const name of ['Question', 'Option A of question', 'Option B of question']) {
      write(`${name} ${questionNumber}`);
    }
  }
  expect(screen.queryByText(/missing|needs/)).toBeNull();
  await press(/Submit/);
  // The quiz has been sent, so leaving needs no question: onBack gets its second call and no
  // further discard alert is recorded.
  await press(/back/i);
  expect(alerts).toEqual(['Discard changes?', 'Quiz Created!']);
  expect(onBack).toHaveBeenCalledTimes(2);

  // Members who have left the page are told about the refusal too.
  jest.spyOn(api, 'createQuiz').mockImplementation(async () => {
    // Holds the reply back on the fake clock, long enough for the screen to be unmounted first.
    await pause(5_000);
    return { success: false, error: 'Full.' };
  });
  await press(/Submit/);
  screen.unmount();
  // The async variant lets promise callbacks run between timers. The refusal arrives through a
  // promise that follows the pause, so the alert depends on both.
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  expect(alerts.at(-1)).toBe('Not done');
  jest.useRealTimers();
});

it('keeps new text while an earlier version is being sent', async () => {
  jest.useFakeTimers();
  jest.spyOn(api, 'getCategories').mockResolvedValue([{ id: 4, name: 'Music' }] as never);
  // Replaced as soon as the promise below is constructed, because its executor runs synchronously.
  // Calling it later decides the moment at which the server answers.
  let deliverReply = () => {};
  jest
    .spyOn(api, 'createQuiz')
    .mockReturnValue(new Promise((done) => (deliverReply = () => done({ success: true }))));
  const open = async () => {
    render(<CreateQuizScreen onNavigate={jest.fn()} onBack={jest.fn()} />);
    await act(() => jest.advanceTimersByTimeAsync(600));
  };
  const write = (label: string, text = label) =>
    fireEvent.changeText(screen.getByLabelText(label), text);
  await open();
  for (const label of ['Quiz Title', 'Description']) write(label);
  for (const questionNumber of [1, 2, 3]) {
    for (const name of ['Question', 'Option A of question', 'Option B of question']) {
      write(`${name} ${questionNumber}`);
    }
  }
  await act(async () => fireEvent.press(screen.getByRole('button', { name: /Submit/ })));
  // The request already carries the old title. The success that follows must not clear this newer
  // text along with the draft that was sent.
  write('Quiz Title', 'The next one');
  await act(async () => deliverReply());
  // Opening the screen afresh loses all component state, so the title found afterwards must have
  // been kept outside the component.
  screen.unmount();
  await open();
  expect(screen.getByLabelText('Quiz Title')).toHaveProp('value', 'The next one');
  jest.useRealTimers();
});
