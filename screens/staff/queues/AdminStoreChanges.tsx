/*
 * Lists the changes that shop owners ask for, with the old and new value of each field, and lets
 * staff approve or reject each request. The list loads once as a form, and each decision goes
 * through `ifUnchanged` with the request as it was shown and a way to fetch it anew.
 * `DecisionForm` then refreshes the load, or reads the queue again to settle what happened if the
 * reply was lost.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { openOutside } from '@/member-frame/kit/openOutside';
import { AdminHead, dayAndTime } from '@/member-frame/kit/portal';
import { useAsync } from '@/member-frame/kit/useAsync';
import { MAPS } from '@/platform/settings';
import { Touch } from '@/platform/Touch';
import { adminApi, type StoreChangeRequest } from '@/screens/staff/calls';
import { ifUnchanged } from '@/screens/staff/kit/ifUnchanged';
import { c, space, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { DecisionForm } from './DecisionForm';
import { QueuePage } from './QueuePage';

/**
 * Only "Reject" carries this alert, so a rejection needs a note while an approval can go without
 * one.
 */
const REASON = ['Add a reason', 'The shop owner sees it.'] as const;

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

export default function AdminStoreChanges({ onNavigate, onBack }: Props) {
  // Doesn't load again when staff come back from the map: the owner may have moved the pin since.
  const load = useAsync(adminApi.storeChanges, [], { isForm: true });
  // `request` in `decide` is the row that staff were looking at, and the fresh copy is found by
  // id, or is undefined if the request has left the queue. The form passes '' when nobody wrote a
  // note, and `note || undefined` turns that into no note at all. The type written on `action`
  // limits both choices to 'approve' and 'reject'.
  return (
    <QueuePage
      load={load}
      rows={load.data}
      onBack={onBack}
      head={
        <AdminHead
          title="Store changes"
          sub="Name, category and location changes from shop owners."
        />
      }
      empty="Nothing waiting"
    >
      {(request) => (
        <Card style={styles.card}>
          <ChangeRequest
            request={request}
            onShop={() => onNavigate('admin-merchant', { merchantId: request.merchantId })}
          />
          <DecisionForm
            id={request.id}
            subject={`the change to ${request.merchant}’s store`}
            load={load}
            decide={(id, action: 'approve' | 'reject', note) =>
              ifUnchanged(
                request,
                async () => (await adminApi.storeChanges()).find((one) => one.id === id),
                () => adminApi.reviewStoreChange(id, action, note || undefined),
              )
            }
            loadQueue={adminApi.storeChanges}
            alert="Not done"
            hint="Note to the owner (needed to reject)"
            choices={[
              { title: 'Reject', variant: 'danger', action: 'reject', noteAlert: REASON },
              { title: 'Approve', variant: 'primary', action: 'approve' },
            ]}
            busyTitle="Working…"
          />
        </Card>
      )}
    </QueuePage>
  );
}

/**
 * Shows one request: a heading that opens the shop, a block for each changed field, and a map link
 * if the request has a new position. `field` is the React key, so it has to be unique within a
 * request.
 */
function ChangeRequest({ request, onShop }: { request: StoreChangeRequest; onShop: () => void }) {
  const { merchant, requestedBy, at, changes, latitude, longitude } = request;
  // Each block is read out as one item, because strike-through isn't spoken: a category that goes
  // from empty to "Bakery" is heard as "Category: Bakery in place of nothing", while the screen
  // shows a dash for the empty side. The coordinates are compared with undefined because 0 is a
  // real latitude, on the equator. Encoding turns the comma between them into %2C, so "0,36.8" is
  // sent as "0%2C36.8".
  return (
    <>
      <Touch role="button" hitSlop={8} onPress={onShop}>
        <Text style={type.h3}>{merchant}</Text>
        <Text style={type.small}>{`By ${requestedBy} · ${dayAndTime(at)}`}</Text>
      </Touch>
      {changes.map(({ field, label, from, to }) => (
        <View
          key={field}
          accessible
          aria-label={`${label}: ${to || 'nothing'} in place of ${from || 'nothing'}`}
          style={styles.change}
        >
          <Text style={styles.label}>{label}</Text>
          <Text style={styles.before}>{from || '—'}</Text>
          <Text style={styles.after}>{to || '—'}</Text>
        </View>
      ))}
      {latitude !== undefined && longitude !== undefined && (
        <View style={styles.link}>
          <TextLink
            title="Open the new pin in Maps"
            onPress={() =>
              void openOutside(`${MAPS}?q=${encodeURIComponent(`${latitude},${longitude}`)}`)
            }
          />
        </View>
      )}
    </>
  );
}

/**
 * The bar at the left holds the three lines of a change together. The negative margins of `link`
 * take back part of the card's gap, and `alignSelf` keeps the link as narrow as its text.
 */
const styles = StyleSheet.create({
  card: { gap: space.sm },
  change: { gap: 2, paddingLeft: space.md, borderLeftWidth: 3, borderLeftColor: c.green },
  link: { alignSelf: 'flex-start', marginLeft: -space.sm, marginVertical: -space.sm },
  label: { fontSize: 13, fontWeight: '700', color: c.muted },
  before: { ...type.body, color: c.muted, textDecorationLine: 'line-through' },
  after: { ...type.body, fontWeight: '700' },
});
