import { useEffect } from 'react';
import { forThisAccount } from '../../../api/account';
import {
  claimGiftBox,
  type OpenedBox,
  openGiftBox,
  readGiftBoxes,
} from '../../../member-frame/data/giftBoxes';
import { orFound } from '../../../member-frame/kit/once';
import { unanswered } from '../../../services/unanswered';
import { mayBeDone } from '../../../utils/failure';
import { Refused } from '../../../utils/reply';
import type { Id } from '../../../utils/routes/params';
import { useStore } from '../../../utils/store';

/**
 * A box that was opened on this phone, until its prize is collected: the server lists only those that
 * nobody has opened yet.
 */
export interface HeldBox extends OpenedBox {
  boxId: Id;
  /** Without it the opening had no answer, and the server's list tells what became of it. */
  isOpen: boolean;
  refusedAt?: number;
}

const BOX = 'gift box ';
/** A refused prize can be tried for so long: it may also have come by an earlier try. */
const LONGEST_REFUSED_MS = 3 * 24 * 3_600_000;

const nameOf = (boxId: Id): string => unanswered.nameOf(`${BOX}${boxId}`);

const heldAs = (name: string) => unanswered.store.get()[name] as HeldBox | undefined;

const isListed = async (boxId: Id): Promise<boolean> =>
  (await readGiftBoxes()).some(({ id }) => String(id) === String(boxId));

/** Opens a box and holds what was in it. What is open already isn't asked for again. */
export async function openBox(boxId: Id, position: number): Promise<HeldBox> {
  await forThisAccount(unanswered.read());
  const name = nameOf(boxId);
  const before = heldAs(name);
  if (before?.isOpen) return before;
  const hold = async (box: HeldBox): Promise<HeldBox> => {
    await unanswered.keep(name, box);
    return box;
  };
  const unknown = { boxId, prize: 0, tier: '', reward: undefined };
  const findOpen = async () => ((await isListed(boxId)) ? undefined : { ...unknown, isOpen: true });
  const open = async (): Promise<HeldBox> => {
    const opened = await openGiftBox(boxId, position);
    return { boxId, ...opened, isOpen: opened.prize > 0 || opened.reward !== undefined };
  };
  const earlier = before && (await findOpen());
  if (earlier) return hold(earlier);
  await hold({ ...unknown, isOpen: false });
  try {
    return await hold(await orFound(open(), findOpen));
  } catch (error) {
    if (!mayBeDone(error) && !before) void unanswered.keep(name, undefined);
    throw error;
  }
}

/** Credits the prize of a box. Until the server has said so, the box is held. */
export async function collectBox(boxId: Id): Promise<void> {
  const name = nameOf(boxId);
  try {
    await claimGiftBox(boxId);
  } catch (error) {
    const box = heldAs(name);
    if (box && error instanceof Refused) {
      void unanswered.keep(name, { refusedAt: Date.now(), ...box });
    }
    throw error;
  }
  void unanswered.keep(name, undefined);
}

/** Finds out which of those whose opening had no answer are open. */
async function settle(): Promise<void> {
  await forThisAccount(unanswered.read());
  for (const box of unanswered.own<HeldBox>(BOX)) {
    if (box.isOpen) continue;
    const name = nameOf(box.boxId);
    const isClosed = await forThisAccount(isListed(box.boxId));
    if (heldAs(name) === box) {
      void unanswered.keep(name, isClosed ? undefined : { ...box, isOpen: true });
    }
  }
}

const isDue = ({ isOpen, refusedAt = Date.now() }: HeldBox): boolean =>
  isOpen && Date.now() - refusedAt < LONGEST_REFUSED_MS;

/** The next one to collect, from whatever page or run, but for those that are put off. */
export function useHeldBox(later: readonly Id[]): HeldBox | undefined {
  useEffect(() => void settle().catch(() => undefined), []);
  return useStore(unanswered.store, (all) =>
    unanswered.own<HeldBox>(BOX, all).find((box) => isDue(box) && !later.includes(box.boxId)),
  );
}
