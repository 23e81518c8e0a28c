/*
 * Shows the shop's opening hours for the seven days and saves what the owner changes. StorePage
 * loads the shop and hands it to HoursForm, which keeps the whole week in one form; every DayRow
 * gets its own day's value and change handler from there. On saving, saveRebased loads the shop
 * again, the edits are merged into that copy, and toHoursParam turns the week into what is sent. A
 * finished save shows an alert and leads to the merchant-more page.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import { LiveRegionText } from '@/platform/LiveRegion';
import { Toggle } from '@/platform/Toggle';
import type { StoreProfile } from '@/screens/merchant/calls';
import type { DayHours, Hours } from '@/screens/merchant/week';
import { bvAlert } from '@/services/alert';
import { c, type } from '@/theme/tokens';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { WEEKDAYS, type Weekday } from '@/utils/week';
import { copyMonday, hasInvalidTimes, hoursOf, toHoursParam } from './hours';
import { StorePage } from './StorePage';
import { saveRebased } from './saveRebased';
import { TimeBox } from './TimeBox';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * The Record type demands a name for every weekday. The order on the page comes from WEEKDAYS, not
 * from here.
 */
const DAY_NAMES: Record<Weekday, string> = {
  mon: 'Monday',
  tue: 'Tuesday',
  wed: 'Wednesday',
  thu: 'Thursday',
  fri: 'Friday',
  sat: 'Saturday',
  sun: 'Sunday',
};

/** When the shop is open. Customers see new hours as soon as they are saved. */
export default function MerchantStoreHours(props: Props) {
  return (
    <StorePage
      title="Store hours"
      sub="When customers can order and collect. Use 24-hour time, e.g. 08:00 to 21:00."
      {...props}
    >
      {(store) => <HoursForm store={store} {...props} />}
    </StorePage>
  );
}

/**
 * Always gives a full week: a day without stored hours becomes 08:00 to 20:00, with Sunday closed.
 * The first values and the rebase both use it, so they compare weeks of the same shape.
 */
const entriesOf = ({ hours }: StoreProfile): Hours => hoursOf(hours);

/**
 * Saving is disabled while any open day has invalid times. That includes hours past midnight:
 * 18:00 to 02:00 fails, because opening must come before closing on the same day.
 */
function HoursForm({ store, onNavigate: go, onBack }: Props & { store: StoreProfile }) {
  const rebase = useRebasedValues(store, entriesOf);
  const form = useForm({
    name: 'your store hours',
    initial: entriesOf(store),
    // The hours on screen can be older than the shop's. If Monday was edited here and another
    // phone has since set Sunday to 12:00–17:00, the rebase keeps both; sending `hours` directly
    // would undo the Sunday.
    send: (hours) => saveRebased((latest) => ({ hours: toHoursParam(rebase(latest, hours)) })),
    alert: 'Not saved',
    failure: 'Try again.',
    once: {
      name: 'store hours',
      describe: () => ['the change to your store hours', 'saved'],
      isHarmless: true,
    },
    onDone(reply) {
      // The alert isn't awaited, so the page changes at once and the alert's button navigates on
      // from there.
      alertSaved(reply.store.dueWhileClosed, go);
      go('merchant-more');
    },
  });
  useLeave(form.isChanged, onBack, { form: form.name });
  return (
    <>
      {store.openLabel !== '' && <Text style={styles.now}>{`Now: ${store.openLabel}`}</Text>}
      <Card style={styles.week}>
        {WEEKDAYS.map((day) => (
          <DayRow key={day} name={DAY_NAMES[day]} {...form.field(day)} />
        ))}
      </Card>
      <TextLink
        title="Copy Monday to Tuesday–Friday"
        onPress={() => form.change(copyMonday(form.values))}
      />
      <Button
        title={form.busy ? 'Saving…' : 'Save hours'}
        busy={form.busy}
        disabled={WEEKDAYS.some((day) => hasInvalidTimes(form.values[day]))}
        onPress={form.submit}
        style={styles.save}
      />
    </>
  );
}

/**
 * Also offers to open the orders that are due while the shop is closed. The shop has to open for
 * them, or agree on another time.
 */
function alertSaved([orderId, ...otherIds]: readonly number[], go: Navigate): void {
  const text = 'Customers see your new hours now.';
  // With an empty list, `orderId` is undefined and there is nothing to offer.
  if (!orderId) {
    bvAlert('Hours saved', text);
    return;
  }
  const isSingle = otherIds.length === 0;
  // The first id was split off, so it is added back: [7, 9] leaves one other id and gives “2
  // orders are”.
  const subject = isSingle ? '1 order is' : `${otherIds.length + 1} orders are`;
  bvAlert('Hours saved', `${text} ${subject} due while you’re closed.`, [
    { text: 'Later', style: 'cancel' },
    {
      text: isSingle ? 'See the order' : 'See the orders',
      // The page of a single order needs its id. Several orders open the list instead, without
      // ids.
      onPress: () => (isSingle ? go('merchant-order', { orderId }) : go('merchant-orders')),
    },
  ]);
}

interface DayRowProps {
  name: string;
  value: DayHours;
  onChange: (hours: DayHours) => void;
}

/**
 * Holds no state: every change hands up a new DayHours, with `hours` spread so that the other
 * fields stay. Closing a day therefore only hides its times, and opening it again brings them
 * back. A closed day never counts as invalid, so half-typed times in it don't block saving.
 */
function DayRow({ name, value: hours, onChange }: DayRowProps) {
  const { open, close, closed } = hours;
  return (
    <View style={styles.day}>
      <Row style={styles.head}>
        <Text style={styles.name}>{name}</Text>
        <Text aria-hidden style={type.small}>
          {closed ? 'Closed' : 'Open'}
        </Text>
        <Toggle
          accessibilityLabel={`${name} open`}
          value={!closed}
          onChange={(isOn) => onChange({ ...hours, closed: !isOn })}
        />
      </Row>
      {!closed && (
        <Row style={styles.times}>
          <TimeBox
            label={`${name} opens`}
            value={open}
            onChange={(time) => onChange({ ...hours, open: time })}
          />
          <Text style={type.body}>to</Text>
          <TimeBox
            label={`${name} closes`}
            value={close}
            onChange={(time) => onChange({ ...hours, close: time })}
          />
        </Row>
      )}
      {hasInvalidTimes(hours) && (
        <LiveRegionText urgent style={styles.wrong}>
          Opening time must be before closing time, as HH:MM.
        </LiveRegionText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  now: { marginBottom: 12, fontSize: 15, fontWeight: '700', color: c.green },
  week: { paddingVertical: 0 },
  day: {
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  head: { gap: 10, minHeight: 44 },
  name: { ...type.body, flex: 1, fontWeight: '700' },
  times: { gap: 10, marginTop: 2 },
  wrong: { marginTop: 6, fontSize: 13, color: c.red },
  save: { marginTop: 8 },
});
