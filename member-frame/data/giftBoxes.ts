import { api } from '@/api/backend';
import { firstFilled, isRecord, number, record, text, type Wire } from '@/utils/json';
import { requireReply, throwIfRefused } from '@/utils/reply';
import type { Id } from '@/utils/routes/params';
import { rowsOf } from './unwrap';

/** The member's progress towards the next gift box. Money is in US dollars. */
export interface GiftBoxProgress {
  /** How many games count so far, and how many fill a box. */
  gameCount: number;
  gamesPerBox: number;
  /** All boxes so far, including unopened ones. */
  boxCount: number;
  openedCount: number;
  wonUsd: number;
  hasUnopenedBox: boolean;
  /** The box to open, or 0. */
  boxId: number;
  unopenedCount: number;
}

/** Shown until the progress is loaded. */
export const NO_PROGRESS = toProgress({});

function toProgress(data: Wire): GiftBoxProgress {
  const boxCount = number(firstFilled(data.total_earned, data.boxes_opened));
  const unopened = number(firstFilled(data.pending_box_count, data.pending_count, data.unopened));
  return {
    gameCount: number(firstFilled(data.current, data.progress)),
    gamesPerBox: number(firstFilled(data.target, data.required)) || 5,
    boxCount,
    openedCount: number(data.boxes_opened, boxCount - unopened),
    wonUsd: number(firstFilled(data.total_won, data.kes_won)),
    hasUnopenedBox: Boolean(firstFilled(data.has_pending_box, data.pending)),
    boxId: number(firstFilled(data.pending_box_id, data.box_id)),
    unopenedCount: unopened,
  };
}

export async function readGiftBoxProgress(): Promise<GiftBoxProgress> {
  return toProgress(requireReply(await api.getGiftBoxProgress()));
}

/** An unopened box. The id is 0 if the server doesn't send it. */
export interface GiftBox {
  id: number;
  expiresAt: string;
}

export async function readGiftBoxes(): Promise<GiftBox[]> {
  const boxes = rowsOf(await api.getGiftBoxPending(), 'boxes');
  return boxes.map((box) => ({ id: number(box.id), expiresAt: text(box.expires_at) }));
}

/** A prize, as the page shows it when the box is opened. */
export interface GiftReward {
  name: string;
  emoji: string;
  isCash: boolean;
  coins: number | undefined;
  /** In US dollars. */
  cash: number | undefined;
  about: string;
}

const optionalNumber = (value: unknown) =>
  value === undefined || value === null ? undefined : number(value);

export function toReward(data: unknown): GiftReward {
  const wire = record(data);
  return {
    name: text(wire.name),
    emoji: text(wire.emoji),
    isCash: wire.type === 'kes',
    coins: optionalNumber(wire.coin_amount),
    cash: optionalNumber(wire.kes_amount),
    about: text(wire.description),
  };
}

export interface OpenedBox {
  /** In US dollars. 0 if the reply has no cash prize. */
  prize: number;
  tier: string;
  reward: GiftReward | undefined;
}

/** Opens a box. Each box can be opened only once. */
export async function openGiftBox(id: Id, position: number): Promise<OpenedBox> {
  const reply: Wire = requireReply(await api.openGiftBox(id, position));
  const { reward } = reply;
  const { name, emoji, credits } = record(reward);
  return {
    prize: number(firstFilled(reply.prize, reply.amount)),
    tier: text(reply.tier),
    reward: isRecord(reward) ? toReward({ name, emoji, coin_amount: credits }) : undefined,
  };
}

/** Credits the prize of an opened box. Each prize can be claimed only once. */
export async function claimGiftBox(id: Id): Promise<void> {
  throwIfRefused(await api.claimGiftBox(id), 'Could not claim reward. Try again.');
}
