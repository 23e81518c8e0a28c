/*
 * Fills the page with the connection-lost text and a button below it, announced as an alert. It
 * keeps no state and fetches nothing itself: a press only runs `onRetry`, so the caller has to
 * load the part again and replace this view.
 */
import { StyleSheet, Text, View } from 'react-native';
import { CONNECTION_LOST } from '../../api/request';
import { c, space, type } from '../../theme/tokens';
import { Button } from './Button';

/** Stands in for a part of the app that could not be fetched. */
export function Unreached({ onRetry }: { onRetry: () => void }) {
  return (
    <View role="alert" style={styles.page}>
      <Text style={[type.body, styles.words]}>{CONNECTION_LOST}</Text>
      <Button title="Try again" onPress={onRetry} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.lg,
    padding: space.xl,
    backgroundColor: c.white,
  },
  words: { textAlign: 'center' },
});
