/*
 * Tests the way from choosing a membership to the receipt: first the functions that pick a tier
 * and work out the amount due, then the checkout, payment, waiting and enrolled pages. The pages
 * run against stubbed `api` methods and a fake clock, so `pass` both delivers replies and moves
 * the regular status checks on. Purchases whose outcome is open are kept in `unfinishedWork`,
 * which outlives a page; several tests close a page and open it again to check that such a
 * purchase is picked up.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { api } from '@/api/backend';
import { billOf, findChosenTier, findOfferedTier, toPlans } from '@/member-frame/data/memberships';
import V1CourseCheckout from '@/screens/courses/Checkout';
import V1CourseEnrolled from '@/screens/courses/Enrolled';
import V1CoursePay from '@/screens/courses/Pay';
import V1CoursePayStatus from '@/screens/courses/PayStatus';
import { onAlert } from '@/services/alert';
import { unfinishedWork } from '@/services/unfinishedWork';
import { Unconfirmed } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import { dueFor } from './sums';

/**
 * The code doubles as the name, which is why buttons read “Activate basic”. Without `price_usd`,
 * the tier has no price at all.
 */
const tier = (code: string, price_usd?: number, fields = {}) => ({
  code,
  name: code,
  price_usd,
  ...fields,
});
/**
 * The tiers are deliberately not in order of price, and two cost the same, so a choice by position
 * alone would fail the tests.
 */
const TIERS = [
  tier('free', 0, { is_free: true }),
  tier('pro', 10),
  tier('basic', 5),
  tier('plus', 5),
];

// A free member is offered the cheapest paid tier, and the first of two at the same price. A
// member with basic gets plus, as their own tier is left out. A tier without a price is picked
// over one at $10, and if nothing else is left, there is no offer.
test.each([
  [TIERS, 'free', 'basic'],
  [TIERS, 'basic', 'plus'],
  [[tier('pro', 10), tier('odd')], 'free', 'odd'],
  [[tier('pro', 10)], 'pro', undefined],
  [undefined, 'free', undefined],
])('out of %j, offers a member with %s the membership %s', (tiers, code, offeredCode) => {
  const plans = toPlans({ tiers, current: { code } });
  expect(findOfferedTier(plans)?.code).toBe(offeredCode);
  // Asking for the free tier by its code gives the offered tier instead, since there is nothing to
  // buy in a free one.
  expect(findChosenTier(plans, 'free')?.code).toBe(offeredCode);
});

// In the first case the rate is 650 / 5 = 130, and $5 less $1.20 leaves $3.80, or KSh 494. In the
// second, $9.67 at 129.95 is 1256.6165, rounded to 1256.62. In the third, the price in shillings
// is 0, so the usual rate of 130 is used, and the earnings of $7 leave nothing to pay.
test.each([
  [5, 650, 1.2, { dueUsd: 3.8, dueKes: 494, rate: 130 }],
  [10, 1299.5, 0.33, { dueKes: 1256.62, rate: 129.95 }],
  [5, 0, 7, { dueUsd: 0, dueKes: 0, rate: 130 }],
])(
  'calculates the amount due for $%d a month (KSh %d) with $%d earned',
  (price_usd, price_kes, cash_usd, due) => {
    const plans = toPlans({ tiers: [{ code: 'a', price_usd, price_kes }], earnings: { cash_usd } });
    const [firstTier] = plans.tiers;
    if (!firstTier) throw new Error('No tier');
    // Earnings cover at most the price: of $7 earned, only $5 goes towards a $5 tier.
    expect(billOf(plans, firstTier).coveredUsd).toBe(Math.min(cash_usd, price_usd));
    expect(dueFor(plans, firstTier)).toMatchObject(due);
  },
);

const go = jest.fn();
const purchase = jest.spyOn(api, 'membershipPurchase');
const status = jest.spyOn(api, 'membershipPurchaseStatus');
// The spies and the store of unfinished work are shared by all tests here. Without the reset, a
// purchase left open by one test would be found by a page in the next. Unless a test says
// otherwise, a payment stays pending and the member has no earnings.
beforeEach(() => {
  jest.useFakeTimers();
  unfinishedWork.store.set({});
  go.mockReset();
  purchase.mockReset();
  status.mockReset().mockResolvedValue({ state: 'pending', payment_state: 'pending' });
  jest.spyOn(api, 'membershipTiers').mockResolvedValue({ ok: true, tiers: TIERS });
});

