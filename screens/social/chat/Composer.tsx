import { useAction } from '../../../member-frame/kit/useAction';
import { useOnce } from '../../../member-frame/kit/useOnce';
import { WriteField } from '../../../member-frame/kit/WriteField';
import { clientId } from '../../../services/conversation';
import { useDraft } from '../../../services/draft';
import { LONGEST } from '../../../utils/longest';
import type { PolledChat } from './polledChat';

/** Where the member writes. What is typed lives here alone, so that no key press redraws the chat. */
export function Composer({ chat }: { chat: PolledChat }) {
  const { draft, setDraft, lend } = useDraft(chat);
  const { lost } = chat.outbox;
  const post = useOnce(chat.post, chat.find, undefined, lost);
  const text = draft.trim();

  const sending = useAction(
    async () => {
      // Another text is another message, and so is the same one after the first has arrived.
      const [before = '', words] = lost.current ?? [];
      if (words !== text || chat.has(before)) lost.current = undefined;
      const name = lost.current?.[0] ?? clientId('dm');
      const giveBack = lend(true);
      try {
        await post(name, text);
      } catch (error) {
        chat.outbox.settle(name, 'lost');
        giveBack(name);
        throw error;
      }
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
