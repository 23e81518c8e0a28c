import { api } from '@/api/backend';
import type { Once } from '@/member-frame/kit/once';
import { firstFilled, firstPresent, number, record, text, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { isWebAddress } from '@/utils/url';

/** The member's gift link, which gives a friend something to play for. */
export interface GiftLink {
  url: string;
  isOpened: boolean;
  timesOpened: number;
  amount: number;
  note: string;
  /** A friend has unlocked the gift, or the link has expired. Nobody else can get the gift. */
  isOver: boolean;
}

const toLink = (data: Wire): GiftLink => ({
  url: text(data.url),
  isOpened: Boolean(data.opened),
  timesOpened: number(data.times_opened),
  amount: amountOf(data.amount),
  note: text(data.note),
  isOver: data.is_over === true,
});

const amountOf = (...data: unknown[]): number => number(firstPresent(...data), 50);

const isLink = (data: Wire): boolean => Boolean(firstFilled(data.success, data.url));

/** Returns the member's link, or `undefined` if they haven't created one. */
export async function readGiftLink(): Promise<GiftLink | undefined> {
  const reply: Wire = record(await api.getShareGiftStatus());
  return isLink(reply) ? toLink(reply) : undefined;
}

/** Creates the link. Some servers return only its address. */
export async function createGiftLink(note: string): Promise<GiftLink> {
  const reply: unknown = await api.createGiftLink(note);
  if (typeof reply === 'string') {
    if (!isWebAddress(reply)) throw new Error();
    return toLink({ url: reply, note });
  }
  const data: Wire = requireReply(reply as Wire | null);
  if (!isLink(data)) throw new Error();
  return toLink({ note, ...data });
}

/** Each member has only one link. */
export const giftLinkOnce: Once<[note: string], GiftLink> = {
  name: 'gift link',
  describe: () => ['your gift link', 'created'],
  check: readGiftLink,
};

/** What another member's link offers. Texts that the server doesn't send are empty. */
interface GiftOffer {
  sender: string;
  note: string;
  /** 0 if nobody can get the gift any more. */
  coins: number;
  /**
   * The member joined by this link, and can unlock the gift or has done so. Undefined if the server
   * doesn't say.
   */
  isYours: boolean | undefined;
}

export const NO_OFFER: GiftOffer = { sender: '', note: '', coins: amountOf(), isYours: undefined };

export async function readGiftOffer(token: string): Promise<GiftOffer> {
  const reply: Wire = record(await api.getGiftLanding(token));
  if (reply.success !== true) return NO_OFFER;
  return {
    sender: text(reply.sender_name),
    note: text(reply.note),
    coins: amountOf(reply.gift_amount, reply.coin_amount),
    isYours: typeof reply.is_yours === 'boolean' ? reply.is_yours : undefined,
  };
}
