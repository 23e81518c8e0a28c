import { render, screen, userEvent } from '@testing-library/react-native';
import { loadAttachment } from '@/services/chat/attachments';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { Bubble } from './Bubble';

jest.mock('@/services/chat/attachments', () => ({
  loadAttachment: jest.fn(() => new Promise(() => {})),
  useAttachmentCopy: jest.fn(() => ({ uri: 'file:///photo' })),
}));

const handlers = {
  onOpenImage: jest.fn(),
  onLongPress: jest.fn(),
  onOpenShare: jest.fn(),
  onClaim: jest.fn(),
  onReact: jest.fn(),
};

test('a tap on an unsent photo offers to send it again, but plays an unsent voice note', async () => {
  const press = async (mimeType: string, label: string) => {
    const attachment = { id: 1, mimeType };
    const message = { id: -1, mine: true, text: '', failed: true, reactions: [], attachment };
    render(
      <Bubble message={message as unknown as ThreadMessage} showAvatar showName {...handlers} />,
    );
    await userEvent.press(screen.getByLabelText(label));
  };
  await press('audio/mp4', 'Play voice note');
  expect(loadAttachment).toHaveBeenCalled();
  expect(handlers.onLongPress).not.toHaveBeenCalled();
  await press('image/jpeg', 'Photo. Tap to view.');
  expect(handlers.onLongPress).toHaveBeenCalled();
  expect(handlers.onOpenImage).not.toHaveBeenCalled();
});
