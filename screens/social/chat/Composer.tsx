import { useAction } from '../../../member-frame/kit/useAction';
import { WriteField } from '../../../member-frame/kit/WriteField';
import { clientId } from '../../../services/conversation';
import { useMessageDraft } from '../../../services/draft';
import { LONGEST } from '../../../utils/longest';
import type { PolledChat } from './polledChat';

/**
 * The field for a new message. Only this component holds the typed text, so that typing doesn't
 * render the whole chat again.
 */
export function Composer({ chat }: { chat: PolledChat }) {
  const { draft, setDraft, lend } = useMessageDraft(chat);
  const text = draft.trim();

  const sending = useAction(
    async () => {
      const lostText = chat.outbox.lost(text);
      const name = lostText ?? clientId('dm');
      const finish = lend(name);
      await chat.deliver(name, text, lostText !== undefined).catch((error) => {
        chat.outbox.settle(name, 'lost');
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
      send="Send"
      placeholder="Message..."
      longest={LONGEST.olderMessage}
      value={draft}
      onChange={(typed) => {
        setDraft(typed);
        chat.signalTyping();
      }}
      onSend={() => void sending.run()}
      busy={sending.busy}
    />
  );
}
