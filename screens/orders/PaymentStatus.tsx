/*
 * Follows a payment after the prompt was sent and shows the view that fits its outcome. One status
 * request serves the first load, the polling and the pull to refresh, with `useOrder` holding the
 * latest answer. Polling runs only while the order is in `pending_payment`. A confirmed order
 * moves on to the next page, and the other outcomes are drawn here with callbacks that lead
 * elsewhere.
 */
import { CheckoutSteps } from '@/member-frame/cards/order/CheckoutSteps';
import { orderApi } from '@/member-frame/data/orders';
import { Async, LoadingState, Screen } from '@/member-frame/kit';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { usePolling } from '@/member-frame/kit/usePolling';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { firstStepName, hasArrived, isConfirmed, useNextPage } from './checkout';
import { FailedPayment, UnderReview } from './payment/PaymentResult';
import { Waiting } from './payment/Waiting';
import { useOrder } from './useOrder';

type PaymentStatusProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

/**
 * Counts up to 9 give a pause of 3,000, counts 10 to 21 give 5,000, and from 22 on it stays at
 * 10,000. A quick payment is noticed soon, while a slow one causes fewer requests.
 */
const pauseAfter = (count: number) => (count < 10 ? 3_000 : count < 22 ? 5_000 : 10_000);

/** Waits until the server knows whether the M-Pesa payment was made. */
export default function PaymentStatus(props: PaymentStatusProps) {
  const { params, onNavigate, onForward, onBack } = props;
  const orderId = number(params.orderId);
  const readStatus = () => orderApi.status(orderId);
  const liveOrder = useOrder(readStatus);
  const { order, load } = liveOrder;
  const checkNow = usePolling(() => liveOrder.read(readStatus), {
    isOn: order?.state === 'pending_payment',
    // After a new prompt, the short pauses start again.
    subject: order?.payment.sentAt,
    pause: pauseAfter,
  });
  useNextPage(order && isConfirmed(order) && 'community-order-confirmed', orderId, onForward);

  return (
    <Screen title="M-Pesa payment" onBack={onBack} refresh={pullToRefresh(load)}>
      <CheckoutSteps step={3} firstLabel={firstStepName(order)} />
      <Async load={load}>
        {(current) => {
          // The order of these checks matters. Confirmed comes first and only fills the moment
          // until `useNextPage` has opened the next page.
          if (isConfirmed(current)) return <LoadingState />;
          // The money has arrived but the order isn't confirmed. This has to precede the check for
          // failure: otherwise a cancelled order whose payment did arrive would be shown as a
          // failed payment.
          if (hasArrived(current)) {
            return <UnderReview onOrder={() => onForward('community-order', { orderId })} />;
          }
          // Back in `draft` also counts as failed here, and the retry returns to the payment page
          // for the same order.
          if (current.state === 'draft' || current.state === 'cancelled') {
            return (
              <FailedPayment
                order={current}
                onRetry={() => onForward('community-checkout-pay', { orderId })}
                onShop={() => onNavigate('community-merchant', { merchantId: current.merchant.id })}
              />
            );
          }
          return (
            <Waiting
              order={current}
              liveOrder={liveOrder}
              checkNow={checkNow}
              onStopped={() => onForward('community-checkout-review', { orderId })}
              onCart={() => onForward('community-cart', { merchantId: current.merchant.id })}
            />
          );
        }}
      </Async>
    </Screen>
  );
}
