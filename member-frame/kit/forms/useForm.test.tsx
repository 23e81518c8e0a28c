/*
 * Tests `useForm` through two small forms, by typing and pressing as a member would. `Offer` shows
 * problems at its fields and asks before leaving, while `Question` reports a problem in an alert,
 * builds its own request and is emptied after sending. Both send through the mock `send`. Several
 * tests settle its promise by hand, so that they can type between the press and the reply.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { TextInput } from 'react-native';
import { pendingReply } from '@/api/fakeFetch';
import { Button } from '@/member-frame/kit/Button';
import type { Once } from '@/member-frame/kit/once';
import { bvAlert } from '@/services/alert';
import { AmountField } from './AmountField';
import { Field } from './Field';
import { showField } from './showField';
import { useForm } from './useForm';
import { useLeave } from './useLeave';

jest.mock('@/services/alert');
jest.mock('./showField');
// The mocks are shared by all tests, so their recorded calls have to go, or counts and `calls[0]`
// would include earlier tests.
afterEach(() => jest.clearAllMocks());

const send = jest.fn<Promise<object>, [object]>();
const done = jest.fn();
const leave = jest.fn();

interface OfferProps {
  once?: Once<[object], object>;
}

function Offer({ once }: OfferProps) {
  const form = useForm({
    name: 'offer',
    initial: { name: '', price: '' },
    // An empty text yields a message and a filled one yields `false`, which counts as no problem.
    check: ({ name, price }) => ({
      name: !name && 'Name the offer.',
      price: !price && 'Say what it costs.',
    }),
    send,
    onDone: done,
    failure: 'Not saved.',
    once,
  });
  // Passing the form's name ties the question about leaving to the draft of this form.
  const back = useLeave(form.isChanged, leave, { form: form.name });
  return (
    <>
      <Field label="Name" {...form.text('name')} />
      <AmountField label="Price" {...form.text('price')} />
      <Button title="Save" busy={form.busy} onPress={form.submit} />
      <Button title="Back" onPress={back} />
      <Button title="Take up" onPress={() => form.fill(form.values)} />
      {form.problem && <Field label="Problem" value={form.problem} />}
    </>
  );
}

const press = (title: string) => fireEvent.press(screen.getByRole('button', { name: title }));
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);
const fillForm = () => {
  render(<Offer />);
  type('Name', 'Chapati');
  type('Price', 'KSh 1,500');
};

it('asks for missing values before it sends anything, and scrolls to the first one', () => {
  render(<Offer />);
  press('Save');
  expect(screen.getByText('Name the offer.')).toBeOnTheScreen();
  expect(screen.getByText('Say what it costs.')).toBeOnTheScreen();
  // Takes the first argument of the first call. Both fields have a problem here, and `name` comes
  // before `price` in `initial`, so the form should scroll to Name.
  const [[place] = []] = jest.mocked(showField).mock.calls;
  expect((place as unknown as TextInput).props['aria-label']).toBe('Name');
  type('Name', 'Chapati');
  expect(screen.queryByText('Name the offer.')).toBeNull();
  expect(screen.getByText('Say what it costs.')).toBeOnTheScreen();
  expect(send).not.toHaveBeenCalled();
});

it('sends the values once, and keeps them if that fails', async () => {
  // Will hold the function that rejects the request, so that the test decides when it fails. Until
  // then the request is pending.
  let refuse = () => {};
  send.mockReturnValueOnce(
    new Promise((_, fail) => {
      refuse = () => fail(new Error('The shop is closed.'));
    }),
  );
  fillForm();
  press('Save');
  press('Save');
  // The second press came while the first request was pending, so there is one call. The price
  // went in as "KSh 1,500" and arrives as "1500".
  expect(send.mock.calls).toEqual([[{ name: 'Chapati', price: '1500' }]]);
  await act(async () => refuse());
  expect(screen.getByLabelText('Problem').props.value).toBe('The shop is closed.');
  expect(screen.getByLabelText('Name').props.value).toBe('Chapati');
  expect(done).not.toHaveBeenCalled();
});

it('asks before it discards what was typed, and only then', () => {
  render(<Offer />);
  press('Back');
  expect(leave).toHaveBeenCalledTimes(1);
  type('Name', 'Chapati');
  press('Back');
  expect(leave).toHaveBeenCalledTimes(1);
  // The third argument of the alert is its buttons. The mock shows nothing, so the test calls the
  // handler of "Discard" itself.
  const [, , buttons] = jest.mocked(bvAlert).mock.calls[0] ?? [];
  buttons?.find(({ text }) => text === 'Discard')?.onPress?.();
  expect(leave).toHaveBeenCalledTimes(2);
  // This passes the form's own values to `fill`, which makes them the saved ones. Nothing counts
  // as changed any more, so Back leaves without asking.
  press('Take up');
  press('Back');
  expect(leave).toHaveBeenCalledTimes(3);
});

describe('after a correction during the request', () => {
  const describeOffer = () => ['your offer', 'saved'] as const;
  /** Sends "150", then types each text before the reply. */
  async function saveAndType(once: OfferProps['once'], ...texts: string[]) {
    const { promise, answer } = pendingReply<object>();
    send.mockReturnValueOnce(promise);
    render(<Offer once={once} />);
    type('Name', 'Chapati');
    type('Price', '150');
    await act(async () => press('Save'));
    // The first change after the press stores the values of that moment, with the price "150".
    // Further changes leave them alone, so the reply is compared with what was sent and not with
    // the text before the last one.
    for (const text of texts) type('Price', text);
    await act(async () => answer({}));
  }

  // Both cases allow sending again: one form has no `once`, the other marks it as harmless.
  it.each([
    ['without `once`', undefined],
    ['that can be repeated', { name: 'a', describe: describeOffer, isHarmless: true }],
  ])('a form %s stays open, and the next press sends the correction', async (_, once) => {
    // At the reply the form says "15" but "150" was sent. So `onDone` is held back, and "150"
    // becomes the last saved price.
    await saveAndType(once, '15');
    expect(done).not.toHaveBeenCalled();
    send.mockResolvedValueOnce({});
    await act(async () => press('Save'));
    expect(send.mock.calls.map(([offer]) => offer)).toEqual([
      { name: 'Chapati', price: '150' },
      { name: 'Chapati', price: '15' },
    ]);
    expect(done).toHaveBeenCalledTimes(1);
  });

  // Here `once` isn't marked as harmless, so the form can't be sent again and `onDone` is called
  // in spite of the correction.
  it('a form that creates something is done', async () => {
    await saveAndType({ name: 'b', describe: describeOffer }, '15');
    expect(done).toHaveBeenCalledTimes(1);
  });

  // The price goes from "150" to "1500" and back. What counts is the content at the reply, not
  // that something was typed.
  it('a form is done if the correction was undone', async () => {
    await saveAndType(undefined, '1500', '150');
    expect(done).toHaveBeenCalledTimes(1);
  });

  // Both fields end up empty, as in `initial`. But the reply has made "Chapati" and "150" the last
  // saved values, so the empty form still differs from them and leaving needs a question.
  it('asks before it discards the correction, even if that is what the form began with', async () => {
    await saveAndType(undefined, '');
    type('Name', '');
    press('Back');
    expect(leave).not.toHaveBeenCalled();
  });
});

