import { filled, number, record, text } from './json';
import { Store, useStore } from './store';

interface CurrencyConfig {
  baseSymbol: string;
  localCurrency: string;
  localSymbol: string;
  exchangeRate: number;
  showLocal: boolean;
  diamondValueUSD: number;
}

/** Limits of the paid microtasks, in dollars and in pieces a day. */
export const ECONOMY = { MICROTASK_DAILY_CAP_USD: 1, MICROTASK_DAILY_ACTIVITIES: 10 } as const;

const DEFAULTS: CurrencyConfig = {
  baseSymbol: '$',
  localCurrency: 'KES',
  localSymbol: 'KES',
  exchangeRate: 130,
  showLocal: true,
  diamondValueUSD: 0.01,
};

const money = new Store(moneyIn(DEFAULTS));

/** Loads the figures, and tells whether they came. Until then the built-in ones stay. */
export async function initCurrency(
  call: (path: string, params: object) => Promise<unknown>,
): Promise<boolean> {
  const reply = record(await call('/api/currency/config', {}).catch(() => undefined));
  // Prices at the built-in rate are better than no app.
  if (reply.success !== true) return false;
  const config = {
    baseSymbol: text(filled(reply.base_symbol, DEFAULTS.baseSymbol)),
    localCurrency: text(filled(reply.local_currency, DEFAULTS.localCurrency)),
    localSymbol: text(filled(reply.local_symbol, DEFAULTS.localSymbol)),
    exchangeRate: positive(reply.exchange_rate, DEFAULTS.exchangeRate),
    showLocal: reply.show_local !== false,
    diamondValueUSD: positive(reply.diamond_value_usd, DEFAULTS.diamondValueUSD),
  };
  money.set(moneyIn(config));
  return true;
}

/** As `useMoney` gives it, for what is sent. */
export const inShillings = (dollars: number): number | undefined =>
  money.get().inShillings(dollars);

/**
 * The texts of money that depend on the server's figures. These may come while a screen stands, and
 * only what was taken from here is written anew then:
 *
 *     const { fmtWalletLocal } = useMoney();
 */
export const useMoney = (): Money => useStore(money);

export type Money = ReturnType<typeof moneyIn>;

function moneyIn(config: Readonly<CurrencyConfig>) {
  const { baseSymbol, localCurrency, exchangeRate, diamondValueUSD } = config;
  const isKenyan = localCurrency === 'KES' || config.localSymbol === 'KES';
  const localSymbol = isKenyan ? 'KSh' : config.localSymbol;

  const localMoney = (amount: number | string): string =>
    `${localSymbol} ${typeof amount === 'number' ? sound(amount).toLocaleString() : amount}`;

  const diamondsToUSD = (diamonds: number): number => diamonds * diamondValueUSD;

  const fmtDiamondWorth = (diamonds: number): string => {
    const worth = diamondsToUSD(diamonds) * exchangeRate;
    return localMoney(worth > 0 && worth < 10 ? twoDecimals(worth) : grouped(worth));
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
    fmtWalletLocal: (dollars: number): string => localMoney(grouped(dollars * exchangeRate)),
    /**
     * Whole ones, rounded up: what M-Pesa is asked for. None before the server's rate has come, for
     * at the built-in one another sum would arrive than was asked for.
     */
    inShillings: (dollars: number): number | undefined =>
      config === DEFAULTS ? undefined : Math.ceil(Number((dollars * exchangeRate).toFixed(4))),

    /** What the earned diamonds buy, naming them when the member also holds others. */
    fmtSpendable(earned: number, total: number): string {
      const worth = `≈ ${fmtDiamondWorth(earned)} of discounts`;
      if (!(total > earned)) return worth;
      return `${Number.isInteger(earned) ? grouped(earned) : earned.toFixed(1)} earned ${worth}`;
    },

    /** Dollars. */
    fromLocal: (amount: number): number => amount / exchangeRate,
  };
}

function positive(value: unknown, otherwise: number): number {
  const read = number(value);
  return read > 0 ? read : otherwise;
}

/** An amount that the server could not give reads as nothing, never as "NaN". */
function sound(amount: number): number {
  return Number.isFinite(amount) ? amount : 0;
}

/** Exactly two decimals, halves away from zero. */
function twoDecimals(amount: number): string {
  return sound(amount).toFixed(2);
}

/** To the nearest whole number, halves upward, with the separators of the phone's language. */
export function grouped(amount: number): string {
  const whole = Math.round(sound(amount));
  // Asking the language costs a slow phone a moment, and below a thousand it changes nothing.
  return Math.abs(whole) < 1_000 ? String(whole) : whole.toLocaleString();
}

/** How many there are, a part of one included: "12,500", "2.5" */
export function counted(amount: number): string {
  return Number.isInteger(amount) ? grouped(amount) : sound(amount).toLocaleString();
}

/** The same, with a dash for what could not be read. */
export const shownCount = (count: number | undefined): string =>
  count === undefined ? '—' : counted(count);

/** Whole shillings: "KSh 1,250" */
export function ksh(amount: number): string {
  return `KSh ${grouped(amount)}`;
}

/** Shillings to the cent: "KSh 1,250.00" */
export function kshCents(amount: number): string {
  const cents = { minimumFractionDigits: 2, maximumFractionDigits: 2 };
  return `KSh ${sound(amount).toLocaleString(undefined, cents)}`;
}

/** Shillings as they were given, to three decimals: "KSh 1,234.5" */
export function kes(amount = 0): string {
  return `KSh ${sound(amount).toLocaleString('en-KE')}`;
}
