/*
 * Renders the checkout page where a member chooses delivery or pickup, a time and the contact
 * details. usePickupForm owns the values, the priced order and the offered days, and this
 * component gives each child the value to show and the handler that changes it. A new mode, area
 * or place makes the hook price the order again, and the result comes back through the total bar,
 * the card and the issue list. Fixable issues, then a missing time, hold back the button before
 * the form can be submitted.
 */
import { useRef } from 'react';
import { StyleSheet, Text, type View } from 'react-native';
import { CheckoutSteps } from '@/member-frame/cards/order/CheckoutSteps';
import { IssueList } from '@/member-frame/cards/order/IssueList';
import { PickupCard } from '@/member-frame/cards/order/PickupCard';
import { TotalBar } from '@/member-frame/cards/order/TotalBar';
import type { Order } from '@/member-frame/data/orders';
import { Button, Heading, Screen } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import type { Pull } from '@/member-frame/kit/useAsync';
import { firstIssue } from '@/screens/orders/checkout';
import { space, type } from '@/theme/tokens';
import { DeliverTo } from './DeliverTo';
import { ModeChoice } from './ModeChoice';
import { noTimeMessage, Times } from './Times';
import { type PickupData, usePickupForm } from './usePickupForm';

interface PickupFormProps {
  /**
   * Only the starting point. The hook copies it into state on the first render, so a later value
   * of this prop doesn't replace the order or the days.
   */
  pickupData: PickupData;
  /**
   * The hook calls this for new times when saving fails with `slot_expired`. If it rejects or
   * gives undefined, the current times stay.
   */
  read: () => Promise<PickupData | undefined>;
  refresh: Pull;
  onDone: () => void;
  onBack: () => void;
}

export function PickupForm({ pickupData, read, refresh, onDone, onBack }: PickupFormProps) {
  // `order` is the quoted order once a price has arrived, and the saved order until then. `days`
  // can also change here, after an expired time.
  const { form, order, days, issues, quoting } = usePickupForm(pickupData, read, onDone);
  const mode = form.field('mode');
  const isDelivery = mode.value === 'delivery';
  const modeName = isDelivery ? 'Delivery' : 'Pickup';
  // May be absent. The delivery fields need both these options and the delivery mode. Otherwise
  // the shop's card takes their place.
  const { options } = order.fulfilment;
  const date = form.field('date');
  const slot = form.field('slot');
  // Each ref marks a part of the page that `missing` can point to: the issue list or the times.
  const [issuesView, timesView] = [useRef<View>(null), useRef<View>(null)];
  // An issue comes before a missing time, because `??` moves on only when firstIssue gives null or
  // undefined. For example, with no issue, no slot and two days of pickup times, the text is
  // "Choose a pickup time." Once a slot is chosen the result is false, which enables the button
  // when no price is loading.
  const missing =
    firstIssue(issues, issuesView) ??
    (slot.value === '' && { text: noTimeMessage(mode.value, days), field: timesView });
  // The page isn't told what is missing while the form is busy or a price is loading, but the
  // button stays disabled during pricing. An empty contact name isn't part of `missing`; the
  // form's check covers it.
  return (
    <Screen
      title={modeName}
      onBack={onBack}
      refresh={refresh}
      scrollRef={form.scrollRef}
      missing={!form.busy && !quoting.loading && missing}
      footer={
        <TotalBar order={order} problem={form.problem ?? quoting.error}>
          <Button
            title={form.busy ? 'Checking…' : 'Continue to payment'}
            busy={form.busy}
            disabled={quoting.loading || Boolean(missing)}
            onPress={form.submit}
          />
        </TotalBar>
      }
    >
      <CheckoutSteps step={1} firstLabel={modeName} />
      <ModeChoice value={mode.value} options={options} onChange={mode.onChange} />
      {isDelivery && options ? (
        <DeliverTo
          order={order}
          options={options}
          address={form.text('address')}
          area={form.field('area')}
          place={form.field('place')}
          isPriced={issues.length === 0 && !quoting.loading && !quoting.error}
        />
      ) : (
        <PickupCard order={shopDetailsOf(order)} />
      )}
      <IssueList ref={issuesView} issues={issues} />
      <Times
        ref={timesView}
        days={days}
        date={date.value}
        slot={slot.value}
        label={isDelivery ? 'Delivery time' : 'Time'}
        onChange={(day, time) => {
          // Both fields change in one press. A press on a day passes an empty time, so a time from
          // the previous day can't stay with the new date.
          date.onChange(day);
          slot.onChange(time);
        }}
      />
      <Heading style={styles.heading}>
        {isDelivery ? 'Who is receiving it' : 'Who is collecting'}
      </Heading>
      <Field
        {...form.text('contactName')}
        label="Name"
        required
        maxLength={80}
        autoComplete="name"
        aria-label={
          isDelivery ? 'Name of the person receiving the order' : 'Name of the person collecting'
        }
      />
      <Field
        {...form.text('contactPhone')}
        label={isDelivery ? 'Phone (for the rider)' : 'Phone'}
        inputMode="tel"
        autoComplete="tel"
        placeholder="0712 345 678"
        aria-label={isDelivery ? 'Phone for the rider' : 'Phone of the person collecting'}
      />
      <Field
        {...form.text('note')}
        label="Note to the shop"
        multiline
        maxLength={280}
        placeholder={
          isDelivery ? 'For example: call at the gate' : 'For example: please pack separately'
        }
      />
      <Text style={styles.hint}>Notes are requests to the shop, not guarantees.</Text>
    </Screen>
  );
}

/** Only the shop's details, because the form already shows the member's choices. */
const shopDetailsOf = ({ merchant, fulfilment }: Order) => ({
  merchant,
  fulfilment: { ...fulfilment, mode: 'pickup' as const, label: '', contactName: '', note: '' },
});

const styles = StyleSheet.create({
  heading: { ...type.h3, marginTop: space.lg },
  hint: { ...type.small, marginTop: space.sm },
});
