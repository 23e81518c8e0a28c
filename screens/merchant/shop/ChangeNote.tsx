/*
 * Lists a store's pending changes in a notice, one line per field, with `field` as the React key,
 * so it must be unique within a change. An empty old value shows as a dash, an empty new one as
 * nothing.
 */
import { StyleSheet, Text } from 'react-native';
import { Notice } from '@/member-frame/kit/Notice';
import { dayAndTime } from '@/member-frame/kit/portal';
import type { StoreProfile } from '@/screens/merchant/calls';
import { type } from '@/theme/tokens';

/** The changes that Brivano has yet to review. */
export const ChangeNote = ({ change }: { change: NonNullable<StoreProfile['pendingChange']> }) => (
  <Notice tone="orange" icon="hourglass-outline" title="Waiting for review">
    {change.changes.map(({ field, label, from, to }) => (
      <Text key={field} style={styles.line}>
        {`${label}: ${from || '—'} → ${to}`}
      </Text>
    ))}
    <Text
      style={type.small}
    >{`Sent ${dayAndTime(change.at)}. Saving a new change replaces it.`}</Text>
  </Notice>
);

/**
 * `lineHeight` follows the spread so that 21 wins over one set in `type.body`.
 */
const styles = StyleSheet.create({ line: { ...type.body, lineHeight: 21 } });
