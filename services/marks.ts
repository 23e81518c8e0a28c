import type { Id } from '@/api/methods/route';
import { useStore } from '@/utils/store';
import { AccountStore } from './accountStore';

interface MarkTypes {
  /** What the member answered to an event. */
  rsvp: string;
  favourites: boolean;
  follows: boolean;
  archived: boolean;
  blocked: boolean;
  /** How many photos the member added. */
  addedPhotos: number;
  interests: boolean;
}

type Marks = { [Name in keyof MarkTypes]: Readonly<Record<string, MarkTypes[Name] | undefined>> };

type ToggledMark = 'favourites' | 'follows' | 'archived' | 'interests';

const NO_MARKS: Marks = {
  rsvp: {},
  favourites: {},
  follows: {},
  archived: {},
  blocked: {},
  addedPhotos: {},
  interests: {},
};

/** What the member marks in the community. Kept until the app ends, and not sent to the server. */
const marks = new AccountStore(NO_MARKS);

function changeMark<Name extends keyof MarkTypes>(
  name: Name,
  id: Id,
  nextValue: (current: MarkTypes[Name] | undefined) => MarkTypes[Name],
): void {
  const allMarks = marks.get();
  marks.set({ ...allMarks, [name]: { ...allMarks[name], [id]: nextValue(allMarks[name][id]) } });
}

const toggle = (name: ToggledMark) => (id: Id) => changeMark(name, id, (isOn) => !isOn);

export const marking = {
  setRsvp: (id: Id, state: string) => changeMark('rsvp', id, () => state),
  cycleInterest: (id: Id) =>
    changeMark('rsvp', id, (state) => (state === 'interested' ? 'none' : 'interested')),
  toggleFavourite: toggle('favourites'),
  toggleFollow: toggle('follows'),
  toggleArchived: toggle('archived'),
  setBlocked: (id: Id, isBlocked: boolean) => changeMark('blocked', id, () => isBlocked),
  addPhoto: (id: Id) => changeMark('addedPhotos', id, (count = 0) => count + 1),
  toggleInterest: toggle('interests'),
};

/** Returns all marks and the functions that change them. Renders again after every change. */
export function useMarks(): Marks & typeof marking {
  return { ...useStore(marks), ...marking };
}

/**
 * Returns one mark, for a component that shows one person or thing. Other marks don't render it
 * again.
 */
export function useMark<Name extends keyof MarkTypes>(
  name: Name,
  id: Id,
): MarkTypes[Name] | undefined {
  return useStore(marks, (allMarks) => allMarks[name][id]);
}
