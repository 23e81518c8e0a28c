import { api } from '../../api/backend';
import { filled, number, present, record, text, type Wire } from '../../utils/json';
import { answered } from '../../utils/reply';
import { isWebAddress } from '../../utils/url';
import type { Once } from '../kit/once';
import { shareCard } from './shareLinks';

/** The one link of a member that gives a friend something to play for. */
export interface GiftLink {
  url: string;
  isOpened: boolean;
  timesOpened: number;
  amount: number;
  note: string;
  /** It was unlocked, or its time is over: nobody else gets anything by it. */
  isOver: boolean;
}

const toLink = (sent: Wire): GiftLink => ({
  url: text(sent.url),
  isOpened: Boolean(sent.opened),
  timesOpened: number(sent.times_opened),
  amount: amountOf(sent.amount),
  note: text(sent.note),
  isOver: sent.is_over === true,
});

const amountOf = (...sent: unknown[]): number => number(present(...sent), 50);

const isLink = (sent: Wire): boolean => Boolean(filled(sent.success, sent.url));

/** The link that the member has made, if any. */
export async function readGiftLink(): Promise<GiftLink | undefined> {
  const reply: Wire = record(await api.getShareGiftStatus());
  return isLink(reply) ? toLink(reply) : undefined;
}

/** Makes the link; some servers answer with its address alone. */
export async function createGiftLink(note: string): Promise<GiftLink> {
  const reply: unknown = await api.createGiftLink(note);
  if (typeof reply === 'string') {
    if (!isWebAddress(reply)) throw new Error();
    return toLink({ url: reply });
  }
  const sent: Wire = answered(reply as Wire | null);
  if (!isLink(sent)) throw new Error();
  return toLink(sent);
}

/** Each member has one. */
export const giftLinkOnce: Once<[note: string], GiftLink> = {
  name: 'gift link',
  told: () => ['your gift link', 'created'],
  ask: readGiftLink,
};

/** The picture that stands for the gift where its link is shared. */
export function giftCard({ url }: Pick<GiftLink, 'url'>): string | undefined {
  const token = url.split('/').at(-1);
  return token ? shareCard('gift', token) : undefined;
}

/** What somebody else's link offers; what it doesn't tell is empty. */
interface GiftOffer {
  sender: string;
  note: string;
  /** 0 once nobody else can have it. */
  coins: number;
  /** The reader has joined by it and can still unlock it, or has done so. Not every server tells. */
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
