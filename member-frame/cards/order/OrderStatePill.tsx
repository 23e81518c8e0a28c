import type { Order } from '@/member-frame/data/orders';
import { StatusPill, type Tone } from '@/member-frame/kit/StatusPill';

const TONES: Partial<Record<Order['state'], Tone>> = {
  pending_payment: 'warn',
  paid: 'good',
  preparing: 'warn',
  ready: 'full',
  cancelled: 'bad',
  review: 'warn',
};

/** Shows the state of an order. The text comes from the server. */
export function OrderStatePill({ order }: { order: Pick<Order, 'state' | 'stateLabel'> }) {
  return <StatusPill tone={TONES[order.state]} label={order.stateLabel} />;
}
