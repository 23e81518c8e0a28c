import { Button, EmptyState } from '@/member-frame/kit';
import type { Navigate } from '@/utils/routes';

/** Replaces the checkout if the member comes back to it after paying. */
export function AlreadyPlaced({ orderId, onNavigate }: { orderId: number; onNavigate: Navigate }) {
  return (
    <EmptyState
      icon="bag-check-outline"
      title="This order is already placed."
      action={
        <Button title="View order" onPress={() => onNavigate('community-order', { orderId })} />
      }
    />
  );
}
