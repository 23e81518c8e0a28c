import type { Order } from '../../data/orders';
import { StatusPill, type Tone } from '../../kit/StatusPill';

const TONES: Readonly<Record<string, Tone | undefined>> = {
  pending_payment: 'warn',
  paid: 'good',
  preparing: 'warn',
  ready: 'full',
  cancelled: 'bad',
  review: 'warn',
};

/** The words are the server's own. */
export function OrderStatePill({ order }: { order: Pick<Order, 'state' | 'stateLabel'> }) {
  const tone = Object.hasOwn(TONES, order.state) ? TONES[order.state] : undefined;
  return <StatusPill tone={tone} label={order.stateLabel} />;
}
