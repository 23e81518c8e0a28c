/*
 * Shows one order in full and lets the shop accept or decline it. The actions listed in the order
 * decide which buttons the footer has, and both answers go through one action runner. Declining
 * opens a form at the end of the page in place of the footer, while the refusal being written is
 * held by the screen. Steps after accepting are taken on the update screen, which the footer leads
 * to.
 */
import { useRef, useState } from 'react';
import { type ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row, Screen, Section } from '@/member-frame/kit';
import { dayAndTime, PortalNotice } from '@/member-frame/kit/portal';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import type { MerchantOrderRecord } from '@/screens/merchant/calls';
import { WorkspaceAsync } from '@/screens/merchant/gate';
import { c, space, type } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';
import { number } from '@/utils/json';
import { hasEnded } from '@/utils/orderStates';
import type { ScreenProps } from '@/utils/routes';
import { Customer } from './Customer';
import { Decline, type Refusal } from './Decline';
import { Lines } from './Lines';
import { Note } from './Note';
import { OrderStatePill } from './OrderStatePill';
import { OrderStepper } from './OrderStepper';
import { Payment } from './Payment';
import { useShopOrder } from './useShopOrder';

export { default as OrderUpdate } from './OrderUpdate';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** One order, which the shop can accept or decline. */
export default function MerchantOrder({ params, onNavigate, onBack }: Props) {
  const orderId = number(params.orderId);
  // The title and footer are outside WorkspaceAsync, so they read order, which may be undefined,
  // while the content gets the loaded order as an argument.
  const { load, order, updateOrder, once } = useShopOrder(orderId);
  const [isDeclining, setDeclining] = useState(false);
  const scrollRef = useRef<ScrollView>(null);
  // Held here because Keep order unmounts the form: the reason and note are still there when it is
  // opened again.
  const [refusal, setRefusal] = useState<Refusal>({ note: '' });
  // Accepting and declining share this action, so Can't fulfil is disabled while an accept is on
  // its way, and one busy flag serves both buttons.
  const answering = useAction(updateOrder, {
    alert: 'Not updated',
    once,
    // Closes the form after either answer. After a cancellation the shop would be left near the
    // end of a page whose news is further up, so it scrolls to the top, where the new state is.
    onDone(latest) {
      setDeclining(false);
      if (latest.state === 'cancelled') scrollRef.current?.scrollTo({ y: 0 });
    },
  });
  // Gives false for each action until the order is there.
  const canDo = (action: string) => order?.actions.includes(action) ?? false;
  const canDecline = canDo('cant_fulfil');
  // The wish to decline is not enough. If a reload takes cant_fulfil out of the actions, the form
  // closes by itself, and the footer can come back with whatever actions are left.
  const isDeclineOpen = isDeclining && canDecline;
  // The footer is left out while there is no order, while the form is open and when no action
  // remains. With accept and cant_fulfil it has both buttons; with cant_fulfil alone, only Can't
  // fulfil; with handover alone, a Handover button that opens the update screen. Accept comes
  // before later steps, so Update status doesn't appear beside it.
  return (
    <Screen
      title={order ? `Order ${order.number}` : 'Order'}
      step={order?.state}
      onBack={onBack}
      refresh={pullToRefresh(load)}
      scrollRef={scrollRef}
      footer={
        order &&
        !isDeclineOpen &&
        order.actions.length > 0 && (
          <Row style={styles.footer}>
            {canDecline && (
              <Button
                title="Can't fulfil"
                variant="danger"
                disabled={answering.busy}
                onPress={() => setDeclining(true)}
                style={styles.button}
              />
            )}
            {canDo('accept') ? (
              <Button
                title={answering.busy ? 'Accepting…' : 'Accept order'}
                busy={answering.busy}
                onPress={() => answering.run('accept')}
                style={styles.button}
              />
            ) : (
              order.actions.some((action) => action !== 'cant_fulfil') && (
                <Button
                  title={canDo('handover') ? 'Handover' : 'Update status'}
                  onPress={() => onNavigate('merchant-order-update', { orderId })}
                  style={styles.button}
                />
              )
            )}
          </Row>
        )
      }
    >
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(current) => (
          <>
            <Details order={current} onNavigate={onNavigate} />
            {isDeclineOpen && (
              <Decline
                reasons={current.cantFulfilReasons}
                value={refusal}
                onChange={setRefusal}
                busy={answering.busy}
                onKeep={() => setDeclining(false)}
                onDecline={() => answering.run('cant_fulfil', refusal)}
              />
            )}
            {canDo('accept') && !isDeclineOpen && (
              <Text style={[type.small, styles.centred]}>
                Accepting confirms you can fulfil this order.
              </Text>
            )}
          </>
        )}
      </WorkspaceAsync>
    </Screen>
  );
}