/**
 * `pass(0)` delivers replies that are ready without moving the clock on, so it triggers no later
 * status check.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const expectText = (text: string | RegExp) => expect(screen.getByText(text)).toBeOnTheScreen();
const press = async (name: string | RegExp) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(0);
};
/**
 * All three ways of leaving a page call the same mock, so the tests check where the member ends up
 * and not which of the props was used.
 */
const open = async (
  Page: ComponentType<Omit<ScreenProps, 'onBalanceChange' | 'isRestored'>>,
  params: object,
) => {
  render(<Page params={{ ...params }} onNavigate={go} onForward={go} onBack={go} />);
  await pass(0);
};

test('only continues after the member has agreed to the terms', async () => {
  await open(V1CourseCheckout, { tierCode: 'pro' });
  // There is no course if the member only renews a membership.
  expect(screen.queryByText('This course')).toBeNull();
  const name = 'Continue with M-Pesa · $10.00';
  // The button can't be pressed until the box is ticked.
  expect(screen.getByRole('button', { name })).toBeDisabled();
  fireEvent.press(screen.getByRole('checkbox'));
  await press(name);
  expect(go).toHaveBeenCalledWith(
    'community-course-pay',
    expect.objectContaining({ tierCode: 'pro' }),
  );
});

// The warning is for earnings that a purchase takes below $40. $42 less $10 leaves $32, so it
// appears. $39 was below the limit already, and $50 less $10 leaves exactly $40, which is still
// enough.
test.each([
  [42, 1],
  [39, 0],
  [50, 0],
])(
  'with $%d earned, a $10 purchase shows %d warnings about money that will be locked',
  async (cash_usd, times) => {
    const reply = { ok: true, tiers: TIERS, earnings: { cash_usd } };
    jest.spyOn(api, 'membershipTiers').mockResolvedValue(reply);
    await open(V1CourseCheckout, { tierCode: 'pro' });
    const warning = 'The other $32.00 will be locked until Task Earnings reaches $40.00 again.';
    expect(screen.queryAllByText(warning)).toHaveLength(times);
  },
);

test('sends the prompt to the number as typed, and keeps the number after a refusal', async () => {
  await open(V1CoursePay, { courseId: 3, tierCode: 'basic' });
  const name = 'Pay KSh 650.00 with M-Pesa';
  const type = (text: string) => fireEvent.changeText(screen.getByLabelText('M-Pesa number'), text);
  // Eight digits are one too few, so the button stays disabled. The next number has nine.
  type('7123 4567');
  expect(screen.getByRole('button', { name })).toBeDisabled();
  type(' 712 345 678 ');
  // A refusal is a normal reply with an error and a message. The second press follows without
  // typing again, so it only works if the page kept the number.
  purchase.mockResolvedValueOnce({ error: 'busy', message: 'Try later.' });
  await press(name);
  expectText('Try later.');
  purchase.mockResolvedValueOnce({ membership_id: 9 });
  await press(name);
  // Spaces around the number are dropped, while those inside it are sent as typed.
  expect(purchase).toHaveBeenLastCalledWith('basic', '712 345 678');
  // The amount passed on is $5 at 130 shillings to the dollar, which is KSh 650.
  expect(go).toHaveBeenCalledWith(
    'community-course-pay-status',
    expect.objectContaining({ courseId: 3, membershipId: 9, dueKes: 650, covered: false }),
  );
});

test('needs no phone number if the earnings cover the whole price', async () => {
  // Earnings of $7 exceed the price of $5, so nothing is left for M-Pesa and the button activates
  // the membership directly.
  const earnings = { cash_usd: 7 };
  jest.spyOn(api, 'membershipTiers').mockResolvedValue({ ok: true, tiers: TIERS, earnings });
  await open(V1CoursePay, { courseId: 3, tierCode: 'basic' });
  expect(screen.queryByLabelText('M-Pesa number')).toBeNull();
  purchase.mockResolvedValueOnce({ membership_id: 9, covered_by_earnings: true });
  await press('Activate basic');
  expect(purchase).toHaveBeenCalledWith('basic', '');
  expect(go).toHaveBeenCalledWith(
    'community-course-pay-status',
    expect.objectContaining({ covered: true, priceUsd: 5 }),
  );
});

