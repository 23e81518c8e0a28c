/*
 * Fills the page with a spinner, or with an error and a button to go back. The error alone decides
 * which of the two is shown, so a caller that has neither a member nor an error yet gets the
 * spinner.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { Button } from '../../member-frame/kit';
import { Icon } from '../../platform/Icon';
import { c, space } from '../../theme/tokens';

interface GateProps {
  /**
   * An empty text counts as no error, and leaves the spinner turning.
   */
  error: string | undefined;
  onBack: () => void;
  /** For a page of photos. */
  dark?: boolean;
}

/** Stands for the page until its member is there, and when there is none. */
export function Gate({ error, onBack, dark }: GateProps) {
  // The `dark` styles come later in their arrays, so they override the colours of the light page.
  return (
    <View style={[styles.page, dark && styles.dark]}>
      {error ? (
        <View role="alert" style={styles.notice}>
          <Icon name="alert-circle" size={44} color={c.red} />
          <Text style={[styles.text, dark && styles.light]}>{error}</Text>
          <Button title="Go back" onPress={onBack} />
        </View>
      ) : (
        <ActivityIndicator
          size="large"
          color={dark ? c.white : c.green}
          accessibilityLabel="Loading"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: space.xl,
    backgroundColor: c.surface,
  },
  dark: { backgroundColor: '#0B0D0C' },
  notice: { alignItems: 'center', gap: space.md },
  text: { fontSize: 16, lineHeight: 23, textAlign: 'center', color: c.text },
  light: { color: c.white },
});
