/*
 * Draws an "or" divider and two sign-in buttons that report presses to the caller, which runs the
 * sign-in and handles its outcome.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c, radius } from '@/theme/tokens';

interface OtherAccountsProps {
  /**
   * Owned by the caller: nothing here sets it after a press, so it has to change as the sign-in
   * starts and ends.
   */
  busy: boolean;
  onBazelo: () => void;
  onGoogle: () => void;
}

/** Buttons for signing in with an account of another service. */
export function OtherAccounts({ busy, onBazelo, onGoogle }: OtherAccountsProps) {
  // The two lines flank the word and share the free width equally, which keeps it centred. The "G"
  // is hidden from screen readers, as it only stands in for an icon and would be read before the
  // title.
  return (
    <>
      <View style={styles.divider}>
        <View style={styles.rule} />
        <Text style={styles.or}>or</Text>
        <View style={styles.rule} />
      </View>
      <Pressable
        role="button"
        disabled={busy}
        style={[styles.button, styles.bazelo, busy && styles.dimmed]}
        onPress={onBazelo}
      >
        <Icon name="grid" size={17} color={c.white} />
        <Text style={[styles.title, styles.onDark]}>Continue with Bazelo</Text>
      </Pressable>
      <Text style={styles.note}>Your Bazelo business account signs you in here.</Text>
      <Pressable role="button" style={[styles.button, styles.google]} onPress={onGoogle}>
        <Text style={styles.letter} aria-hidden>
          G
        </Text>
        <Text style={styles.title}>Continue with Google</Text>
      </Pressable>
    </>
  );
}

/**
 * `onDark` must follow `title` in the style array to override its colour. minHeight and flexShrink
 * let a long or enlarged title wrap and the button grow with it.
 */
const styles = StyleSheet.create({
  divider: { flexDirection: 'row', alignItems: 'center', gap: 12, marginVertical: 10 },
  rule: { flex: 1, height: 1, backgroundColor: c.border },
  or: { fontSize: 13, color: c.muted },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    minHeight: 50,
    paddingHorizontal: 12,
    borderRadius: radius.sm,
  },
  bazelo: { backgroundColor: c.greenDark },
  google: { borderWidth: 1.5, borderColor: '#DDE2E9', backgroundColor: c.white },
  dimmed: { opacity: 0.45 },
  title: { flexShrink: 1, fontSize: 15, fontWeight: '700', color: c.textSoft },
  onDark: { color: c.white },
  letter: { fontSize: 18, fontWeight: '800', color: c.blue },
  note: { marginTop: 6, marginBottom: 12, fontSize: 12, textAlign: 'center', color: c.muted },
});