test('says that the earnings paid, even if the reply was lost', async () => {
  const reply = { ok: true, tiers: TIERS, earnings: { cash_usd: 7 } };
  const plans = jest.spyOn(api, 'membershipTiers').mockResolvedValue(reply);
  await open(V1CoursePay, { courseId: 3, tierCode: 'basic' });
  // The purchase takes effect before the connection fails: from then on, the list of plans names
  // basic as the current membership. The page can only learn of its success by reading the plans
  // again, for which it gets three seconds below.
  purchase.mockImplementationOnce(async () => {
    plans.mockResolvedValue({ ...reply, current: { code: 'basic' } });
    throw new Unconfirmed('Connection lost.');
  });
  await press('Activate basic');
  await pass(3_000);
  expect(go).toHaveBeenCalledWith(
    'community-course-pay-status',
    expect.objectContaining({ covered: true }),
  );
});

// The two cases differ in the arguments kept with the request: one has a phone number after the
// tier, the other has the tier alone.
test.each([
  ['the page of all plans', ['712 345 678']],
  ['the page that sends a prompt again', []],
])('doesn’t show a $0 receipt for a purchase that was started on %s', async (_, otherArgs) => {
  const plans = { ok: true, tiers: TIERS, current: { code: 'basic' } };
  jest.spyOn(api, 'membershipTiers').mockResolvedValue(plans);
  const args = [{ code: 'basic', name: 'Basic' }, ...otherArgs];
  // Stands for a request that another page sent and kept. The member had the free tier before and
  // has basic now, so the purchase has gone through by the time this page opens.
  const request = { asked: args, key: 'k', before: ['free'], at: Date.now() };
  await unfinishedWork.keep(unfinishedWork.requestName('membership'), request);
  // Answers each alert by pressing its last button, as the page waits for the member's choice.
  const stop = onAlert(({ buttons }) => buttons.at(-1)?.onPress?.());
  await open(V1CoursePay, { courseId: 3, tierCode: 'basic' });
  // Compares the full list of calls, so a visit to the receipt page in addition to this one would
  // fail the test.
  expect(go.mock.calls).toEqual([['membership']]);
  stop();
});