interface DetailsProps extends Pick<Props, 'onNavigate'> {
  order: MerchantOrderRecord;
}

/**
 * Draws the order itself, from its state down to how it reaches the customer. The notices depend
 * on state and actions together: a paid order asks for an answer only while it can be declined,
 * and its text changes once accept is no longer among the actions. Since the tests are separate, a
 * delayed order can show its notice and the support button besides another notice.
 */
function Details({ order, onNavigate }: DetailsProps) {
  const { state, label, at, timeline, cancel, fulfilment, note } = order;
  // Every mode other than 'delivery' is treated as pickup, in the heading, the fallback summary
  // and the text about the code.
  const isDelivery = fulfilment.mode === 'delivery';
  // A cancelled order has no stepper. The card with the reason depends on cancel instead, and says
  // just 'Cancelled.' if no reason is left after withoutGaps. Its refund line is skipped for
  // 'none', says the refund is done for 'refunded', and for any other value says it is being
  // arranged. Further down, a distance of 0 or none shows the address alone, whereas 3 adds '3
  // km', and the text about the code goes once the order has ended.
  return (
    <>
      <View style={styles.state}>
        <OrderStatePill state={state} label={label} />
        <Text style={type.small}>{`Received ${dayAndTime(at)}`}</Text>
      </View>
      <Note text={note} />
      {state === 'paid' && order.actions.includes('cant_fulfil') && (
        <PortalNotice
          icon="time-outline"
          text={
            order.actions.includes('accept')
              ? 'Accept or decline so the customer knows.'
              : 'You can no longer accept this order. Choose “Can’t fulfil”, so that the customer gets the money back.'
          }
        />
      )}
      {state === 'review' && (
        <PortalNotice
          icon="time-outline"
          text="Brivano is checking this payment. Don’t prepare the order yet."
        />
      )}
      {order.delayed && (
        <>
          <PortalNotice
            icon="time-outline"
            text="This order was never handed over. If nobody was there to take it, choose “Can’t fulfil”."
          />
          <Button
            title="Contact Brivano support"
            icon="help-circle-outline"
            variant="secondary"
            onPress={() => onNavigate('support')}
          />
        </>
      )}
      {state !== 'cancelled' && (
        <View style={styles.steps}>
          <OrderStepper timeline={timeline} />
        </View>
      )}
      {cancel && (
        <Card tone="bad">
          <Text style={type.h3}>Cancelled</Text>
          <Text style={type.body}>{withoutGaps(cancel.reason) || 'Cancelled.'}</Text>
          {order.refundState !== 'none' && (
            <Text style={type.small}>
              {order.refundState === 'refunded'
                ? "The customer's refund is done."
                : "The customer's refund is being arranged by Brivano."}
            </Text>
          )}
        </Card>
      )}
      <Section cards title="Customer">
        <Customer customer={order.customerDetail} onNavigate={onNavigate} />
      </Section>
      <Section cards title={`Items (${order.itemCount})`}>
        <Lines lines={order.lines} />
      </Section>
      <Section cards title="Payment summary">
        <Payment order={order} />
      </Section>
      <Section cards title={isDelivery ? 'Delivery' : 'Pickup'}>
        <Card>
          <Text style={type.body}>
            {fulfilment.summary || (isDelivery ? 'Delivery' : 'Customer will collect')}
          </Text>
          {isDelivery && fulfilment.address !== '' && (
            <Text style={type.small}>
              {fulfilment.distanceKm
                ? `${fulfilment.address} · ${fulfilment.distanceKm} km`
                : fulfilment.address}
            </Text>
          )}
          {!hasEnded(state) && (
            <Text style={styles.code}>
              {isDelivery
                ? "Ask for the customer's code when you deliver."
                : 'Pickup code required at handover.'}
            </Text>
          )}
        </Card>
      </Section>
    </>
  );
}

/**
 * In code, overflow is hidden because iOS doesn't otherwise clip the background of a Text to its
 * rounded corners.
 */
const styles = StyleSheet.create({
  footer: { gap: 10 },
  button: { flex: 1 },
  centred: { textAlign: 'center' },
  state: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    marginBottom: space.md,
  },
  steps: { marginBottom: space.md },
  code: {
    marginTop: space.md,
    padding: 10,
    overflow: 'hidden',
    borderRadius: 10,
    fontSize: 13,
    color: c.blue,
    backgroundColor: c.blueSoft,
  },
});
