import { api } from '../../api/backend';
import { sendKey, underKey } from '../../api/request';
import { initCurrency } from '../../utils/currency';
import { askForDollars } from './topups';

test('a prompt over dollars has the key of its press, though the rate had to be read before', async () => {
  const rate = async () => ({ success: true, exchange_rate: 130 });
  jest.spyOn(api, 'loadCurrency').mockImplementation(() => initCurrency(rate));
  const sent: unknown[] = [];
  jest.spyOn(api, 'topUp').mockImplementation(async (shillings) => {
    sent.push([shillings, sendKey()]);
    return { success: true, payment_id: 7 };
  });
  expect(await underKey('k', () => askForDollars(2, '0712345678', true))).toBe(7);
  expect(sent).toEqual([[260, 'k']]);
});
