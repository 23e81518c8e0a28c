/*
 * Shows the last defined record in a sheet, so that the title and body still have something to
 * draw after `record` becomes undefined and the sheet closes.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Sheet } from '@/member-frame/kit';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { space } from '@/theme/tokens';

interface RecordSheetProps<T> {
  record: T | undefined;
  titleOf: (record: T) => string;
  onClose: () => void;
  children: (record: T) => ReactNode;
}

/** Shows one entry of a list, and what staff can do with it. */
export function RecordSheet<T>({ record, titleOf, onClose, children }: RecordSheetProps<T>) {
  const current = useLastDefined(record);
  // Until a first record arrives there is no title to compute, so no sheet is rendered.
  if (current === undefined) return null;
  return (
    <Sheet
      open={record !== undefined}
      onClose={onClose}
      title={titleOf(current)}
      withCross
      maxHeight="90%"
      scroll
    >
      <View style={styles.body}>{children(current)}</View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  body: { gap: space.md },
});
