import { useFormDraft } from '../../member-frame/kit/forms/useFormDraft';
import { useAction } from '../../member-frame/kit/useAction';

/** A text on the server. */
interface ServerText {
  id: number;
  text: string;
  mayBeOwn: boolean;
}

interface Writing {
  /** The page and its subject, such as "discussion 7". Each place sends one text at a time. */
  subject: string;
  send: (text: string) => Promise<unknown>;
  /** Loads all texts, to find out whether one arrived if the reply was lost. */
  read: () => Promise<readonly ServerText[]>;
  /** The ids of the texts on the page. */
  knownIds: readonly number[];
  failure: string;
  onDone?: () => void;
}

const EMPTY_FORM = { text: '' };

/**
 * Holds what a member writes at the bottom of a page. It stays in the field until the server has
 * it.
 */
export function useWriting({ subject, send, read, knownIds, failure, onDone }: Writing) {
  const [{ text }, change, , clearForm] = useFormDraft(subject, () => EMPTY_FORM, 'sent');
  const message = text.trim();
  const { busy, run } = useAction(
    async (draft: string) => {
      await send(draft);
      return draft;
    },
    {
      alert: 'Error',
      failure,
      draft: { args: [message], forget: clearForm },
      once: {
        name: `message ${subject}`,
        describe: () => ['your message', 'sent'],
        isQuiet: true,
        before: knownIds,
        list: read,
        match: (newEntries, draft) =>
          newEntries.some((one) => one.mayBeOwn && one.text === draft) ? draft : undefined,
      },
      onDone,
    },
  );
  return {
    busy,
    value: text,
    onChange: (newText: string) => change({ text: newText }),
    onSend: () => void run(message),
  };
}
