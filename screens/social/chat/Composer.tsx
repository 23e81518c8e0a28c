import { useAction } from '../../../member-frame/kit/useAction';
import { WriteField } from '../../../member-frame/kit/WriteField';
import { clientId } from '../../../services/conversation';
import { useDraft } from '../../../services/draft';
import { LONGEST } from '../../../utils/longest';
import type { PolledChat } from './polledChat';

/** Where the member writes. What is typed lives here alone, so that no key press redraws the chat. */
export function Composer({ chat }: { chat: PolledChat }) {
  const { draft, setDraft, lend } = useDraft(chat);
  const text = draft.trim();

  const sending = useAction(
    async () => {
      const lost = chat.outbox.lost(text);
      const name = lost ?? clientId('dm');
      const ended = lend(name);
      await chat.deliver(name, text, lost !== undefined).catch((error) => {
        chat.outbox.settle(name, 'lost');
        ended(false);
        throw error;
      });
      ended(true);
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
        chat.typed();
      }}
      onSend={() => void sending.run()}
      busy={sending.busy}
    />
  );
}
