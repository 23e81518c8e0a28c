import { area } from '../kernel/area';
import { newId } from '../kernel/ids';
import { neededText, numberParam } from '../kernel/params';
import { member, Refusal, type RpcRoutes } from '../kernel/routes';
import { cashoutsOf } from './cashouts';

interface Proof {
  id: number;
  userId: number;
  /** The payout that it shows. */
  cashoutId: number;
  message: string;
  at: number;
}

declare module '../kernel/world' {
  interface State {
    proofs: Proof[];
  }
}

const routes: RpcRoutes = {
  '/api/proof-wall/post': member(({ world, caller }, params) => {
    const cents = Math.round((numberParam(params, 'amount') ?? 0) * 100);
    const message = neededText(params, 'message', 500);
    const { proofs } = world.state;
    const paid = cashoutsOf(world, caller.id).filter(
      ({ sent, parts }) => sent && parts.reduce((sum, { amount }) => sum + amount, 0) === cents,
    );
    if (paid.length === 0) throw new Refusal('We found no payout of this amount.');
    const fresh = paid.find(({ id }) => proofs.every(({ cashoutId }) => cashoutId !== id));
    if (!fresh) throw new Refusal('This payout is already on the Proof Wall.');
    const id = newId(world);
    proofs.push({ id, userId: caller.id, cashoutId: fresh.id, message, at: world.now() });
    return { success: true, id };
  }),
};

export default area({ seed: () => ({ proofs: [] }), routes });
