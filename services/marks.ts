import type { Id } from '../api/methods/row';
import { useStore } from '../utils/store';
import { AccountStore } from './accountStore';

interface Kinds {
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

type Marks = { [Name in keyof Kinds]: Readonly<Record<string, Kinds[Name] | undefined>> };

type Switch = 'favourites' | 'follows' | 'archived' | 'interests';

const NONE: Marks = {
  rsvp: {},
  favourites: {},
  follows: {},
  archived: {},
  blocked: {},
  addedPhotos: {},
  interests: {},
};

/** What the member marks in the community. Kept until the app ends, and not sent to the server. */
const marks = new AccountStore(NONE);

function mark<Name extends keyof Kinds>(
  name: Name,
  id: Id,
  next: (current: Kinds[Name] | undefined) => Kinds[Name],
): void {
  const allMarks = marks.get();
  marks.set({ ...allMarks, [name]: { ...allMarks[name], [id]: next(allMarks[name][id]) } });
}

const toggle = (name: Switch) => (id: Id) => mark(name, id, (isOn) => !isOn);

export const marking = {
  setRsvp: (id: Id, state: string) => mark('rsvp', id, () => state),
  cycleInterest: (id: Id) =>
    mark('rsvp', id, (state) => (state === 'interested' ? 'none' : 'interested')),
  toggleFavourite: toggle('favourites'),
  toggleFollow: toggle('follows'),
  toggleArchived: toggle('archived'),
  setBlocked: (id: Id, isBlocked: boolean) => mark('blocked', id, () => isBlocked),
  addPhoto: (id: Id) => mark('addedPhotos', id, (count = 0) => count + 1),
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
export function useMark<Name extends keyof Kinds>(name: Name, id: Id): Kinds[Name] | undefined {
  return useStore(marks, (all) => all[name][id]);
}
