import { api } from '@/api/backend';
import { readProfile } from '@/services/me';
import { ReadFailed } from '@/utils/failure';
import { list, maybeNumber, number, records, text, type Wire } from '@/utils/json';
import { requireReply, requireSuccess } from '@/utils/reply';
import { serverNow, serverTime } from '@/utils/time';

/** What a boost costs and whether the member may have one. */
export interface BoostQuote {
  /** In Gold or Diamonds, which are worth the same here. */
  cost: number;
  hours: number;
  placement: string;
  gold: number;
  diamonds: number;
  /** All Gold and Diamonds that can pay for it. */
  payable: number;
  isEligible: boolean;
  reason: string;
  isAffordable: boolean;
  shortBy: number;
}

export async function readQuote(): Promise<BoostQuote> {
  const reply: Wire = requireSuccess(await api.checkProfileBoost());
  const cost = maybeNumber(reply.cost);
  // Don't sell a boost without a known price.
  if (cost === undefined) throw new ReadFailed();
  return {
    cost,
    hours: number(reply.duration_hours),
    placement: text(reply.placement),
    gold: number(reply.gold),
    diamonds: number(reply.diamonds),
    payable: number(reply.payable),
    isEligible: reply.eligible === true,
    reason: text(reply.reason),
    isAffordable: reply.affordable === true,
    shortBy: number(reply.short_by),
  };
}

/** A boost that is active now. */
export interface Boost {
  /** 0 until the server's list has loaded. */
  id: number;
  views: number;
  opens: number;
  /** In milliseconds. NaN if it is unknown. */
  endsAt: number;
}

/** Returns the profile's active boost, or `null`. */
export async function readBoost(): Promise<Boost | null> {
  const { boosts }: Wire = requireReply(await api.getMyBoosts());
  const boost = records(boosts).find(({ is_active, type }) => is_active && type === 'profile');
  if (!boost) return null;
  return {
    id: number(boost.id),
    views: number(boost.impressions),
    opens: number(boost.clicks),
    endsAt: serverTime(boost.end),
  };
}

interface ActivatedBoost {
  hours: number;
  cost: number;
  gold: number;
  diamonds: number;
}

export async function buyBoost({ hours, cost }: BoostQuote): Promise<ActivatedBoost> {
  const reply: Wire = requireSuccess(await api.buyProfileBoost());
  return {
    hours: number(reply.duration_hours) || hours,
    cost: number(reply.cost) || cost,
    gold: number(reply.gold),
    diamonds: number(reply.diamonds),
  };
}

/** Finds a boost whose reply was lost. Only one can be active, so it must be that one. */
export async function findBoost({ hours, cost }: BoostQuote): Promise<ActivatedBoost | undefined> {
  if (!(await readBoost())) return undefined;
  const { gold, diamonds } = await readQuote();
  return { hours, cost, gold, diamonds };
}

export async function readOwnProfile() {
  const profile: Wire = requireReply(await readProfile());
  return {
    name: text(profile.name),
    handle: text(profile.handle),
    isVerified: Boolean(profile.verified),
    avatar: text(profile.avatar_url),
    skills: list(profile.top_skill_names)
      .slice(0, 3)
      .map((skill) => text(skill))
      .filter(Boolean)
      .join(' · '),
  };
}

export type OwnProfile = Awaited<ReturnType<typeof readOwnProfile>>;

export function formatTimeLeft(endsAt: number, now = serverNow()): string {
  if (Number.isNaN(endsAt)) return '';
  const minutes = Math.floor((endsAt - now) / 60_000);
  if (endsAt <= now) return 'Ending now';
  const hours = Math.floor(minutes / 60);
  return hours > 0 ? `${hours}h ${minutes % 60}m left` : `${minutes}m left`;
}
