import { sameContent } from '../../utils/same';
import { useLasting } from './useLasting';

interface Steps<Given, Made, Entry> {
  /** Names what is made, for the member's store and in words: "poll". */
  kind: string;
  send: (given: Given) => Promise<Made>;
  /** The member's own of that kind. */
  list: () => Promise<readonly Entry[]>;
  /** What sending would have handed back, when this entry is what was asked for. */
  found: (given: Given, entry: Entry) => Made | undefined;
}

/**
 * Makes what then stands in a list, and makes it once though the answer was lost. When the member
 * asks for something else meanwhile, they get that.
 */
export function useMakeOnce<Given extends object, Made, Entry extends { id: string | number }>({
  kind,
  send,
  list,
  found,
}: Steps<Given, Made, Entry>): (given: Given) => Promise<Made> {
  const making = useLasting<Given, { given: Given; made: Made }, Entry>({
    kind,
    send: async (given) => ({ given, made: await send(given) }),
    list,
    find: (given, fresh) => {
      for (const entry of fresh) {
        const made = found(given, entry);
        if (made !== undefined) return { given, made };
      }
      return undefined;
    },
    unsure: `We lost the connection and can’t tell yet whether your ${kind} was created. Try again in a moment: it won’t be created twice.`,
  });
  return async (given) => {
    const first = await making.send(given);
    if (sameContent(first.given, given)) return first.made;
    return (await making.send(given)).made;
  };
}
