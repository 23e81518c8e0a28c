import { callBody } from '../platform/callBody';
import { FileContent } from '../utils/callBody';
import { callWithFiles } from './files';

jest.mock('../platform/callBody');
jest.mock('./backend', () => ({ api: { callWithFile: async () => null } }));

test('a call that starts while another one is on the line leaves its body alone', async () => {
  jest.mocked(callBody).mockResolvedValue({ discard: jest.fn() } as never);
  const save = () => callWithFiles('shop', '/save', { photo: new FileContent('file:///a.jpg') });
  await Promise.all([save(), save()]);
  await save();
  const names = jest.mocked(callBody).mock.calls.map(([name]) => name);
  expect(names).toEqual(['shop', 'shop-2', 'shop']);
});
