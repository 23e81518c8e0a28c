import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { OpenConversation, THREAD } from '../../../services/conversation';
import { answerAlert, collectAlerts } from '../../../services/testing/alerts';
import { toBubble } from '../../../services/threadMessage';
import { Menu } from './Menu';

const alerts = collectAlerts();

test('asks before it deletes a message that was never sent', async () => {
  const conversation = new OpenConversation('7', THREAD);
  const file = { uri: 'file:note', fileName: 'voice.m4a', mimeType: 'audio/mp4' };
  const message = await act(() => conversation.addFile(file, true));
  render(<Menu conversation={conversation} message={message} onClose={() => undefined} />);
  fireEvent.press(screen.getByRole('button', { name: 'Delete for me' }));
  expect(conversation.get().messages).toHaveLength(1);
  await answerAlert(alerts, 'Delete');
  expect(conversation.get().messages).toEqual([]);
});

test('asks before members hide their own message, as they can’t delete it for everyone later', () => {
  const conversation = new OpenConversation('7', THREAD);
  const message = toBubble({ id: 6001, senderId: 7, createdAt: '' }, 7, 0);
  render(<Menu conversation={conversation} message={message} onClose={() => undefined} />);
  fireEvent.press(screen.getByRole('button', { name: 'Delete for me' }));
  expect(alerts[0]?.title).toBe('Delete only for you?');
});
