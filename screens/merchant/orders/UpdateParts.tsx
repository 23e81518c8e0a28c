/*
 * Holds the blocks of the page on which a merchant updates an order: a summary, the current
 * status, the field for the customer's code and a preview of the notification. They keep no state;
 * the page passes in the order, the code and the finished text.
 */
import type { Ref } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import { Card, Section } from '@/member-frame/kit';
import { CodeField } from '@/member-frame/kit/forms/CodeField';
import { dayAndTime } from '@/member-frame/kit/portal';
import { Icon } from '@/platform/Icon';
import type { MerchantOrderRecord } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';
import { c, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { OrderStepper } from './OrderStepper';

export function Summary({ order }: { order: MerchantOrderRecord }) {
  const { customer, itemCount, mode, payment, total } = order;
  const way = mode === 'delivery' ? 'Delivery' : 'Pickup';
  return (
    <Card style={styles.summary}>
      <Initials name={customer} />
      <View style={styles.words}>
        <Text style={styles.bold}>{customer}</Text>
        <Text style={type.small}>{`${pluralize(itemCount, 'item')} · ${way}`}</Text>
        {payment.paid && <Text style={styles.paid}>✓ Paid</Text>}
      </View>
      <Text style={styles.total}>{shillings(total)}</Text>
    </Card>
  );
}

/**
 * The time is that of the last finished step, the same step up to which OrderStepper colours its
 * line. If no step is done or it has no time, the label stands alone, without the separating dot.
 */
export function CurrentStatus({ order: { timeline, label } }: { order: MerchantOrderRecord }) {
  const sinceText = dayAndTime(timeline.findLast(({ done }) => done)?.at);
  return (
    <Card>
      <OrderStepper timeline={timeline} />
      <Text style={type.small}>{sinceText ? `${label} · ${sinceText}` : label}</Text>
    </Card>
  );
}

interface HandoverCodeProps {
  ref: Ref<TextInput>;
  value: string;
  onChange: (code: string) => void;
}

/**
 * The length isn't checked here: the page enables its button at six characters. Autofill is turned
 * off because the code belongs to the customer and has to be asked for each time.
 */
export function HandoverCode({ ref, value, onChange }: HandoverCodeProps) {
  return (
    <Section title="Customer's code">
      <CodeField
        ref={ref}
        large
        unlabelled
        label="Customer's code"
        placeholder="6 digits"
        autoComplete="off"
        value={value}
        onChangeText={onChange}
      />
      <Text style={[type.small, styles.hint]}>
        Ask the customer to show the code in their Brivano order. It proves they have the order.
      </Text>
    </Section>
  );
}

/**
 * The text comes complete from the page, with the expected ready time already added when there is
 * one.
 */
interface CustomerNoticeProps {
  order: MerchantOrderRecord;
  text: string;
}

/** The notification that the customer will get. */
export function CustomerNotice({ order: { customer }, text }: CustomerNoticeProps) {
  // Only the part of the name before the first space is shown. A name without a space appears
  // whole.
  return (
    <Section cards title="Customer notification">
      <Card style={styles.notice}>
        <Icon name="notifications-outline" size={22} color={c.green} />
        <View style={styles.words}>
          <Text style={styles.bold}>{`${customer.split(' ')[0]} will be told`}</Text>
          <Text style={type.small}>{text}</Text>
        </View>
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  summary: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
    marginBottom: space.xl,
  },
  words: { flexGrow: 1, flexBasis: 120, gap: 2 },
  bold: { fontSize: 15, fontWeight: '700', color: c.text },
  paid: { fontSize: 13, fontWeight: '700', color: c.green },
  total: { fontSize: 20, fontWeight: '800', color: c.text },
  hint: { marginTop: 8 },
  notice: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});
