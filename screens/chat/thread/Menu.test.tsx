/*
 * Checks that “Delete for me” on an unsent message goes through an alert, and that the message
 * leaves the conversation once the alert is confirmed.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { OpenConversation, THREAD } from '@/services/chat/conversation';
import { answerAlert, collectAlerts } from '@/services/testing/alerts';
import { Menu } from './Menu';

const alerts = collectAlerts();

test('asks before it deletes a message that was never sent', async () => {
  const conversation = new OpenConversation('7', THREAD);
  const file = { uri: 'file:note', fileName: 'voice.m4a', mimeType: 'audio/mp4' };
  const message = await act(() => conversation.addFile(file, true));
  render(<Menu conversation={conversation} message={message} onClose={() => undefined} />);
  fireEvent.press(screen.getByRole('button', { name: 'Delete for me' }));
  // The press has only opened the alert. The message must still be there until “Delete” is
  // answered.
  expect(conversation.get().messages).toHaveLength(1);
  await answerAlert(alerts, 'Delete');
  expect(conversation.get().messages).toEqual([]);
});
