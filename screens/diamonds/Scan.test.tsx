/*
 * Checks the scan screen through its visible texts and through the calls it makes to the
 * repository and to navigation. A fake QrCamera stores its latest props in mockCamera, and the
 * function that open() returns passes a code to them as if the camera had read it. The replies
 * come from the spy on merchantRepository.scan. These mocks are shared by the tests, so beforeEach
 * puts them back to granted access and a successful scan.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { merchantRepository, toMerchant } from '@/member-frame/data/merchants';
import { cameraAccess } from '@/platform/cameraAccess';
import type { QrCameraProps } from '@/platform/types';
import V1Scan from './Scan';

/**
 * The "mock" prefix is required: Jest moves jest.mock calls above the other code and refuses
 * factories that refer to outside variables without it.
 */
let mockCamera: QrCameraProps | undefined;

jest.mock('@/platform/Eased', () => ({ Eased: () => null }));
jest.mock('@/platform/qrPhoto', () => ({}));
jest.mock('@/platform/cameraAccess', () => ({
  cameraAccess: { get: jest.fn(), request: jest.fn() },
}));
jest.mock('@/platform/qrCamera', () => ({
  QrCamera: (props: QrCameraProps) => {
    mockCamera = props;
    return null;
  },
}));

const scan = jest.spyOn(merchantRepository, 'scan');
const result = { merchant: toMerchant({ id: 2, name: 'Nyota' }), offers: [], scanToken: 'proof' };
const go = jest.fn();

async function open(params: object = {}) {
  render(<V1Scan params={{ ...params }} onNavigate={go} onBack={() => {}} />);
  // Camera access is answered by a promise, so the camera is not there right after the first
  // render.
  await waitFor(() => expect(mockCamera).toBeTruthy());
  // Reads mockCamera at the time of each call, so a code goes to the handler of the latest render
  // and not to an outdated one.
  return (code: string) => act(async () => mockCamera?.onCode(code));
}

const access = jest.mocked(cameraAccess);
const REFUSED = { granted: false, canAskAgain: false };

beforeEach(() => {
  access.get.mockResolvedValue({ granted: true, canAskAgain: true });
  // Without this, open() would be satisfied by the camera of the previous test.
  mockCamera = undefined;
  scan.mockReset().mockResolvedValue(result);
  go.mockReset();
});

test('doesn’t send a wrong code again for each picture from the camera', async () => {
  scan.mockRejectedValue(new Error('unknown_code'));
  const scanCode = await open();
  // With the clock held at 10,000, both readings of "bad" happen at the same moment and lead to
  // one request.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(10_000);
  await scanCode('bad');
  await scanCode('bad');
  expect(await screen.findByText('That QR code was not recognised.')).toBeTruthy();
  expect(scan).toHaveBeenCalledTimes(1);
  await scanCode('another');
  expect(scan).toHaveBeenCalledTimes(2);
  // This is 1,600 ms after the previous reading of "another", long enough for the same code to be
  // sent once more.
  clock.mockReturnValue(11_600);
  await scanCode('another');
  clock.mockRestore();
  expect(scan).toHaveBeenCalledTimes(3);
});

test('only accepts the code of the shop that the offer is from', async () => {
  const scanCode = await open({ offerId: '5', merchantId: 3 });
  await scanCode('code of Nyota');
  expect(await screen.findByText(/^That code belongs to Nyota\./)).toBeTruthy();
  expect(go).not.toHaveBeenCalled();
  // The first reply has merchant 2 while the params ask for 3, so it is refused. With id 3 the
  // scan goes through, and the offerId '5' arrives as the number 5.
  scan.mockResolvedValue({ ...result, merchant: { ...result.merchant, id: 3 } });
  await scanCode('right code');
  const params = { offerId: 5, merchantId: 3, scanToken: 'proof' };
  expect(go).toHaveBeenCalledWith('community-redeem', params);
});

test('ignores spaces in a typed code', async () => {
  await open({ manual: true });
  const field = screen.getByLabelText('Merchant code');
  // Without the space this has 7 characters and is refused. Counting the space would make it 8,
  // the length that is accepted below.
  fireEvent.changeText(field, '9F2C 7A1');
  fireEvent.press(screen.getByRole('button', { name: 'Use this code' }));
  expect(await screen.findByText(/^That code looks too short\./)).toBeTruthy();
  expect(scan).not.toHaveBeenCalled();
  fireEvent.changeText(field, ' 9F2C 7A1E ');
  fireEvent.press(screen.getByRole('button', { name: 'Use this code' }));
  expect(await screen.findByText('You are at Nyota')).toBeTruthy();
  expect(scan).toHaveBeenCalledWith('9f2c7a1e');
});

test('asks for the camera again, and mentions the settings only if Android refuses to ask', async () => {
  access.get.mockResolvedValue(REFUSED);
  access.request.mockResolvedValueOnce(REFUSED);
  render(<V1Scan params={{}} onNavigate={go} onBack={() => {}} />);
  const allowButton = await screen.findByRole('button', { name: 'Allow camera' });
  // The stored answer already says canAskAgain: false, yet the settings text must wait until a
  // request has been refused too.
  expect(screen.queryByText(/^You have declined before/)).toBeNull();
  fireEvent.press(allowButton);
  expect(await screen.findByText(/^You have declined before/)).toBeTruthy();
});