function Question() {
  const form = useForm({
    name: 'question',
    initial: { text: '', days: 7 },
    // An array is taken as the title and text of an alert, and an object as problems of single
    // fields.
    check: ({ text }) => !text && ['Not posted', 'Write a question.'],
    // The 7 days of `initial` become 168 hours in the request.
    request: ({ text, days }) => ({ text, hours: days * 24 }),
    send,
    whenSent: 'empty',
  });
  return (
    <>
      <Field label="Question" {...form.text('text')} />
      <Button title="Post" onPress={form.submit} />
    </>
  );
}

it('sends the request without the spaces around texts, and says what is missing', async () => {
  render(<Question />);
  // Two spaces are trimmed to an empty text before `check` sees them, so this counts as missing.
  type('Question', '  ');
  press('Post');
  expect(jest.mocked(bvAlert).mock.calls).toEqual([['Not posted', 'Write a question.']]);
  expect(send).not.toHaveBeenCalled();
  type('Question', ' Who plays? ');
  await act(async () => press('Post'));
  expect(send.mock.calls).toEqual([[{ text: 'Who plays?', hours: 168 }]]);
});

it.each([
  ['empties the form once it was sent', 'Who plays?', ''],
  ['keeps what was typed while it was being sent', 'And who wins?', 'And who wins?'],
])('%s', async (_, textAtReply, textAfterwards) => {
  const { promise, answer } = pendingReply<object>();
  send.mockReturnValueOnce(promise);
  render(<Question />);
  type('Question', 'Who plays?');
  // The reply is still pending after this press, so the next text is typed during the request. In
  // the first case that is the same text again, which doesn't count as a change.
  press('Post');
  type('Question', textAtReply);
  await act(async () => answer({}));
  expect(screen.getByLabelText('Question').props.value).toBe(textAfterwards);
});
