/*
 * Checks the submit form through its fields, buttons and alerts, with the server calls mocked. The
 * cases cover a reply that is lost or late, an older submission of the same link, the id that is
 * sent and the completion of a link. Fake timers take `submit` through the waiting times of the
 * sending code without a real delay.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';
import SubmitWorkScreen from './SubmitWork';

const alerts = collectAlerts();

beforeEach(() => jest.useFakeTimers());

/**
 * One mock serves as both onForward and onBack, so `go` without calls proves that the page was
 * left in neither direction. A participantId of 0 makes the page look the id up.
 */
function open(taskId = 7, participantId = 3) {
  const go = jest.fn();
  const params = { taskId, participantId };
  render(<SubmitWorkScreen params={params} onForward={go} onBack={go} />);
  return go;
}

/**
 * Moves the clock on inside `act`, so the delays of the sending code have passed and the page has
 * rendered before the next check.
 */
async function submit() {
  fireEvent.press(screen.getByRole('button', { name: 'Submit for review' }));
  await act(() => jest.advanceTimersByTimeAsync(4_000));
}

test('says that a link which was corrected after a lost reply wasn’t sent', async () => {
  const [firstLink, correctedLink] = ['https://a.example/1', 'https://a.example/2'];
  let isDown = true;
  const send = jest.spyOn(api, 'submitTaskWork').mockRejectedValue(new Unconfirmed('Lost.'));
  // Before the first request there are no activities. After it, the list can't be read either
  // while `isDown` holds; later it shows that the first link did arrive.
  jest.spyOn(api, 'getMyActivities').mockImplementation(async () => {
    if (send.mock.calls.length === 0) return { activities: [] };
    if (isDown) throw new Unconfirmed('Lost.');
    return { activities: [{ id: 1, proof_url: firstLink, state: 'submitted' }] };
  });
  const go = open();
  const link = () => screen.getByLabelText('Deliverable link');
  fireEvent.changeText(link(), firstLink);
  await submit();
  expect(alerts.at(-1)).toMatchObject({ title: 'Not confirmed yet' });

  // The second press now finds the first link on the server. It must report that one and hold the
  // corrected link back, so the number of requests stays at 1.
  isDown = false;
  fireEvent.changeText(link(), correctedLink);
  await submit();
  expect(alerts.at(-1)?.message).toBe(
    `Your work (${firstLink}) was submitted. Your new request was not sent. To send it too, press again.`,
  );
  expect(link().props.value).toBe(correctedLink);
  expect(send).toHaveBeenCalledTimes(1);
  expect(go).not.toHaveBeenCalled();
});

test('submits work with the participant’s id, never with the task’s id', async () => {
  const send = jest.spyOn(api, 'submitTaskWork').mockResolvedValue({ success: true });
  jest.spyOn(api, 'getMyActivities').mockResolvedValue({ activities: [] });
  // The row has the id 31 and belongs to task 9. The two differ so that a mix-up would show.
  const mine = jest.spyOn(api, 'getMyTasks').mockResolvedValue({ tasks: [{ id: 31, task_id: 9 }] });
  open(9, 0);
  await act(() => jest.advanceTimersByTimeAsync(0));
  fireEvent.changeText(screen.getByLabelText('Deliverable link'), 'https://a.example/1');
  await submit();
  expect(send.mock.lastCall?.[0]).toBe(31);
  screen.unmount();
  // Without a row for the task there is no id to submit with, so the form must give way to a
  // button that leads to the member's tasks.
  mine.mockResolvedValue({ tasks: [] });
  const go = open(10, 0);
  await act(() => jest.advanceTimersByTimeAsync(0));
  expect(screen.queryByLabelText('Deliverable link')).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'My tasks' }));
  expect(go).toHaveBeenCalledWith('my-tasks');
});

test('doesn’t mistake an earlier, voided submission of the same link for the new one', async () => {
  const link = 'https://a.example/1';
  jest.spyOn(api, 'submitTaskWork').mockRejectedValue(new Unconfirmed('Lost.'));
  // The link is the same, but the state shows that this entry can't be the work just sent.
  const activities = [{ id: 1, proof_url: link, state: 'voided' }];
  jest.spyOn(api, 'getMyActivities').mockResolvedValue({ activities });
  open(8, 4);
  fireEvent.changeText(screen.getByLabelText('Deliverable link'), link);
  await submit();
  expect(alerts.at(-1)?.title).not.toBe('Submitted!');
  expect(screen.getByLabelText('Deliverable link').props.value).toBe(link);
});

test('keeps what the member typed before the reply arrived', async () => {
  // Replaced by the promise's own resolve function below, so the test decides when the reply
  // arrives.
  let answer = (_reply: { success: boolean }) => {};
  jest.spyOn(api, 'submitTaskWork').mockReturnValue(new Promise((done) => (answer = done)));
  const go = open();
  const link = () => screen.getByLabelText('Deliverable link');
  fireEvent.changeText(link(), 'https://a.example/1');
  await submit();
  // Typed while the first link is still on its way. The alert has to name the link that was sent,
  // the field has to keep the new one, and the page has to stay open.
  fireEvent.changeText(link(), 'https://a.example/2');
  await act(async () => answer({ success: true }));
  expect(alerts.at(-1)?.message).toContain('https://a.example/1');
  expect(link().props.value).toBe('https://a.example/2');
  expect(go).not.toHaveBeenCalled();
});

test('adds “https://” to a link without it', async () => {
  const send = jest.spyOn(api, 'submitTaskWork').mockResolvedValue({ success: true });
  open();
  // The spaces around the link check that it is trimmed as well.
  fireEvent.changeText(screen.getByLabelText('Deliverable link'), ' drive.google.com/file/d/abc ');
  await submit();
  expect(send.mock.lastCall?.[1]).toBe('https://drive.google.com/file/d/abc');
});
