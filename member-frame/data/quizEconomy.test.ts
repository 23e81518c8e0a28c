/*
 * These tests replace the server's reply to check what getQuizEconomy accepts, how scoringSteps
 * turns it into sentences, and how an entry fee maps to diamonds. The prices stay in a module
 * variable once loaded, so the jackpot cases each load a new copy of the module.
 */
import { api } from '@/api/backend';
import { diamondsForFee } from '@/utils/quizPay';
import { getQuizEconomy, scoringSteps } from './quizEconomy';

const read = jest.spyOn(api, 'read');
const jackpotStep = (prize: string) =>
  `A perfect 10/10 inside the time limit triggers the jackpot — ${prize} your entry.`;
const tiers = [{ jackpot_usd: 200 }, { jackpot_usd: 0 }, { jackpot_usd: 50 }];

test.each([
  [{ tiers, jackpot_multiple: 3 }, jackpotStep('3×')],
  [{ tiers, jackpot_multiple: 2.5 }, jackpotStep('2.5×')],
  [{ tiers, jackpot_multiple: '3' }, jackpotStep('$200.00 to $50.00 depending on')],
  [{ tiers: [], jackpot_multiple: 0 }, undefined],
])('the steps explain the jackpot if the server describes it: %j', async (economyReply, step) => {
  // The isolated import starts with nothing loaded, and brings its own api object. The spy must
  // therefore be on freshApi, as the shared one wouldn't reach this copy.
  await jest.isolateModulesAsync(async () => {
    const { api: freshApi } = await import('@/api/backend');
    const economy = await import('./quizEconomy');
    jest.spyOn(freshApi, 'read').mockResolvedValue({ success: true, ...economyReply });
    const steps = economy.scoringSteps(await economy.getQuizEconomy());
    expect(steps).toHaveLength(step ? 4 : 3);
    // Without a jackpot sentence, the third step is also the last one.
    expect(steps[2]).toBe(step ?? steps.at(-1));
  });
});

test('asks the server again until it has sent the prices', async () => {
  // The first reply fails and the second has no tiers, so neither is kept. The third is, and the
  // fourth call needs no request: 3 reads.
  read.mockRejectedValueOnce(new Error('offline')).mockResolvedValueOnce({ success: true });
  expect(await getQuizEconomy()).toBeUndefined();
  expect(await getQuizEconomy()).toBeUndefined();
  expect(scoringSteps(undefined)).toHaveLength(3);
  read.mockResolvedValue({ success: true, tiers, diamond_value_usd: null });
  expect(await getQuizEconomy()).toMatchObject({ diamondValueUsd: 0.01 });
  await getQuizEconomy();
  expect(read).toHaveBeenCalledTimes(3);
});

test('a higher entry fee pays more diamonds for each right answer', () => {
  expect([0, 0.5, 0.75, 1, 1.5, 2, 3].map(diamondsForFee)).toEqual([1, 1, 1, 2, 3, 4, 4]);
});
