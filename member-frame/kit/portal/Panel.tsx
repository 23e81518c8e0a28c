import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card } from '../Card';

/** Rows of a menu in a box, whose rim takes the place of the last one's rule. */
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
