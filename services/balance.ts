import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { api } from '../api/backend';
import { isRecord, number, present, type Wire } from '../utils/json';
import { refusalOf } from '../utils/reply';

export interface Balance {
  /** In US dollars. */
  cash: number;
  /** The parts of the cash wallet, where it has any. */
  wallets: Record<string, unknown> | undefined;
  diamonds: number;
  gold: number;
  silver: number;
}

const NONE: Balance = { cash: 0, wallets: undefined, diamonds: 0, gold: 0, silver: 0 };

/** Only what could be read: the other figures stay as they are. */
async function readBalance(): Promise<Partial<Balance>> {
  const [wallet, coins] = await Promise.all([
    answered(api.getWalletBalance()),
    answered(api.getCoinWallet()),
  ]);
  const wallets = wallet?.wallets;
  return {
    ...(wallet && {
      cash: number(present(wallet.balance, wallet.cash_balance)),
      wallets: isRecord(wallets) && Object.keys(wallets).length > 0 ? wallets : undefined,
    }),
    ...(coins && {
      diamonds: number(present(coins.balance_earned, coins.matured)),
      gold: number(present(coins.balance_promo, coins.maturing)),
      silver: number(coins.balance_silver),
    }),
  };
}

/** A refusal says nothing about what the member owns, and no more does a lost reply. */
async function answered(reading: Promise<unknown>): Promise<Wire | undefined> {
  const reply = await reading.catch(() => undefined);
  return isRecord(reply) && refusalOf(reply) === undefined ? reply : undefined;
}

/** The member's cash and coins, read when the screen opens and on each `refresh`. */
export function useBalance(): Balance & { loading: boolean; refresh: () => Promise<void> } {
  const [balance, setBalance] = useState(NONE);
  const [loading, setLoading] = useState(true);
  const latest = useRef(0);

  async function refresh() {
    latest.current += 1;
    const mine = latest.current;
    const read = await readBalance();
    if (mine !== latest.current) return;
    setBalance((before) => ({ ...before, ...read }));
    setLoading(false);
  }

  const start = useEffectEvent(refresh);
  useEffect(() => {
    void start();
  }, []);

  return { ...balance, loading, refresh };
}
