/** Amounts without a currency symbol, as the cash wallet shows them. */

const CENTS = { minimumFractionDigits: 2, maximumFractionDigits: 2 };

/** "1,234.50", in the format of the phone's language. */
export const fmtUSD = (amount?: number | null): string => (amount ?? 0).toLocaleString([], CENTS);

export const fmtCoins = fmtUSD;

/** "1,234.50", in the same format on every phone. */
export function amountWithCents(amount?: unknown): string {
  const [whole = '', cents] = Number(amount ?? 0)
    .toFixed(2)
    .split('.');
  return cents ? `${whole.replace(/\B(?=(\d{3})+$)/g, ',')}.${cents}` : whole;
}
