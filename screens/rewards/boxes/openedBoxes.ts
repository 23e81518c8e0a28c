import { useEffect } from 'react';
import { forThisAccount, isResultUnknown } from '@/api/account';
import {
  claimGiftBox,
  type OpenedBox,
  openGiftBox,
  readGiftBoxes,
} from '@/member-frame/data/giftBoxes';
import { resultOrFind } from '@/member-frame/kit/once';
import { UnfinishedItems, useAllUnfinished } from '@/services/unfinishedItems';
import { Refused } from '@/utils/reply';
import type { Id } from '@/utils/routes/params';

/**
 * A box that was opened on this phone. It is kept until its prize is collected, because the server
 * only lists boxes that nobody has opened.
 */
interface UncollectedBox extends OpenedBox {
  boxId: Id;
  /**
   * False while the request to open the box has no reply. The server's list then shows whether it
   * is open.
   */
  isOpen: boolean;
  refusedAt?: number;
}

const boxes = new UnfinishedItems<UncollectedBox>('gift box');
/** How long a refused prize can be tried again. An earlier try may already have credited it. */
const MAX_REFUSED_MS = 3 * 24 * 3_600_000;

const isListed = async (boxId: Id): Promise<boolean> =>
  (await readGiftBoxes()).some(({ id }) => String(id) === String(boxId));

/**
 * Opens a box and keeps its content on the phone. A box that is already open isn't requested again.
 */
export async function openBox(boxId: Id, position: number): Promise<UncollectedBox> {
  await forThisAccount(boxes.read());
  const savedBox = boxes.find(boxId);
  if (savedBox?.isOpen) return savedBox;
  const keepBox = async (box: UncollectedBox): Promise<UncollectedBox> => {
    await boxes.store(boxId, box);
    return box;
  };
  const bareBox = { boxId, prize: 0, tier: '', reward: undefined };
  const findOpen = async () => ((await isListed(boxId)) ? undefined : { ...bareBox, isOpen: true });
  const requestOpening = async (): Promise<UncollectedBox> => {
    const content = await openGiftBox(boxId, position);
    return { boxId, ...content, isOpen: content.prize > 0 || content.reward !== undefined };
  };
  const openedBox = savedBox && (await findOpen());
  if (openedBox) return keepBox(openedBox);
  await keepBox({ ...bareBox, isOpen: false });
  try {
    return await keepBox(await resultOrFind(requestOpening(), findOpen));
  } catch (error) {
    if (!isResultUnknown(error) && !savedBox) void boxes.drop(boxId);
    throw error;
  }
}

/** Credits the prize of a box. The phone keeps the box until the server has confirmed this. */
export async function collectBox(boxId: Id): Promise<void> {
  try {
    await claimGiftBox(boxId);
  } catch (error) {
    const box = boxes.find(boxId);
    if (box && error instanceof Refused) {
      void boxes.store(boxId, { refusedAt: Date.now(), ...box });
    }
    throw error;
  }
  void boxes.drop(boxId);
}

/** Finds out which boxes are open, if the request to open them got no reply. */
async function findOpenedBoxes(): Promise<void> {
  for (const box of await forThisAccount(boxes.read())) {
    const { boxId, isOpen } = box;
    if (isOpen) continue;
    const isClosed = await forThisAccount(isListed(boxId));
    if (boxes.find(boxId) !== box) continue;
    void (isClosed ? boxes.drop(boxId) : boxes.store(boxId, { ...box, isOpen: true }));
  }
}

const canCollect = ({ isOpen, refusedAt = Date.now() }: UncollectedBox): boolean =>
  isOpen && Date.now() - refusedAt < MAX_REFUSED_MS;

/**
 * Returns the next prize to collect, except for boxes in `laterIds`. It may be from an earlier page
 * or from before a restart.
 */
export function useUncollectedBox(laterIds: readonly Id[]): UncollectedBox | undefined {
  useEffect(() => void findOpenedBoxes().catch(() => undefined), []);
  return useAllUnfinished(boxes).find((box) => canCollect(box) && !laterIds.includes(box.boxId));
}
