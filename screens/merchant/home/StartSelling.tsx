/*
 * Draws a green panel with one button that calls `onPress`. It does not check the shop itself: the
 * dashboard decides when to show it, and where the button leads.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';

/** The next step for an approved shop that sells nothing yet. */
export const StartSelling = ({ onPress }: { onPress: () => void }) => (
  <View style={styles.panel}>
    <Icon name="cube-outline" size={30} color={c.white} />
    <Text style={styles.title}>Publish your first listing</Text>
    <Text style={styles.text}>Add a product or service so customers can start ordering.</Text>
    <Pressable
      role="button"
      aria-label="Create listing"
      onPress={onPress}
      style={({ pressed }) => [styles.create, pressed && styles.pressed]}
    >
      <Text style={styles.word}>Create listing</Text>
    </Pressable>
  </View>
);

/**
 * `alignSelf` keeps the button as wide as its text, as it would otherwise stretch across the
 * panel. `pressed` is added by the style callback while a finger is down, and it dims the whole
 * button, text included.
 */
const styles = StyleSheet.create({
  panel: {
    gap: 8,
    marginBottom: space.lg,
    padding: space.lg,
    borderRadius: radius.md,
    backgroundColor: c.green,
  },
  title: { fontSize: 18, fontWeight: '800', color: c.white },
  text: { fontSize: 14, color: c.white },
  create: {
    alignSelf: 'flex-start',
    justifyContent: 'center',
    minHeight: 46,
    marginTop: 6,
    paddingHorizontal: 18,
    borderRadius: radius.sm,
    backgroundColor: c.white,
  },
  pressed: { opacity: 0.75 },
  word: { fontSize: 15, fontWeight: '700', color: c.green },
});
