import { kenyanPhone } from '../../utils/phone';
import { area } from '../kernel/area';
import { idParam, neededText, numberParam } from '../kernel/params';
import { member, Refusal, type RpcRoutes } from '../kernel/routes';
import { payable } from './payments';
import { addCash, cashOf, inCents, inShillings } from './wallet';

const LEAST = 10;
const MOST = 250_000;

/** What M-Pesa takes on top, in shillings. */
const chargeFor = (amount: number) => (amount >= 200 ? 5 : 0);

const topUp = payable<{ shillings: number }>('topup', {
  paid: (world, { userId, about }) =>
    addCash(world, userId, 'deposit', inCents(about.shillings), 'M-Pesa top-up'),
});

const STATUS = { pending: 'pending', paid: 'done', failed: 'failed' } as const;

const routes: RpcRoutes = {
  '/wallet/topup': member(({ world, caller }, params) => {
    const amount = numberParam(params, 'amount') ?? 0;
    if (!Number.isInteger(amount) || amount < LEAST || amount > MOST) {
      throw new Refusal(`Choose a whole amount from KSh ${LEAST} to KSh ${MOST}.`);
    }
    const phone = neededText(params, 'phone', 40);
    if (!kenyanPhone(phone)) {
      throw new Refusal('Enter an M-Pesa number, such as 0712 345 678.');
    }
    const fee = chargeFor(amount);
    const prompt = topUp.ask(world, caller.id, {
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
    const { id } = topUp.askAgain(world, caller.id, idParam(params, 'payment_id'));
    return { success: true, payment_id: id };
  }),

  '/wallet/topup/status': member(({ world, caller }, params) => {
    const { state, message } = topUp.check(world, caller.id, idParam(params, 'payment_id'));
    return {
      success: true,
      status: STATUS[state],
      message,
      balance: inShillings(cashOf(world, caller.id)),
    };
  }),
};

export default area({ routes });
