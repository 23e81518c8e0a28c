/*
 * Lets a member add money to their wallet through an M-Pesa prompt. The first call checks the
 * amount and phone and sends a prompt, or returns a recent one whose reply seems lost. The app
 * then asks for the status with the payment ID, which also marks the prompt as followed. Once it
 * is paid, onPaid adds the amount without the fee to the wallet.
 */
import { area } from '@/local-server/kernel/area';
import { LOST_MS } from '@/local-server/kernel/days';
import { idParam, numberParam, requiredText } from '@/local-server/kernel/params';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { kenyanPhone } from '@/utils/phone';
import { addPayments } from './payments';
import { addCash, cashOf, inShillings, paidCents } from './wallet';

/**
 * Both limits are in shillings, are allowed themselves, and apply before the fee is added.
 */
const MIN_TOPUP = 10;
const MAX_TOPUP = 250_000;

/** Returns the fee that M-Pesa adds, in shillings. */
const feeFor = (amount: number) => (amount >= 200 ? 5 : 0);

/**
 * Kept with each prompt. The shillings are what the wallet receives, not what the phone is
 * charged.
 */
interface TopUp {
  shillings: number;
  /** The app got the reply with the payment ID, and has asked for the status. */
  followed?: boolean;
}

/**
 * Credits the chosen amount and not the charged one: a top-up of 500 charges 505 and adds 500.
 */
const topUp = addPayments<TopUp>('topup', {
  onPaid: (world, { userId, about }) =>
    addCash(world, userId, 'deposit', paidCents(about.shillings), 'M-Pesa top-up'),
});

/**
 * Returns an earlier prompt for the same phone and amount, if the app seems to have lost the reply
 * to it.
 */
const lostPrompt = (world: World, userId: number, phone: string, shillings: number) =>
  topUp
    .of(world, userId)
    .find(
      (prompt) =>
        !prompt.about.followed &&
        prompt.state !== 'failed' &&
        prompt.phone === phone &&
        prompt.about.shillings === shillings &&
        world.now() - prompt.sentAt < LOST_MS,
    );

const STATUS = { pending: 'pending', paid: 'done', failed: 'failed' } as const;

const rpcRoutes: RpcRoutes = {
  '/wallet/topup': member(({ world, caller }, params) => {
    // A missing amount becomes 0, which the minimum then refuses.
    const amount = numberParam(params, 'amount') ?? 0;
    if (!Number.isInteger(amount) || amount < MIN_TOPUP || amount > MAX_TOPUP) {
      throw new Refusal(`Choose a whole amount from KSh ${MIN_TOPUP} to KSh ${MAX_TOPUP}.`);
    }
    const phone = kenyanPhone(requiredText(params, 'phone', 40));
    if (!phone) throw new Refusal('Enter an M-Pesa number, such as 0712 345 678.');
    const fee = feeFor(amount);
    // Reusing a lost prompt keeps a repeated call from asking the member to pay twice. In plain
    // mode a new prompt is sent each time.
    const prompt =
      (!isPlain() && lostPrompt(world, caller.id, phone, amount)) ||
      topUp.sendPrompt(world, caller.id, {
        phone,
        amount: amount + fee,
        what: 'your Brivano balance',
        about: { shillings: amount },
      });
    return {
      success: true,
      payment_id: prompt.id,
      amount,
      fee,
      total: amount + fee,
      phone: prompt.phone,
    };
  }),

  '/api/payment/retry': member(({ world, caller }, params) => {
    const { id } = topUp.resendPrompt(world, caller.id, idParam(params, 'payment_id'));
    return { success: true, ...extraFields({ payment_id: id }) };
  }),

  '/wallet/topup/status': member(({ world, caller }, params) => {
    const prompt = topUp.check(world, caller.id, idParam(params, 'payment_id'));
    // From now on, an equal top-up counts as a new payment and not as a retry after a lost reply.
    prompt.about.followed = true;
    const { state, message } = prompt;
    // The balance is read after the check, so it includes a credit made during it.
    return {
      success: true,
      status: STATUS[state],
      ...extraFields({ message }),
      balance: inShillings(cashOf(world, caller.id)),
    };
  }),
};

export default area({ rpcRoutes });
