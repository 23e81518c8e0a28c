import { api } from '../../api/backend';
import { filled, isRecord, number, record, text, type Wire } from '../../utils/json';
import { answered, unrefused } from '../../utils/reply';
import type { Id } from '../../utils/routes/params';
import { rowsOf } from './unwrap';

/** How far a member is with the next gift box. Money is in US dollars. */
export interface GiftBoxProgress {
  /** Games that count, of as many as fill a box. */
  filled: number;
  size: number;
  /** Boxes so far, also those that wait. */
  earned: number;
  opened: number;
  won: number;
  isWaiting: boolean;
  /** The box to open; 0 for none. */
  boxId: number;
  unopened: number;
}

/** What stands there before anything was read. */
export const NO_PROGRESS = toProgress({});

function toProgress(sent: Wire): GiftBoxProgress {
  const earned = number(filled(sent.total_earned, sent.boxes_opened));
  const unopened = number(filled(sent.pending_box_count, sent.pending_count, sent.unopened));
  return {
    filled: number(filled(sent.current, sent.progress)),
    size: number(filled(sent.target, sent.required)) || 5,
    earned,
    opened: number(sent.boxes_opened, earned - unopened),
    won: number(filled(sent.total_won, sent.kes_won)),
    isWaiting: Boolean(filled(sent.has_pending_box, sent.pending)),
    boxId: number(filled(sent.pending_box_id, sent.box_id)),
    unopened,
  };
}

export async function readGiftBoxProgress(): Promise<GiftBoxProgress> {
  return toProgress(answered(await api.getGiftBoxProgress()));
}

/** A box that waits; some come without an id. */
export interface GiftBox {
  id: number;
  expiresAt: string;
}

export async function readGiftBoxes(): Promise<GiftBox[]> {
  const boxes = rowsOf(await api.getGiftBoxPending(), 'boxes');
  return boxes.map((box) => ({ id: number(box.id), expiresAt: text(box.expires_at) }));
}

/** A prize as the reveal shows it; what the server doesn't tell is missing. */
export interface GiftReward {
  name: string;
  emoji: string;
  isCash: boolean;
  coins: number | undefined;
  /** In US dollars. */
  cash: number | undefined;
  about: string;
}

const figure = (value: unknown) =>
  value === undefined || value === null ? undefined : number(value);

export function toReward(given: unknown): GiftReward {
  const sent = record(given);
  return {
    name: text(sent.name),
    emoji: text(sent.emoji),
    isCash: sent.type === 'kes',
    coins: figure(sent.coin_amount),
    cash: figure(sent.kes_amount),
    about: text(sent.description),
  };
}

export interface OpenedBox {
  /** In US dollars; 0 when the reply names no cash. */
  prize: number;
  tier: string;
  reward: GiftReward | undefined;
}

/** Opens a box, which can be done once. */
export async function openGiftBox(id: Id, position: number): Promise<OpenedBox> {
  const reply: Wire = answered(await api.openGiftBox(id, position));
  const { reward } = reply;
  const { name, emoji, credits } = record(reward);
  return {
    prize: number(filled(reply.prize, reply.amount)),
    tier: text(reply.tier),
    reward: isRecord(reward) ? toReward({ name, emoji, coin_amount: credits }) : undefined,
  };
}

/** Credits the prize of an open box, once. */
export async function claimGiftBox(id: Id): Promise<void> {
  unrefused(await api.claimGiftBox(id), 'Could not claim reward. Try again.');
}
