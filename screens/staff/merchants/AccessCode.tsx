/*
 * Shows the access code of a new merchant in a warning card, with advice to pass it on. The whole
 * row with the code is a button that copies it. The code comes in as a prop and isn't stored here,
 * so it is on screen only for as long as the parent draws this card.
 */
import { StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import { copyText } from '@/member-frame/kit/copy';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius, space, type } from '@/theme/tokens';

/** The code with which an owner connects to a shop that staff created. */
export function AccessCode({ code }: { code: string }) {
  // The button's spoken name includes the code itself, so someone using a screen reader can hear
  // it as well as copy it. The text is also selectable, as a second way to take it.
  return (
    <Card tone="warn" style={styles.card}>
      <Text style={styles.title}>Merchant access code — shown once</Text>
      <Text style={styles.text}>
        Give this to the owner so they can connect their shop. It cannot be shown again; issue a new
        one from the back office if it is lost.
      </Text>
      <Touch
        role="button"
        aria-label={`Copy the access code ${code}`}
        onPress={() => copyText(code, 'Copied', 'The access code is copied.')}
        style={({ pressed }) => [styles.code, pressed && styles.pressed]}
      >
        <Text selectable style={styles.value}>
          {code}
        </Text>
        <Icon name="copy-outline" size={18} color={c.goldDark} />
      </Touch>
    </Card>
  );
}

/**
 * The code takes the width that is left and may shrink below its natural size, so a long one
 * doesn't push the copy icon out of the row.
 */
const styles = StyleSheet.create({
  card: { gap: space.sm },
  title: { fontSize: 15, fontWeight: '700', color: c.text },
  text: { ...type.small, color: c.textSoft },
  code: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 48,
    paddingHorizontal: 12,
    paddingVertical: space.sm,
    borderRadius: radius.sm,
    backgroundColor: c.white,
  },
  pressed: { opacity: 0.7 },
  value: { flex: 1, minWidth: 0, fontFamily: 'monospace', fontSize: 15, color: c.text },
});
