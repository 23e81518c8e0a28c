import { filled, number, record, text } from './json';

export interface CurrencyConfig {
  baseSymbol: string;
  localCurrency: string;
  localSymbol: string;
  exchangeRate: number;
  showLocal: boolean;
  diamondValueUSD: number;
}

/** Limits of the paid microtasks, in dollars and in pieces a day. */
export const ECONOMY = { MICROTASK_DAILY_CAP_USD: 1, MICROTASK_DAILY_ACTIVITIES: 10 } as const;

const config: CurrencyConfig = {
  baseSymbol: '$',
  localCurrency: 'KES',
  localSymbol: 'KES',
  exchangeRate: 130,
  showLocal: true,
  diamondValueUSD: 0.01,
};

const defaults: Readonly<CurrencyConfig> = { ...config };

/** Loads the figures once a start. Without an answer the built-in ones stay. */
export async function initCurrency(
  call: (path: string, params: object) => Promise<unknown>,
): Promise<void> {
  try {
    const reply = record(await call('/api/currency/config', {}));
    if (reply.success !== true) return;
    config.baseSymbol = text(filled(reply.base_symbol, defaults.baseSymbol));
    config.localCurrency = text(filled(reply.local_currency, defaults.localCurrency));
    config.localSymbol = text(filled(reply.local_symbol, defaults.localSymbol));
    config.exchangeRate = positive(reply.exchange_rate, defaults.exchangeRate);
    config.showLocal = reply.show_local !== false;
    config.diamondValueUSD = positive(reply.diamond_value_usd, defaults.diamondValueUSD);
  } catch {
    // Prices at the built-in rate are better than no app.
  }
}

function positive(value: unknown, otherwise: number): number {
  const read = number(value);
  return read > 0 ? read : otherwise;
}

export function getConfig(): Readonly<CurrencyConfig> {
  return config;
}

export function localSymbol(): string {
  return config.localCurrency === 'KES' || config.localSymbol === 'KES'
    ? 'KSh'
    : config.localSymbol;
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

/** Whole shillings: "KSh 1,250" */
export function ksh(amount: number): string {
  return `KSh ${grouped(amount)}`;
}

export function localMoney(amount: number | string): string {
  const shown = typeof amount === 'number' ? sound(amount).toLocaleString() : amount;
  return `${localSymbol()} ${shown}`;
}

export function diamondsToUSD(diamonds: number): number {
  return diamonds * config.diamondValueUSD;
}

export function fmtDiamondWorth(diamonds: number): string {
  const worth = diamondsToUSD(diamonds) * config.exchangeRate;
  return localMoney(worth > 0 && worth < 10 ? twoDecimals(worth) : grouped(worth));
}

export function fmtWalletUSD(dollars: number): string {
  return `${config.baseSymbol}${twoDecimals(dollars)}`;
}

export const fmtShort = fmtWalletUSD;

export function fmtWalletLocal(dollars: number): string {
  return localMoney(grouped(dollars * config.exchangeRate));
}

/** What the earned diamonds buy, naming them when the member also holds others. */
export function fmtSpendable(earned: number, total: number): string {
  const worth = `≈ ${fmtDiamondWorth(earned)} of discounts`;
  if (!(total > earned)) return worth;
  return `${Number.isInteger(earned) ? grouped(earned) : earned.toFixed(1)} earned ${worth}`;
}

export function fromLocal(amount: number): number {
  return amount / config.exchangeRate;
}
