import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import { Unread } from '../../utils/failure';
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

test('the passport leads to the certificates of what a badge proved', async () => {
  const skills = [
    { category_id: 6, name: 'Kenya', attempts: 5, badge_count: 0 },
    { category_id: 14, name: 'Tech', attempts: 1, badge_count: 1 },
  ];
  jest.spyOn(api, 'getSkillPassport').mockResolvedValue({ success: true, skills });
  await open(<SkillPassportScreen {...props} />);
  expect(screen.queryByRole('button', { name: 'Certificate of Kenya' })).toBeNull();
  for (const name of ['Certificate', 'Certificate of Tech']) {
    await press(name);
    expect(props.onNavigate).toHaveBeenLastCalledWith('certificate', { categoryId: 14 });
  }
});

test('a category that is named by its number is certified by its code, at the second try too', async () => {
  const categories = jest.spyOn(api, 'getCategories').mockRejectedValueOnce(new Unread());
  categories.mockResolvedValue([{ id: 14, code: 'tech', name: 'Tech' }] as never);
  const certificate = jest
    .spyOn(api, 'getSkillCertificate')
    .mockResolvedValue({ success: true, user_name: 'Achieng', achievement: 'Tech' });
  await open(<CertificateScreen {...props} params={{ categoryId: 14 }} />);
  expect(screen.getByText('Something went wrong. Please try again.')).toBeOnTheScreen();
  await press('Try again');
  expect(screen.getByText('Achieng')).toBeOnTheScreen();
  expect(certificate.mock.calls).toEqual([['tech']]);
});

test('nobody is certified without a badge', async () => {
  await open(<CertificateScreen {...props} params={{}} />);
  expect(screen.getByText('Certificate Unavailable')).toBeTruthy();
  expect(screen.queryByText('This is to certify that')).toBeNull();
});

test('a tree that could not be read is asked for again', async () => {
  const tree = jest.spyOn(api, 'getCareerTree').mockRejectedValueOnce(new Unread());
  tree.mockResolvedValue({ success: true, tree_data: { stage: 'sprout' } });
  await open(<CareerTreeScreen {...props} />);
  await press('Try again');
  expect(screen.getByText('Sprout')).toBeOnTheScreen();
});
