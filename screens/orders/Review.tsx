/*
 * Loads the order named in the route params and shows it for a last check before the payment.
 * `useOrder` supplies it twice: as `order` for the first step's name, the issues and the footer,
 * and through `load` for the body inside `Async`. A draft gets the full summary and a button to
 * the payment page, while an order in another state gets `AlreadyPlaced` and no footer button. The
 * terms row changes the order through `change` from the same hook.
 */
import { useRef } from 'react';
import { StyleSheet, type View } from 'react-native';
import { CheckoutSteps } from '@/member-frame/cards/order/CheckoutSteps';
import { DiamondPanel } from '@/member-frame/cards/order/DiamondPanel';
import { IssueList } from '@/member-frame/cards/order/IssueList';
import { LineRow } from '@/member-frame/cards/order/LineRow';
import { PickupCard } from '@/member-frame/cards/order/PickupCard';
import { PriceSummary } from '@/member-frame/cards/order/PriceSummary';
import { TotalBar } from '@/member-frame/cards/order/TotalBar';
import { orderApi } from '@/member-frame/data/orders';
import { Async, Button, Card, Screen } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { AlreadyPlaced } from './AlreadyPlaced';
import { firstIssue, firstStepName, issuesBesidesTerms } from './checkout';
import { TermsRow } from './TermsRow';
import { useOrder } from './useOrder';

type ReviewProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Shows the whole order again before the payment. */
export default function Review({ params, onNavigate, onBack }: ReviewProps) {
  const orderId = number(params.orderId);
  const { order, load, change } = useOrder(() => orderApi.review(orderId));
  // Empty until the order has loaded. Terms that aren't accepted yet are left out, so they alone
  // don't disable the button here.
  const issues = issuesBesidesTerms(order);
  // `IssueList` attaches its view to this ref and `firstIssue` passes the same ref to `Screen`, so
  // the reason for the disabled button points at the list.
  const issuesView = useRef<View>(null);
  // Shared by the footer button and the payment method row. Both are cut off by the same
  // condition: with one issue left, the button is disabled and the row gets no handler.
  const openPayment = () => onNavigate('community-checkout-pay', { orderId });
  return (
    <Screen
      title="Checkout"
      onBack={onBack}
      refresh={pullToRefresh(load)}
      missing={firstIssue(issues, issuesView)}
      footer={
        order?.state === 'draft' && (
          <TotalBar order={order}>
            <Button title="Choose payment" disabled={issues.length > 0} onPress={openPayment} />
          </TotalBar>
        )
      }
    >
      <CheckoutSteps step={2} firstLabel={firstStepName(order)} />
      <Async load={load}>
        {(current) =>
          current.state === 'draft' ? (
            <>
              {current.lines.map((line) => (
                <LineRow key={line.id} line={line} />
              ))}
              <PickupCard
                order={current}
                onEdit={() => onNavigate('community-checkout-pickup', { orderId })}
              />
              <Method onPress={issues.length > 0 ? undefined : openPayment} />
              <DiamondPanel order={current} />
              <PriceSummary order={current} />
              <IssueList ref={issuesView} issues={issues} />
              <TermsRow order={current} change={change} />
            </>
          ) : (
            <AlreadyPlaced orderId={orderId} onNavigate={onNavigate} />
          )
        }
      </Async>
    </Screen>
  );
}

/**
 * Without `onPress` the row still shows the payment method, but has nothing to open.
 */
const Method = ({ onPress }: { onPress?: () => void }) => (
  <Card style={styles.method}>
    <ListRow
      last
      icon="phone-portrait-outline"
      title="Payment method"
      text="M-Pesa prompt to your phone"
      accessibilityLabel="Payment method: M-Pesa"
      onPress={onPress}
    />
  </Card>
);

const styles = StyleSheet.create({ method: { paddingVertical: 4 } });
