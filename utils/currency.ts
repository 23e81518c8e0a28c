import { firstFilled, number, record, text } from './json';
import { Store, useStore } from './store';

interface CurrencyConfig {
  baseSymbol: string;
  localCurrency: string;
  localSymbol: string;
  exchangeRate: number;
  showLocal: boolean;
  diamondValueUSD: number;
}

/** The daily limits for paid microtasks: the pay in dollars, and the number of tasks. */
export const ECONOMY = { MICROTASK_DAILY_CAP_USD: 1, MICROTASK_DAILY_ACTIVITIES: 10 } as const;

const DEFAULTS: CurrencyConfig = {
  baseSymbol: '$',
  localCurrency: 'KES',
  localSymbol: 'KES',
  exchangeRate: 130,
  showLocal: true,
  diamondValueUSD: 0.01,
};

const money = new Store(createMoney(DEFAULTS));

/**
 * Loads the exchange rate and other figures. Returns whether that worked. Until then, the defaults
 * are used.
 */
export async function initCurrency(
  call: (path: string, params: object) => Promise<unknown>,
): Promise<boolean> {
  const reply = record(await call('/api/currency/config', {}).catch(() => undefined));
  // Prices at the default rate are better than no app.
  if (reply.success !== true) return false;
  const config = {
    baseSymbol: text(firstFilled(reply.base_symbol, DEFAULTS.baseSymbol)),
    localCurrency: text(firstFilled(reply.local_currency, DEFAULTS.localCurrency)),
    localSymbol: text(firstFilled(reply.local_symbol, DEFAULTS.localSymbol)),
    exchangeRate: positiveOr(reply.exchange_rate, DEFAULTS.exchangeRate),
    showLocal: reply.show_local !== false,
    diamondValueUSD: positiveOr(reply.diamond_value_usd, DEFAULTS.diamondValueUSD),
  };
  money.set(createMoney(config));
  return true;
}

/** The same as `inShillings` of `useMoney`, for code outside components. */
export const inShillings = (dollars: number): number | undefined =>
  money.get().inShillings(dollars);

/**
 * Returns functions that format money with the server's figures. When these are loaded, only
 * components that use this hook are rendered again:
 *
 *     const { fmtWalletLocal } = useMoney();
 */
export const useMoney = (): Money => useStore(money);

export type Money = ReturnType<typeof createMoney>;

function createMoney(config: Readonly<CurrencyConfig>) {
  const { baseSymbol, localCurrency, exchangeRate, diamondValueUSD } = config;
  const isKenyan = localCurrency === 'KES' || config.localSymbol === 'KES';
  const localSymbol = isKenyan ? 'KSh' : config.localSymbol;

  const localMoney = (amount: number | string): string =>
    `${localSymbol} ${typeof amount === 'number' ? validAmount(amount).toLocaleString() : amount}`;

  const diamondsToUSD = (diamonds: number): number => diamonds * diamondValueUSD;

  const fmtDiamondWorth = (diamonds: number): string => {
    const worth = diamondsToUSD(diamonds) * exchangeRate;
    return localMoney(worth > 0 && worth < 10 ? twoDecimals(worth) : formatWhole(worth));
  };

  const fmtWalletUSD = (dollars: number): string => `${baseSymbol}${twoDecimals(dollars)}`;

  return {
    config,
    localSymbol,
    localMoney,
    diamondsToUSD,
    fmtDiamondWorth,
    fmtWalletUSD,
    fmtShort: fmtWalletUSD,
    fmtWalletLocal: (dollars: number): string => localMoney(formatWhole(dollars * exchangeRate)),
    /**
     * Converts dollars to whole shillings for M-Pesa, rounded up. Returns `undefined` until the
     * server's rate is loaded: with the default rate, the member would get another amount than they
     * asked for.
     */
    inShillings: (dollars: number): number | undefined =>
      config === DEFAULTS ? undefined : Math.ceil(Number((dollars * exchangeRate).toFixed(4))),

    /**
     * Returns what the earned diamonds are worth. Also says how many there are if the member has
     * other diamonds too.
     */
    fmtSpendable(earnedCount: number, totalCount: number): string {
      const worth = `≈ ${fmtDiamondWorth(earnedCount)} of discounts`;
      if (!(totalCount > earnedCount)) return worth;
      const countText = Number.isInteger(earnedCount)
        ? formatWhole(earnedCount)
        : earnedCount.toFixed(1);
      return `${countText} earned ${worth}`;
    },

    /** Converts an amount in the local currency to dollars. */
    fromLocal: (amount: number): number => amount / exchangeRate,
  };
}

function positiveOr(value: unknown, otherwise: number): number {
  const amount = number(value);
  return amount > 0 ? amount : otherwise;
}

/** Returns 0 for an invalid amount, so that members never see "NaN". */
function validAmount(amount: number): number {
  return Number.isFinite(amount) ? amount : 0;
}

/** Returns an amount with exactly two decimals. */
function twoDecimals(amount: number): string {
  return validAmount(amount).toFixed(2);
}

/** Rounds to a whole number, and adds the separators of the phone's language. */
export function formatWhole(amount: number): string {
  const whole = Math.round(validAmount(amount));
  // `toLocaleString` is slow on cheap phones, and numbers below 1,000 don't need it.
  return Math.abs(whole) < 1_000 ? String(whole) : whole.toLocaleString();
}

/** Returns a number with its decimals: "12,500" or "2.5". */
export function formatCount(amount: number): string {
  return Number.isInteger(amount) ? formatWhole(amount) : validAmount(amount).toLocaleString();
}

/** Returns a number with its decimals, or a dash if it is unknown. */
export const countOrDash = (count: number | undefined): string =>
  count === undefined ? '—' : formatCount(count);

/** Whole shillings: "KSh 1,250" */
export function ksh(amount: number): string {
  return `KSh ${formatWhole(amount)}`;
}

/** Shillings to the cent: "KSh 1,250.00" */
export function kshCents(amount: number): string {
  const cents = { minimumFractionDigits: 2, maximumFractionDigits: 2 };
  return `KSh ${validAmount(amount).toLocaleString(undefined, cents)}`;
}

let shillings: Intl.NumberFormat | undefined;

/** Shillings with up to three decimals: "KSh 1,234.5" */
export function kes(amount = 0): string {
  // With a language, `toLocaleString` would take 30 times as long on phones.
  shillings ??= new Intl.NumberFormat('en-KE');
  return `KSh ${shillings.format(validAmount(amount))}`;
}
