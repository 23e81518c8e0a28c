import { Share } from 'react-native';
import { bvShare } from './share';

const sheet = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'dismissedAction' });

const URL = 'https://www.test/e/7';

// The phone's share sheet only takes one text, so the link has to be in it, once.
it.each([
  [{ url: URL }, { message: URL }],
  [
    { title: 'Hike', message: 'Join me', url: URL },
    { title: 'Hike', message: `Join me\n${URL}` },
  ],
  [{ message: `Join me: ${URL}`, url: URL }, { message: `Join me: ${URL}` }],
  [{ message: '', url: URL }, { message: URL }],
  [{}, { message: '' }],
])('shares %j', async (request, content) => {
  await bvShare(request);
  expect(sheet).toHaveBeenLastCalledWith(content);
});
