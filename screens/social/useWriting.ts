import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useAction } from '@/member-frame/kit/useAction';
import { additionTo } from '@/utils/typed';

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
  /**
   * `newText` has to be shown until the page has loaded again. It is undefined if the reply was lost
   * and the text was found on the server, as the page may show it already.
   */
  onDone?: (newText: string | undefined) => void;
}

const EMPTY_FORM = { text: '' };

/**
 * Holds what a member writes at the bottom of a page. It is kept until the server has it. While a
 * text is being sent, the field only shows what the member has added since.
 */
export function useWriting({ subject, send, read, knownIds, failure, onDone }: Writing) {
  const [{ text }, change] = useFormDraft(subject, () => EMPTY_FORM, 'sent');
  const { busy, run, runningArgs, lostArgs } = useAction(
    async (message: string) => {
      await send(message);
      return { message, isFound: false };
    },
    {
      alert: 'Error',
      failure,
      draft: {
        args: [],
        forget: ({ message }) =>
          change((form) => ({ text: additionTo(message, form.text) ?? form.text })),
      },
      once: {
        name: `message ${subject}`,
        describe: () => ['your message', 'sent'],
        isQuiet: true,
        before: knownIds,
        list: read,
        match: (newEntries, message) =>
          newEntries.some((one) => one.mayBeOwn && one.text === message)
            ? { message, isFound: true }
            : undefined,
      },
      onDone: ({ message, isFound }) => onDone?.(isFound ? undefined : message),
    },
  );
  const [sentText] = runningArgs ?? [];
  const [lostText] = lostArgs ?? [];
  return {
    busy,
    value: additionTo(sentText, text) ?? text,
    onChange: (newText: string) =>
      change((form) => ({
        text: additionTo(sentText, form.text) === undefined ? newText : `${sentText}\n${newText}`,
      })),
    onSend() {
      // A text that may have arrived is sent again on its own, so that it can't arrive twice.
      const isLost = lostText && additionTo(lostText, text) !== undefined;
      void run(isLost ? lostText : text.trim());
    },
  };
}
