import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card } from '@/member-frame/kit/Card';

/** A box around the rows of a menu. Its border replaces the line under the last row. */
export function Panel({ children }: { children: ReactNode }) {
  return (
    <Card style={styles.panel}>
      <View style={styles.rows}>{children}</View>
    </Card>
  );
}

const styles = StyleSheet.create({
  panel: { paddingVertical: 0, overflow: 'hidden' },
  rows: { marginBottom: -1 },
});
