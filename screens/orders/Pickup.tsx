/*
 * Loads the order together with its pickup days, then shows either the form or a notice that the
 * order is already placed. The form appears only for a draft, once loading has ended without an
 * error. In all other cases a plain screen takes its place and shows the loading, the error or the
 * notice. A finished form leads on to the review page.
 */
import { CheckoutSteps } from '@/member-frame/cards/order/CheckoutSteps';
import { orderApi } from '@/member-frame/data/orders';
import { Async, Screen } from '@/member-frame/kit';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { AlreadyPlaced } from './AlreadyPlaced';
import { PickupForm } from './pickup/PickupForm';
import type { PickupData } from './pickup/usePickupForm';

type PickupProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Asks how, when and by whom the goods will be received. */
export default function Pickup({ params, onNavigate, onBack }: PickupProps) {
  const orderId = number(params.orderId);
  // Both requests run at the same time, and if either fails, the whole read fails. A missing order
  // gives undefined even when the days did arrive.
  const readPickupData = async (): Promise<PickupData | undefined> => {
    const [order, days] = await Promise.all([orderApi.review(orderId), orderApi.slots(orderId)]);
    return order && { order, days };
  };
  // The key makes each load start a new form.
  // biome-ignore lint/correctness/useExhaustiveDependencies: another order has another page
  const load = useAsync(async () => ({ pickupData: await readPickupData(), at: Date.now() }), [], {
    neverAgain: true,
  });
  const { loading, error, data } = load;
  // During a reload this is false, so the form gives way to the loading screen. The new `at` then
  // becomes the form's key, and entries from before the reload aren't kept.
  if (!loading && !error && data?.pickupData?.order.state === 'draft') {
    return (
      <PickupForm
        key={data.at}
        pickupData={data.pickupData}
        read={readPickupData}
        refresh={pullToRefresh(load)}
        onDone={() => onNavigate('community-checkout-review', { orderId })}
        onBack={onBack}
      />
    );
  }
  return (
    <Screen title="Pickup" onBack={onBack} refresh={pullToRefresh(load)}>
      <CheckoutSteps step={1} />
      <Async load={{ ...load, data: data?.pickupData }}>
        {() => <AlreadyPlaced orderId={orderId} onNavigate={onNavigate} />}
      </Async>
    </Screen>
  );
}
