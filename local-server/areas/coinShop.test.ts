/** @jest-environment node */

import { signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { record, records } from '@/utils/json';
import { addDiamonds, balanceOf, takeDiamonds } from './diamonds';

const { server, pass, member } = newServer('member');

/** Sets the member's balances to exactly these. */
function setBalances(earned: number, promo: number) {
  // Empties both balances before filling them, so a test doesn't depend on the seeds or on what
  // earlier tests spent.
  const wallet = balanceOf(server.world, 11);
  takeDiamonds(server.world, 11, wallet.earned, 'Test');
  takeDiamonds(server.world, 11, wallet.promo, 'Test', 'promo');
  addDiamonds(server.world, 11, earned, 'Test');
  addDiamonds(server.world, 11, promo, 'Test', { bucket: 'promo' });
}
const balances = () => {
  const { earned, promo } = balanceOf(server.world, 11);
  return [earned, promo];
};
const redeem = (reward_id: number) => member('/coin-shop/redeem', { reward_id });

test('bonus diamonds pay only for cosmetics, and a refused purchase costs nothing', async () => {
  setBalances(15, 30);
  // Item 101 uses up all 15 earned diamonds. Item 102 is then refused although 30 bonus diamonds
  // are left, because power-ups can't be paid for with those.
  expect(await redeem(101)).toMatchObject({ success: true });
  expect(await redeem(102)).toMatchObject({ success: false });
  // Earned and bonus diamonds together are too few as well.
  expect(await redeem(301)).toMatchObject({ success: false });
  expect(balances()).toEqual([0, 30]);
  setBalances(50, 30);
  // The price is 50. The 30 bonus diamonds go first and earned ones cover the other 20, which
  // leaves 30 earned.
  expect(await redeem(301)).toMatchObject({ success: true });
  expect(balances()).toEqual([30, 0]);
});

test('a cosmetic can be bought once, and a power-up any number of times', async () => {
  setBalances(500, 0);
  // Sent together to check that two overlapping requests can't both buy it. The replies are sorted
  // because either one may win.
  const replies = await Promise.all([redeem(301), redeem(301)]);
  expect(replies.map(({ success }) => success).sort()).toEqual([false, true]);
  await redeem(102);
  await member('/powerup/buy', { powerup_id: 2, quantity: 2 });
  // A negative quantity must be refused, or the price would be negative too.
  expect(await member('/powerup/buy', { powerup_id: 2, quantity: -1 })).toMatchObject({
    success: false,
  });
  // One border at 50 and three skips at 10 each, one of them through the shop, leave 420.
  expect(balances()).toEqual([500 - 50 - 3 * 10, 0]);
  expect(server.world.state.powerups[11]).toMatchObject({ skip: 6 });
  const { items } = await member('/api/coin-shop/my-items');
  // Item 303 comes from the seed and 301 from this test. The power-up bought as 102 is missing
  // because it isn't kept as a cosmetic.
  expect(items).toMatchObject([{ id: 303 }, { id: 301 }]);
  await redeem(302);
  // The profile shows the border that was bought last.
  const { cosmetics } = await member('/api/profile/me');
  expect(cosmetics).toEqual({ flair_icon: '🚐', border: '#C2185B' });
  const friend = await signInAs(server, 'friend');
  // Other members have to see the same look as the owner.
  expect(await friend('/api/profile/11')).toMatchObject({ cosmetics });
});

test('a boost is paid for once, counts views of the profile, and ends without a refund', async () => {
  const friend = await signInAs(server, 'friend');
  const boosts = async () => (await member('/boost/my-boosts')).boosts;
  setBalances(50, 30);
  expect(await member('/boost/check-profile')).toMatchObject({ affordable: true, payable: 80 });
  const buy = () => member('/boost/profile-ajax');
  const replies = await Promise.all([buy(), buy()]);
  expect(replies.map(({ success }) => success).sort()).toEqual([false, true]);
  // Of the 80 diamonds 60 are gone: all 30 bonus ones and 30 earned.
  expect(balances()).toEqual([20, 0]);
  // The boost puts the member first in Explore. One visitor counts as one view a day.
  for (const _ of 'twice') {
    const { data } = await friend('/api/v1/community/people', { limit: 12 });
    expect(records(record(data).people)[0]).toMatchObject({ id: 11 });
    await friend('/api/v1/community/member/11');
  }
  expect(await boosts()).toMatchObject([{ is_active: true, impressions: 1, clicks: 1 }]);
  const boost_id = server.world.state.boosts[0]?.id;
  // The boost is still running here, so the refusal is about the friend not being its owner.
  expect(await friend('/boost/cancel-ajax', { boost_id })).toMatchObject({ success: false });
  // After 25 hours the boost has run out. Cancelling it is then refused, and the balance stays at
  // 20.
  await pass(25 * 3_600_000);
  expect(await boosts()).toMatchObject([{ is_active: false }]);
  expect(await member('/boost/cancel-ajax', { boost_id })).toMatchObject({ success: false });
  expect(balances()).toEqual([20, 0]);
});
