import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import CertificateScreen from './SkillCertificate';
import SkillPassportScreen from './SkillPassport';

jest.mock('../../api/backend', () => ({
  api: { getSkillPassport: jest.fn(), getMyProfile: jest.fn(async () => ({})) },
}));

const props = { onNavigate: jest.fn(), onBack: jest.fn() };

const open = async (page: React.ReactElement) => {
  render(page);
  await act(async () => undefined);
};

test('the passport leads to the certificates of what a badge proved', async () => {
  const skills = [
    { category_id: 'kenya', name: 'Kenya', attempts: 5, badge_count: 0 },
    { category_id: 'tech', name: 'Tech', attempts: 1, badge_count: 1 },
  ];
  jest.mocked(api.getSkillPassport).mockResolvedValue({ success: true, skills });
  await open(<SkillPassportScreen {...props} />);
  expect(screen.queryByRole('button', { name: 'Certificate of Kenya' })).toBeNull();
  for (const name of ['Certificate', 'Certificate of Tech']) {
    fireEvent.press(screen.getByRole('button', { name }));
    expect(props.onNavigate).toHaveBeenLastCalledWith('certificate', { categoryCode: 'tech' });
  }
});

test('nobody is certified without a badge', async () => {
  await open(<CertificateScreen {...props} params={{}} />);
  expect(screen.getByText('Certificate Unavailable')).toBeTruthy();
  expect(screen.queryByText('This is to certify that')).toBeNull();
});
