/*
 * Draws a centred notice with one button that fills the page; it checks no permission itself, so
 * the caller decides when to show it and where `onHome` leads.
 */
import { StyleSheet, View } from 'react-native';
import { Button, EmptyState } from '@/member-frame/kit';
import { c, space } from '@/theme/tokens';

/** Shown instead of a staff screen to anyone who isn't staff. */
export default function AdminStaffOnly({ onHome }: { onHome: () => void }) {
  return (
    <View style={styles.page}>
      <EmptyState
        icon="lock-closed-outline"
        title="This area is for Brivano staff"
        hint="Your account does not have access to it."
        action={<Button title="Go home" onPress={onHome} />}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'center', padding: space.md, backgroundColor: c.white },
});
