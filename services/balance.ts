import { useEffect, useState } from 'react';
import { api } from '@/api/backend';
import { firstPresent, isRecord, number, record, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { useStore } from '@/utils/store';
import { AccountStore } from './accountStore';

/** What the member owns, for the frame and every page. */
export interface Balance {
  /** In US dollars. */
  cash: number;
  /** The part of the cash that can pay entry fees. `undefined` until it is loaded. */
  deposits: number | undefined;
  /** The parts of the cash wallet, if it has any. */
  wallets: Record<string, unknown> | undefined;
  diamonds: number;
  gold: number;
  silver: number;
  /** Whether the amounts were loaded. Until then they are 0. */
  hasLoadedCash: boolean;
  hasLoadedCoins: boolean;
}

const EMPTY_BALANCE: Balance = {
  cash: 0,
  deposits: undefined,
  wallets: undefined,
  diamonds: 0,
  gold: 0,
  silver: 0,
  hasLoadedCash: false,
  hasLoadedCoins: false,
};

export const balance = new AccountStore(EMPTY_BALANCE);

export async function refreshBalance(): Promise<void> {
  const cash = balance.read(
    () => api.getWalletBalance().then(requireReply),
    (wallet, current) => ({ ...current, ...cashOf(wallet) }),
    'cash',
  );
  await Promise.all([cash, refreshDiamonds()]);
}

/** Loads the diamonds, Gold and silver. Enough after a change that moves no cash. */
export const refreshDiamonds = (): Promise<void> =>
  balance.read(
    () => api.getCoinWallet().then(requireReply),
    (coins, current) => ({ ...current, ...coinsOf(coins) }),
    'coins',
  );

/**
 * Returns the cash that can pay entry fees, in US dollars. If the server sends no sub-wallets, that
 * is all of it.
 */
const depositsIn = ({ wallets, balance, cash_balance }: Wire): number =>
  number(firstPresent(record(wallets).deposit_wallet, balance, cash_balance));

/** Loads the cash that can pay entry fees, in US dollars. */
export async function readDeposits(): Promise<number> {
  return depositsIn(requireReply(await api.getWalletBalance()));
}

/** Returns nothing if the reply has no amount: that doesn't mean that the wallet is empty. */
function cashOf(wallet: Wire): Partial<Balance> {
  const { wallets } = wallet;
  const cash = firstPresent(wallet.balance, wallet.cash_balance);
  if (cash === undefined) return {};
  return {
    cash: number(cash),
    deposits: depositsIn(wallet),
    wallets: isRecord(wallets) && Object.keys(wallets).length > 0 ? wallets : undefined,
    hasLoadedCash: true,
  };
}

function coinsOf(coins: Wire): Partial<Balance> {
  const diamonds = firstPresent(coins.balance_earned, coins.matured);
  if (diamonds === undefined) return {};
  return {
    diamonds: number(diamonds),
    gold: number(firstPresent(coins.balance_promo, coins.maturing)),
    silver: number(coins.balance_silver),
    hasLoadedCoins: true,
  };
}

/**
 * Returns the member's cash and coins, loaded when the screen opens. The frame loads them again
 * after a change.
 */
export function useBalance(): Balance & { loading: boolean; refresh: () => Promise<void> } {
  const latest = useStore(balance);
  const [loading, setLoading] = useState(true);
  useEffect(() => void refreshBalance().then(() => setLoading(false)), []);
  // Members must not decide on a payment while they see an old balance.
  return { ...(loading ? EMPTY_BALANCE : latest), loading, refresh: refreshBalance };
}
