import { api } from '../../../api/backend';
import { number, present, type Wire } from '../../../utils/json';
import { answered } from '../../../utils/reply';

/** What a member earns beside cash; none of a kind before it has been read. */
export interface RewardCounts {
  diamonds?: number;
  gold?: number;
  silver?: number;
}

export const REDEEMED = 1_000;

export const readCoins = async (): Promise<Wire> => ({ ...answered(await api.getCoinWallet()) });

/** Where the withdrawal information has counts of its own, they hold. */
export function rewardsIn(coins: Wire | undefined, info: Wire = {}): RewardCounts {
  const count = (name: string, otherwise?: unknown) => {
    const found = present(info[name], coins?.[name], otherwise);
    return found === undefined && !coins ? undefined : number(found);
  };
  return {
    diamonds: count('balance_earned', coins?.balance),
    gold: count('balance_promo'),
    silver: count('balance_silver'),
  };
}
