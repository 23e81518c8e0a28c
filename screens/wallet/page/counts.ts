import { api } from '@/api/backend';
import { firstPresent, number, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';

/** What a member earns besides cash. Each is `undefined` until it has been loaded. */
export interface RewardCounts {
  diamonds?: number;
  gold?: number;
  silver?: number;
}

export const REDEEMED_DIAMONDS = 1_000;

export const readCoins = async (): Promise<Wire> => ({
  ...requireReply(await api.getCoinWallet()),
});

/** Returns the counts in `info`. Uses those in `coins` if they are missing. */
export function rewardsIn(coins: Wire | undefined, info: Wire = {}): RewardCounts {
  const countOf = (name: string, fallback?: unknown) => {
    const value = firstPresent(info[name], coins?.[name], fallback);
    return value === undefined && !coins ? undefined : number(value);
  };
  return {
    diamonds: countOf('balance_earned', coins?.balance),
    gold: countOf('balance_promo'),
    silver: countOf('balance_silver'),
  };
}
