import { useTyped } from '../../member-frame/kit/forms/useTyped';
import { useIsOpen } from '../../member-frame/kit/historyStep';
import { useAction } from '../../member-frame/kit/useAction';

/** A text as the server keeps it. */
interface Kept {
  id: number;
  text: string;
  mayBeOwn: boolean;
}

interface Writing {
  send: (text: string) => Promise<unknown>;
  /** All that stands there now, for when an answer was lost. */
  read: () => Promise<readonly Kept[]>;
  /** The ids of what is on show. */
  known: readonly number[];
  failure: string;
  done?: () => void;
}

const NOTHING = { text: '' };

/** What a member writes to others at the foot of a page. It stays in its field until they have it. */
export function useWriting({ send, read, known, failure, done }: Writing) {
  const [{ text }, setTyped, forget] = useTyped(() => NOTHING);
  const isOpen = useIsOpen();

  function delivered(sent: string): string {
    // What was written since is another text.
    if (isOpen()) setTyped((now) => (now.text.trim() === sent ? NOTHING : now));
    else forget();
    return sent;
  }

  const { busy, run } = useAction(
    async (draft: string, _: readonly number[]) => {
      await send(draft);
      return delivered(draft);
    },
    {
      alert: 'Error',
      failure,
      find: async (draft, before) => {
        const isIt = (one: Kept) => one.mayBeOwn && one.text === draft && !before.includes(one.id);
        return (await read()).some(isIt) ? delivered(draft) : undefined;
      },
      done,
    },
  );
  return {
    busy,
    value: text,
    onChange: (typed: string) => setTyped({ text: typed }),
    onSend: () => void run(text.trim(), known),
  };
}
