/*
 * Passes made-up server replies to `initCurrency`, then reads the amounts through the `useMoney`
 * hook. The tests share the module's one store, so figures loaded by one would stay for the next
 * without the reset in `afterEach`.
 */
import { act, renderHook } from '@testing-library/react-native';
import { formatCount, initCurrency, inShillings, kes, useMoney } from './currency';

const load = (reply: unknown) => act(() => initCurrency(async () => reply));
const money = () => renderHook(useMoney).result.current;

// Fills in the default figures as a new object, so `config === DEFAULTS` is false from then on.
// The shillings test at the end relies on this: before a successful load, `inShillings` returns
// `undefined`.
afterEach(() => load({ success: true }));

// Only amounts between 0 and 10 get decimals. -5 diamonds are worth -6.5, which `Math.round` takes
// up to -6.
test.each([
  [0, 'KSh 0'],
  [1, 'KSh 1.30'],
  [7, 'KSh 9.10'],
  [10, 'KSh 13'],
  [1000, 'KSh 1,300'],
  [-5, 'KSh -6'],
])('%d diamonds are worth %s', (diamonds, worth) => {
  expect(money().fmtDiamondWorth(diamonds)).toBe(worth);
});

test('keeps the defaults for what the server doesn’t send', async () => {
  await load({ success: true, exchange_rate: 140 });
  expect(money().fmtWalletLocal(1)).toBe('KSh 140');
  expect(money().config).toMatchObject({
    baseSymbol: '$',
    localCurrency: 'KES',
    diamondValueUSD: 0.01,
  });
});

// The last reply does succeed, but 0 and "many" are each replaced by their default, so 5 dollars
// are still 5 × 130 = 650.
test('a refusal, an error or invalid figures change nothing', async () => {
  await load({ success: false, exchange_rate: 1 });
  await load(null);
  await initCurrency(() => Promise.reject(new Error('offline')));
  await load({ success: true, exchange_rate: 0, diamond_value_usd: 'many' });
  expect(money().fmtWalletLocal(5)).toBe('KSh 650');
  expect(money().fmtDiamondWorth(100)).toBe('KSh 130');
});

// Both fields must differ from the defaults, because "KES" in either one gives "KSh".
test('another currency shows its own symbol', async () => {
  await load({ success: true, local_currency: 'UGX', local_symbol: 'USh' });
  expect(money().localMoney(5)).toBe('USh 5');
});

test('formats amounts', () => {
  expect([1500, 1_234_567.5, 0, undefined, Number.NaN, -250].map((amount) => kes(amount))).toEqual([
    'KSh 1,500',
    'KSh 1,234,567.5',
    'KSh 0',
    'KSh 0',
    'KSh 0',
    'KSh -250',
  ]);
  expect([formatCount(12_500), formatCount(2.5)]).toEqual(['12,500', '2.5']);
  expect(money().fmtWalletUSD(1.5)).toBe('$1.50');
  expect(money().fmtWalletUSD(-1.5)).toBe('$-1.50');
  expect(money().fmtWalletUSD(Number.NaN)).toBe('$0.00');
  expect(money().fmtSpendable(100, 150)).toBe('100 earned ≈ KSh 130 of discounts');
  expect(money().fmtSpendable(100, 100)).toBe('≈ KSh 130 of discounts');
  expect(money().fmtSpendable(2.5, 3)).toBe('2.5 earned ≈ KSh 3.25 of discounts');
});

// One cent is 1.3 shillings, so it becomes 2.
test('rounds shillings up to whole ones, without adding one because of a rounding error', () => {
  expect([0.5, 1.1, 0.01, 200].map(inShillings)).toEqual([65, 143, 2, 26_000]);
});
