/*
 * Shows the order's problems inside a live region, one row per issue. The region is rendered even
 * for an empty list and only loses its box style, so a message that arrives later changes an
 * existing region, which screen readers announce more reliably than one that appears together with
 * its text. `ref` points at that region, not at a row.
 */
import type { Ref } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { OrderIssue } from '@/member-frame/data/orders';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { c, radius, space } from '@/theme/tokens';

interface IssueListProps {
  issues: readonly OrderIssue[];
  ref?: Ref<View>;
}

/** Lists the problems that the member must solve to continue with the order. */
export function IssueList({ issues, ref }: IssueListProps) {
  return (
    <LiveRegion ref={ref} style={issues.length > 0 && styles.box}>
      {issues.map(({ message }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two items can have the same problem
        <View key={index} style={styles.issue}>
          <Icon name="alert-circle-outline" size={18} color={c.goldDark} />
          <Text style={styles.text}>{message}</Text>
        </View>
      ))}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({
  box: {
    gap: space.sm,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.orangeSoft,
  },
  issue: { flexDirection: 'row', gap: space.sm },
  text: { flex: 1, fontSize: 13, lineHeight: 18, color: c.goldDark },
});
