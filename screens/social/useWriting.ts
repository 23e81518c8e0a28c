import { useTyped } from '../../member-frame/kit/forms/useTyped';
import { useAction } from '../../member-frame/kit/useAction';

/** A text as the server keeps it. */
interface Kept {
  id: number;
  text: string;
  mayBeOwn: boolean;
}

interface Writing {
  /** Where it is written: one text at a time is on its way there. */
  place: string;
  send: (text: string) => Promise<unknown>;
  /** All that stands there now, for when an answer was lost. */
  read: () => Promise<readonly Kept[]>;
  /** The ids of what is on show. */
  known: readonly number[];
  failure: string;
  done?: () => void;
}

/** By its words: other ones are another message. */
interface Message {
  id: string;
}

const NOTHING = { text: '' };

/** What a member writes to others at the foot of a page. It stays in its field until they have it. */
export function useWriting({ place, send, read, known, failure, done }: Writing) {
  const [{ text }, setTyped, , empty] = useTyped(place, () => NOTHING, 'sent');
  const message = { id: text.trim() };
  const { busy, run } = useAction(
    async ({ id: draft }: Message) => {
      await send(draft);
      return draft;
    },
    {
      alert: 'Error',
      failure,
      typed: { now: [message], forget: empty },
      once: {
        name: `text ${place}`,
        told: () => ['what you wrote', 'sent'],
        isQuiet: true,
        before: known,
        look: read,
        find: (fresh, { id: draft }) =>
          fresh.some((one) => one.mayBeOwn && one.text === draft) ? draft : undefined,
      },
      done,
    },
  );
  return {
    busy,
    value: text,
    onChange: (typed: string) => setTyped({ text: typed }),
    onSend: () => void run(message),
  };
}
