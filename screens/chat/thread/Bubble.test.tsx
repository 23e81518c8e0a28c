/*
 * Checks which touches on a message open its menu and which open its content. Loading, saving and
 * opening links are replaced by mocks, so the tests can count where a touch ended up.
 */
import { render, screen, userEvent } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { saveAttachment } from '@/screens/chat/media/saveAttachment';
import { loadAttachment } from '@/services/chat/attachments';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { Bubble } from './Bubble';

// The promise never settles, so the voice note remains at loading, and the test needs no audio
// player.
jest.mock('@/services/chat/attachments', () => ({
  loadAttachment: jest.fn(() => new Promise(() => {})),
  useAttachmentCopy: jest.fn(() => ({ uri: 'file:///photo' })),
}));
// Replaces just the saving itself and keeps the module's other exports real.
jest.mock('@/screens/chat/media/saveAttachment', () => ({
  ...jest.requireActual('@/screens/chat/media/saveAttachment'),
  saveAttachment: jest.fn(),
}));

const handlers = {
  onOpenImage: jest.fn(),
  onLongPress: jest.fn(),
  onOpenShare: jest.fn(),
  onClaim: jest.fn(),
  onReact: jest.fn(),
};

// Clears the recorded calls but keeps the implementations given above.
beforeEach(() => jest.clearAllMocks());

test('a tap on an unsent photo offers to send it again, but plays an unsent voice note', async () => {
  const press = async (mimeType: string, label: string) => {
    const attachment = { id: 1, mimeType };
    const message = { id: -1, mine: true, text: '', failed: true, reactions: [], attachment };
    render(
      <Bubble message={message as unknown as ThreadMessage} showAvatar showName {...handlers} />,
    );
    await userEvent.press(screen.getByLabelText(label));
  };
  // The voice note goes first, while onLongPress has no calls yet. The photo then has to add one.
  await press('audio/mp4', 'Play voice note');
  expect(loadAttachment).toHaveBeenCalled();
  expect(handlers.onLongPress).not.toHaveBeenCalled();
  await press('image/jpeg', 'Photo. Tap to view.');
  expect(handlers.onLongPress).toHaveBeenCalled();
  expect(handlers.onOpenImage).not.toHaveBeenCalled();
});

test.each([
  ['a document', 'button', { text: '', attachment: { id: 1, mimeType: 'application/pdf' } }],
  ['a link', 'link', { text: 'See www.brivano.test' }],
  [
    'a link under a document',
    'link',
    { text: 'See www.brivano.test', attachment: { id: 1, mimeType: 'application/pdf' } },
  ],
] as const)('holding %s only opens the menu of the message', async (_, role, content) => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  const message = { id: 1, mine: true, reactions: [], ...content };
  render(
    <Bubble message={message as unknown as ThreadMessage} showAvatar showName {...handlers} />,
  );
  // Documents are opened by saveAttachment and links by openURL. The sum lets one check serve all
  // the cases.
  const opened = () => jest.mocked(saveAttachment).mock.calls.length + openURL.mock.calls.length;
  await userEvent.longPress(screen.getByRole(role));
  expect(handlers.onLongPress).toHaveBeenCalledTimes(1);
  expect(opened()).toBe(0);
  // The plain press shows that the element does open its content, so the zero above isn't due to a
  // dead element. The menu count must stay at one.
  await userEvent.press(screen.getByRole(role));
  expect(handlers.onLongPress).toHaveBeenCalledTimes(1);
  expect(opened()).toBe(1);
});