describe('waiting for the payment', () => {
  const PARAMS = {
    courseId: 3,
    membershipId: 9,
    phone: '0712 345 678',
    tierCode: 'pro',
    tierName: 'Pro',
  };

  test('opens the next page as soon as the membership is active', async () => {
    await open(V1CoursePayStatus, PARAMS);
    // The leading 0 of the number is replaced by the country code.
    expectText('+254 712 345 678');
    expectText('Resend prompt in 00:45');
    await press('Check status now');
    expectText('No confirmation yet.');
    status.mockResolvedValue({ state: 'active', receipt: 'SAB1' });
    await pass(3_000);
    // The clock passes a status check that finds the membership active. The member must be sent on
    // once, not again by a further check.
    expect(go).toHaveBeenCalledTimes(1);
    expect(go).toHaveBeenCalledWith(
      'community-course-enrolled',
      expect.objectContaining({ receipt: 'SAB1', tierName: 'Pro' }),
    );
  });

  test('follows the new purchase after the prompt was sent again', async () => {
    await open(V1CoursePayStatus, PARAMS);
    status.mockResolvedValue({ payment_state: 'failed', payment_message: 'No funds.' });
    await pass(3_000);
    expectText('Payment not completed');
    expectText('No funds.');
    // Together with the three seconds above, 46 have passed, just over the 45 that the member has
    // to wait before sending another prompt.
    await pass(43_000);
    purchase.mockResolvedValue({ membership_id: 'ws_CO_10' });
    await press('Resend prompt');
    expectText('Check your phone');
    // Going back opens the page with the id of the first purchase, which has failed.
    screen.unmount();
    // Forgets the checks made so far, so the calls compared below are those of the reopened page
    // alone. It must ask about the new purchase, although its params still name purchase 9.
    status.mockClear().mockResolvedValue({ state: 'active' });
    await open(V1CoursePayStatus, PARAMS);
    await pass(3_000);
    expect(status.mock.calls).toEqual([['ws_CO_10']]);
    expect(go).toHaveBeenCalledTimes(1);
  });

  test('accepts the payment if the member approves the earlier prompt', async () => {
    await open(V1CoursePayStatus, PARAMS);
    await pass(46_000);
    purchase.mockResolvedValue({ membership_id: 10 });
    await press('Resend prompt');
    // Only the first purchase becomes active, and the resent one stays pending. The page therefore
    // has to go on checking the old id after it has received a new one.
    status.mockImplementation(async (id) => ({ state: id === 9 ? 'active' : 'pending' }));
    await pass(3_000);
    expect(go).toHaveBeenCalledWith('community-course-enrolled', expect.anything());
  });

  test('lets a member who comes back check the status of an open payment', async () => {
    const PAY = { courseId: 3, tierCode: 'pro' };
    await open(V1CoursePay, PAY);
    fireEvent.changeText(screen.getByLabelText('M-Pesa number'), '712 345 678');
    purchase.mockResolvedValue({ membership_id: 9 });
    await press(/^Pay KSh/);
    screen.unmount();
    // The payment page is opened afresh with the same params. It offers to check the status
    // instead of starting over, because the purchase was kept when the first page closed.
    await open(V1CoursePay, PAY);
    status.mockResolvedValue({ state: 'active' });
    await press('Check status now');
    expect(go).toHaveBeenCalledWith('community-course-enrolled', expect.anything());
  });

  test('still opens the payment page if the reply to a resent prompt was lost', async () => {
    await open(V1CoursePayStatus, PARAMS);
    await pass(46_000);
    purchase.mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
    await press('Resend prompt');
    // Leaves time to look for the result of the resend. The plans show no new membership, so the
    // request stays open after the page is closed.
    await pass(3_000);
    screen.unmount();
    await open(V1CoursePay, { courseId: 3, tierCode: 'pro' });
    // The name is “Pro” as in the params of the waiting page, not “pro” as in the list of tiers,
    // so it comes from the request that was kept.
    expectText(/your request for Pro membership was sent\. .* your Task Earnings may have paid\.$/);
  });

  test('isn’t over because another membership was paid for', async () => {
    // The kept request is for basic, which is now active, while the page waits for a payment for
    // pro. The member is told about basic, but the page must not take it as its own payment and
    // move on.
    const asked = [{ code: 'basic', name: 'Basic' }];
    const request = { asked, key: 'k', before: ['free'], at: 0 };
    await unfinishedWork.keep(unfinishedWork.requestName('membership'), request);
    const current = { code: 'basic' };
    jest.spyOn(api, 'membershipTiers').mockResolvedValue({ ok: true, tiers: TIERS, current });
    const onMessage = jest.fn();
    const stop = onAlert(({ message, buttons }) => {
      onMessage(message);
      buttons.at(-1)?.onPress?.();
    });
    await open(V1CoursePayStatus, PARAMS);
    // Without words about a PIN, as a second prompt may be on the phone.
    const text = 'Your request for Basic membership was sent. Your membership is active.';
    expect(onMessage).toHaveBeenCalledWith(text);
    expect(go).not.toHaveBeenCalled();
    stop();
  });

  test('stops checking after 30 times, and says so', async () => {
    await open(V1CoursePayStatus, PARAMS);
    // Lets 40 intervals of three seconds pass, ten more than the page uses, so the count below
    // shows that it really stopped.
    for (let check = 0; check < 40; check += 1) await pass(3_000);
    expect(status).toHaveBeenCalledTimes(30);
    expectText(/^We have not seen a confirmation yet/);
  });

  test('is skipped if the earnings paid', async () => {
    // With `covered` set there is no prompt to wait for, so the page moves on without asking for a
    // status.
    await open(V1CoursePayStatus, { ...PARAMS, covered: true });
    expect(go).toHaveBeenCalledWith('community-course-enrolled', expect.anything());
    expect(status).not.toHaveBeenCalled();
  });
});

test('the receipt shows the amount that the earnings paid, and no M-Pesa payment', async () => {
  // Nothing was due, so the receipt lists the full price of $10 as paid from earnings. There is no
  // course id either, so the title speaks of the membership and there is no course to start.
  await open(V1CourseEnrolled, { covered: true, tierName: 'Pro', priceUsd: 10, dueUsd: 0 });
  expectText('Your membership is active!');
  expect(screen.queryByRole('button', { name: 'Start course' })).toBeNull();
  expectText('Your earnings covered this month in full.');
  expectText('Task earnings');
  expectText('$10.00');
  expect(screen.queryByText('Amount paid')).toBeNull();
});

// If the course can't be loaded, the page assumes that the enrolment worked. Only a loaded course
// that says `enrolled: false` makes it speak of the membership alone.
test.each([
  [new Error('Connection lost.'), "You're enrolled!"],
  [{ success: true, course: { id: 3, enrolled: false } }, 'Your membership is active!'],
])('after the payment, if the course is %j, the page says "%s"', async (reply, title) => {
  jest.spyOn(api, 'communityCourseGet').mockImplementation(async () => {
    if (reply instanceof Error) throw reply;
    return reply;
  });
  await open(V1CourseEnrolled, { courseId: 3, tierName: 'Pro' });
  expectText(title);
});
