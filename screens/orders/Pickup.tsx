import { CheckoutSteps } from '../../member-frame/cards/order/CheckoutSteps';
import { orderApi } from '../../member-frame/data/orders';
import { Async, Screen } from '../../member-frame/kit';
import { pullToRefresh, useAsync } from '../../member-frame/kit/useAsync';
import { number } from '../../utils/json';
import type { ScreenProps } from '../../utils/routes';
import { Placed } from './Placed';
import { PickupForm } from './pickup/PickupForm';
import type { Offered } from './pickup/usePickupForm';

type PickupProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Asks how, when and by whom the goods will be received. */
export default function Pickup({ params, onNavigate, onBack }: PickupProps) {
  const orderId = number(params.orderId);
  const read = async (): Promise<Offered | undefined> => {
    const [order, days] = await Promise.all([orderApi.review(orderId), orderApi.slots(orderId)]);
    return order && { order, days };
  };
  // The key makes each load start a new form.
  // biome-ignore lint/correctness/useExhaustiveDependencies: another order has another page
  const load = useAsync(async () => ({ offered: await read(), at: Date.now() }), [], {
    neverAgain: true,
  });
  const { loading, error, data } = load;
  if (!loading && !error && data?.offered?.order.state === 'draft') {
    return (
      <PickupForm
        key={data.at}
        offered={data.offered}
        read={read}
        refresh={pullToRefresh(load)}
        onDone={() => onNavigate('community-checkout-review', { orderId })}
        onBack={onBack}
      />
    );
  }
  return (
    <Screen title="Pickup" onBack={onBack} refresh={pullToRefresh(load)}>
      <CheckoutSteps step={1} />
      <Async load={{ ...load, data: data?.offered }}>
        {() => <Placed orderId={orderId} onNavigate={onNavigate} />}
      </Async>
    </Screen>
  );
}
