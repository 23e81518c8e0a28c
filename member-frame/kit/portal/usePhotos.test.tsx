/*
 * Checks how long picked photos are kept, by moving a form in and out of a simulated history.
 * Frame stands in for the app: it passes on the step and the history, and leaves out the form on
 * ELSEWHERE. The stages of the test build on each other, so their order matters.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { HistoryStep, useHistorySteps } from '@/member-frame/kit/historyStep';
import { pickImage } from '@/member-frame/kit/media';
import { readFileState } from '@/platform/callBody';
import { dropCopy } from '@/platform/fileCopy';
import { FileContent } from '@/utils/callBody';
import { usePhotos } from './usePhotos';

jest.mock('@/platform/fileCopy', () => ({ dropCopy: jest.fn(async () => {}) }));
jest.mock('@/platform/callBody', () => ({ readFileState: jest.fn() }));
jest.mock('@/member-frame/kit/media', () => ({ pickImage: jest.fn() }));

/**
 * The first two share a key but are different objects, like one page that is opened again.
 */
const [FORM, REOPENED, ELSEWHERE] = [{ key: 'form' }, { key: 'form' }, { key: 'elsewhere' }];

/**
 * Set at each render of the form, so the test can pick a photo without a button.
 */
let choose = () => {};

function Form() {
  const picker = usePhotos();
  choose = picker.choose;
  return <Text>{`${picker.photos.length} photos`}</Text>;
}

function Frame({ step, history }: { step: object; history: object[] }) {
  useHistorySteps(step, history);
  return <HistoryStep value={step}>{step !== ELSEWHERE && <Form />}</HistoryStep>;
}

/**
 * Lets pending promises finish too, such as the check for deleted files that starts when the form
 * mounts.
 */
const waitForEffects = () => act(async () => {});

async function go(step: object, history: object[]) {
  screen.rerender(<Frame step={step} history={history} />);
  await waitForEffects();
}

test('photos are kept as long as the member can go back to their form', async () => {
  jest.mocked(readFileState).mockResolvedValue({ exists: true, size: 1 });
  const photo = { name: 'a.jpg', mimetype: 'image/jpeg', data: new FileContent('file:a') };
  jest.mocked(pickImage).mockResolvedValue(photo);
  render(<Frame step={FORM} history={[]} />);
  await act(async () => choose());
  // The form unmounts here, but its step is in the history, so the photo's copy has to stay.
  await go(ELSEWHERE, [FORM]);
  expect(dropCopy).not.toHaveBeenCalled();
  await go(FORM, []);
  expect(screen.getByText('1 photos')).toBeOnTheScreen();
  // Here the step changes while the form stays mounted.
  await go(REOPENED, []);
  expect(dropCopy).not.toHaveBeenCalled();
  await go(ELSEWHERE, [REOPENED]);
  await go(REOPENED, []);
  expect(screen.getByText('1 photos')).toBeOnTheScreen();

  // A photo that the phone has deleted disappears from the form.
  await go(ELSEWHERE, [REOPENED]);
  jest.mocked(readFileState).mockResolvedValue({ exists: false, size: 0 });
  await go(REOPENED, []);
  expect(screen.getByText('0 photos')).toBeOnTheScreen();

  // Removing the lost photo has already dropped "file:a". Without this reset, the last check would
  // pass because of that earlier call.
  jest.mocked(dropCopy).mockClear();
  await act(async () => choose());
  // The history is empty now, so there is no way back to the form and its copy has to be deleted.
  await go(ELSEWHERE, []);
  expect(dropCopy).toHaveBeenCalledWith('file:a');
});
