/*
 * Walks the survey screen through one whole visit: open a survey, try to send with an answer
 * missing, get refused, then send again and be thanked. The API methods are replaced by spies, and
 * the list and the reply to sending are swapped halfway, when the server starts to accept.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { bvAlert } from '@/services/alert';
import { pause } from '@/utils/pause';
import SurveysScreen from './Surveys';

jest.mock('@/services/alert');

/**
 * Waits 600 real milliseconds inside `act`, so that mocked replies and the state changes they
 * cause land before the next check.
 */
const settle = () => act(async () => pause(600));
const press = async (name: RegExp | string) => {
  fireEvent.press(screen.getByText(name));
  await settle();
};

test('sends complete answers, keeps them after a refusal, and thanks the member when they are accepted', async () => {
  // A count of 0 is shown as "? Q", not as "0 Q".
  const survey = { id: 7, title: 'Porridge', question_count: 0, reward_amount: 20 };
  const list = jest.spyOn(api, 'getSurveys').mockResolvedValue({ surveys: [survey] });
  const questions = [
    { id: 1, text: 'Which?', options: ['Millet', 'Maize'] },
    { id: 2, text: 'How much?', options: ['1 kg', '2 kg'] },
  ];
  jest.spyOn(api, 'read').mockResolvedValue({ survey: { questions } });
  const send = jest.spyOn(api, 'call').mockResolvedValue({ success: false, error: 'Not now.' });
  render(<SurveysScreen onBack={jest.fn()} />);
  await settle();
  screen.getByText('? Q');
  await press('Porridge');
  await press('Maize');
  await press('1 left to answer');
  expect(send).not.toHaveBeenCalled();
  await press('2 kg');
  await press('Send answers');
  screen.getByText('Not now.');
  expect(bvAlert).not.toHaveBeenCalled();

  send.mockResolvedValue({ success: true });
  list.mockResolvedValue({ surveys: [{ ...survey, completed: true }] });
  await press('Send answers');
  const answers = { 1: 'Maize', 2: '2 kg' };
  // Both sends carry the same answers, though nothing was chosen again after the refusal.
  expect(send.mock.calls).toEqual(Array(2).fill(['/surveys/7/submit', { answers }]));
  expect(bvAlert).toHaveBeenCalledWith('Thank you!', 'You earned 20 coins.');
  screen.getByText('Done');
});
