/*
 * Sends the typed text through the chat's outbox and gives it back to the draft if sending fails.
 */
import { useAction } from '@/member-frame/kit/useAction';
import { WriteField } from '@/member-frame/kit/WriteField';
import { newClientId } from '@/services/chat/conversation';
import { useMessageDraft } from '@/services/chat/draft';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { PolledChat } from './polledChat';

/**
 * The field for a new message. Only this component holds the typed text, so that typing doesn't
 * render the whole chat again.
 */
export function Composer({ chat }: { chat: PolledChat }) {
  const { draft, setDraft, clearWhileSending } = useMessageDraft(chat);
  const text = draft.trim();

  const sending = useAction(
    async () => {
      // A lost message with the same text lends its name, which is also the idempotency key, so
      // the server can recognise the repeat.
      const lostName = chat.outbox.findLost(text);
      const name = lostName ?? newClientId('dm');
      const finish = clearWhileSending(name);
      // A refused message has already left the outbox, so marking it as lost changes nothing.
      // Throwing again is what makes `useAction` show the alert.
      await chat.deliver(name, text, lostName !== undefined).catch((error) => {
        chat.outbox.setFate(name, 'lost');
        finish(false);
        throw error;
      });
      finish(true);
    },
    { alert: 'Failed', failure: 'Could not send' },
  );
  return (
    <WriteField
      label="Message"
      sendLabel="Send"
      placeholder="Message..."
      maxLength={MAX_LENGTHS.olderMessage}
      value={draft}
      onChange={(newDraft) => {
        setDraft(newDraft);
        chat.signalTyping();
      }}
      onSend={() => void sending.run()}
      busy={sending.busy}
    />
  );
}
