/** Amounts without a symbol, as the cash wallet writes them. */

const CENTS = { minimumFractionDigits: 2, maximumFractionDigits: 2 };

/** In the phone's language: "1,234.50" */
export const fmtUSD = (amount?: number | null): string => (amount ?? 0).toLocaleString([], CENTS);

export const fmtCoins = fmtUSD;

/** The same on every phone: "1,234.50" */
export function fmt2(amount?: unknown): string {
  const [whole = '', cents] = Number(amount ?? 0)
    .toFixed(2)
    .split('.');
  return cents ? `${whole.replace(/\B(?=(\d{3})+$)/g, ',')}.${cents}` : whole;
}
