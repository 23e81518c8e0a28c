/*
 * Shows whether the terms are accepted and lets the member switch that, with the full text in a
 * sheet. The tick has no local state: it follows `terms.accepted` of the order passed in, so it
 * moves only when `change` leads to a new order from the parent. Opening and closing the sheet is
 * local and sends nothing.
 */
import { type Ref, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { type Order, orderApi } from '@/member-frame/data/orders';
import { Button, Sheet } from '@/member-frame/kit';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import type { LiveOrder } from './useOrder';

const TITLE = 'Order and cancellation terms';

interface TermsRowProps {
  /** The checkbox. */
  ref?: Ref<View>;
  order: Order;
  /**
   * Must belong to the same `useOrder` as `order`, or the tick wouldn't follow the saved answer.
   */
  change: LiveOrder['change'];
}

/** The checkbox for the terms. The server stores the choice with the order. */
export function TermsRow({ ref, order: { id, terms }, change }: TermsRowProps) {
  const [isOpen, setOpen] = useState(false);
  const { accepted } = terms;
  // The first function sends the opposite of the value shown, and the second recognises an order
  // in which that has been saved. With `accepted` false, it sends true and looks for an order
  // whose value is no longer false. The checkbox is disabled while this is busy, so a second press
  // can't send the same answer again.
  const answering = useAction(
    () =>
      change(
        () => orderApi.answerTerms(id, !accepted),
        (order) => order.terms.accepted !== accepted,
      ),
    { alert: 'Not saved' },
  );
  return (
    <View style={styles.row}>
      <Pressable
        ref={ref}
        role="checkbox"
        aria-checked={accepted}
        aria-label="I accept the order and cancellation terms"
        aria-busy={answering.busy}
        disabled={answering.busy}
        onPress={answering.run}
        style={[styles.box, answering.busy && styles.busy]}
      >
        <Icon
          name={accepted ? 'checkbox' : 'square-outline'}
          size={24}
          color={accepted ? c.green : c.muted}
        />
      </Pressable>
      <Text style={[type.body, styles.words]}>
        I accept the{' '}
        <Text role="link" onPress={() => setOpen(true)} style={styles.link}>
          order and cancellation terms
        </Text>
        .
      </Text>
      <Sheet open={isOpen} onClose={() => setOpen(false)} title={TITLE}>
        <ScrollView style={styles.terms}>
          <Text style={[type.body, styles.text]}>{terms.text}</Text>
        </ScrollView>
        <Button title="Close" variant="secondary" onPress={() => setOpen(false)} />
      </Sheet>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', marginBottom: space.md },
  box: { width: 44, height: 44, marginLeft: -10, alignItems: 'center', justifyContent: 'center' },
  busy: { opacity: 0.45 },
  words: { flex: 1, lineHeight: 22 },
  link: { fontWeight: '700', textDecorationLine: 'underline', color: c.green },
  terms: { flexGrow: 0, maxHeight: 320, marginBottom: space.md },
  text: { lineHeight: 21 },
});
