/*
 * Lists console actions in the order received, each with its label, the record's name, who did it
 * and when. An action's code is used twice: `LABELS` turns it into words, and `openRecord` may
 * need it to choose the screen. Entries without a record id stay in the list but cannot be
 * pressed.
 */
import { StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import { dayAndTime } from '@/member-frame/kit/portal';
import type { ActivityEntry } from '@/screens/staff/calls';
import { PanelRow } from '@/screens/staff/kit/PanelRow';
import { c, type } from '@/theme/tokens';
import { lookUp } from '@/utils/lookUp';
import type { Navigate } from '@/utils/routes';

/**
 * The `undefined` in the value type makes the compiler ask for a fallback wherever a code is
 * looked up.
 */
const LABELS: Readonly<Record<string, string | undefined>> = {
  merchant_created: 'Merchant created',
  merchant_edited: 'Merchant edited',
  merchant_submitted: 'Merchant submitted for review',
  merchant_approved: 'Merchant approved',
  merchant_changes_requested: 'Changes requested',
  merchant_pause: 'Merchant paused',
  merchant_reactivate: 'Merchant reactivated',
  listing_created: 'Listing created',
  listing_edited: 'Listing edited',
  listing_pause: 'Listing paused',
  listing_resume: 'Listing resumed',
  listing_publish: 'Listing published',
  listing_archive: 'Listing archived',
  listing_restore: 'Listing restored',
  listing_duplicated: 'Listing duplicated',
  order_preparing: 'Order being prepared',
  order_ready: 'Order marked ready',
  order_collected: 'Order collected',
  order_resolve: 'Order checked',
  order_cancel: 'Order cancelled',
  order_refunded: 'Refund recorded',
};

interface RecentActivityProps {
  entries: readonly ActivityEntry[];
  onNavigate: Navigate;
}

/** What staff did in the console. */
export function RecentActivity({ entries, onNavigate }: RecentActivityProps) {
  return (
    <Card style={styles.panel}>
      {entries.length === 0 && (
        <Text style={styles.none}>Nothing yet. Actions taken in the console appear here.</Text>
      )}
      {entries.map((entry) => {
        const { id, action, resName, by, at } = entry;
        // A code without a label is shown as it came, so a new server action still appears:
        // 'tidied' on the record Duka reads "tidied · Duka".
        const label = lookUp(LABELS, action) ?? action;
        const byline = `${by} · ${dayAndTime(at)}`;
        // Without a handler, `PanelRow` also leaves out the chevron, so the row does not look as
        // if it leads somewhere.
        return (
          <PanelRow
            key={id}
            label={`${label} · ${resName}, ${byline}`}
            onPress={entry.resId ? () => openRecord(entry, onNavigate) : undefined}
          >
            <Text style={styles.action}>
              {`${label} · `}
              <Text style={styles.name}>{resName}</Text>
            </Text>
            <Text style={type.small}>{byline}</Text>
          </PanelRow>
        );
      })}
    </Card>
  );
}

/**
 * Call this only for an entry with a `resId`. The model is checked first, so a merchant or user
 * record wins whatever the action is called. Orders are known by the prefix of their action:
 * 'order_ready' with id 8 opens order 8. What remains is taken for a listing, so another kind of
 * record needs its own branch before the last line.
 */
function openRecord({ action, resModel, resId }: ActivityEntry, go: Navigate): void {
  if (resModel === 'community.merchant') go('admin-merchant', { merchantId: resId });
  else if (resModel === 'res.users') go('admin-users', { userId: resId });
  else if (action.startsWith('order_')) go('admin-order', { orderId: resId });
  else go('admin-listing', { itemId: resId });
}

const styles = StyleSheet.create({
  panel: { paddingVertical: 4 },
  none: { ...type.small, paddingVertical: 12 },
  action: { fontSize: 14, lineHeight: 19, color: c.text },
  name: { fontWeight: '700' },
});
