/*
 * Runs three career screens against a mocked backend `api`. Each test sets its mocks first,
 * because the screens read their data as they mount, then renders and taps by accessible name.
 * `open` and `press` both end with an empty async `act`, which gives the mocked promises time to
 * settle before the next check.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { ReadFailed } from '@/utils/failure';
import CareerTreeScreen from './CareerTree';
import CertificateScreen from './SkillCertificate';
import SkillPassportScreen from './SkillPassport';

const props = { onNavigate: jest.fn(), onBack: jest.fn() };

const open = async (page: React.ReactElement) => {
  render(page);
  await act(async () => undefined);
};
const press = async (name: string) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await act(async () => undefined);
};

test('the passport opens certificates only for skills with a badge', async () => {
  const skills = [
    { category_id: 6, name: 'Kenya', attempts: 5, badge_count: 0 },
    { category_id: 14, name: 'Tech', attempts: 1, badge_count: 1 },
  ];
  jest.spyOn(api, 'getSkillPassport').mockResolvedValue({ success: true, skills });
  render(<SkillPassportScreen {...props} />);
  // Checked before the flush on the next line, so this covers the state in which the skills
  // haven't arrived yet.
  expect(screen.getByRole('button', { name: 'Certificate' })).toBeDisabled();
  await act(async () => undefined);
  expect(screen.queryByRole('button', { name: 'Certificate of Kenya' })).toBeNull();
  // Kenya has five attempts but no badge, so both buttons must lead to category 14, the one with a
  // badge.
  for (const name of ['Certificate', 'Certificate of Tech']) {
    await press(name);
    expect(props.onNavigate).toHaveBeenLastCalledWith('certificate', { categoryId: 14 });
  }
});

test('finds the code for a category’s id, and can try again after a failure', async () => {
  // The single rejection is used up by the first call. Later calls get the value set on the next
  // line, so the retry succeeds.
  const categories = jest.spyOn(api, 'getCategories').mockRejectedValueOnce(new ReadFailed());
  categories.mockResolvedValue([{ id: 14, code: 'tech', name: 'Tech' }] as never);
  const certificate = jest
    .spyOn(api, 'getSkillCertificate')
    .mockResolvedValue({ success: true, user_name: 'Achieng', achievement: 'Tech' });
  await open(<CertificateScreen {...props} params={{ categoryId: 14 }} />);
  expect(screen.getByText('Something went wrong. Please try again.')).toBeOnTheScreen();
  await press('Try again');
  expect(screen.getByText('Achieng')).toBeOnTheScreen();
  // One call in total: the first attempt failed at the categories and never got this far. The
  // argument is the code `tech`, not the id 14.
  expect(certificate.mock.calls).toEqual([['tech']]);
});

test('shows no certificate without a badge', async () => {
  await open(<CertificateScreen {...props} params={{}} />);
  expect(screen.getByText('Certificate Unavailable')).toBeTruthy();
  expect(screen.queryByText('This is to certify that')).toBeNull();
});

test('can load the tree again after a failure', async () => {
  // As above, the first read fails and the one after “Try again” gets the sprout stage.
  const tree = jest.spyOn(api, 'getCareerTree').mockRejectedValueOnce(new ReadFailed());
  tree.mockResolvedValue({ success: true, tree_data: { stage: 'sprout' } });
  await open(<CareerTreeScreen {...props} />);
  await press('Try again');
  expect(screen.getByText('Sprout')).toBeOnTheScreen();
});
