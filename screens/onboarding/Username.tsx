/*
 * Draws the username step as a view over the useUsername hook, which holds the typed text, the
 * result of the check, and the loading, saving and error state. `status` is either a string such
 * as 'checking' or 'free', or an object describing a refusal, and the border, icons, message and
 * suggestion pill follow from that split. Typing goes to changeValue, a suggested name to accept,
 * and both the keyboard and the button end in save. onDone is only handed to the hook and is not
 * called from here.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { Button, Heading, Input } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { FormPage } from '@/member-frame/kit/forms/FormPage';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { c, radius } from '@/theme/tokens';
import { useUsername } from './username/useUsername';

interface UsernameProps {
  onDone: (username: string) => unknown;
  /**
   * Without this callback the skip link is not drawn, even when the hook's canSkip is true; both
   * are needed.
   */
  onSkip?: () => void;
}

/** New members choose the name by which others find them. */
export default function V1Username({ onDone, onSkip }: UsernameProps) {
  const form = useUsername(onDone);
  const { value, status, error, isSaving } = form;
  // Narrows the union once for the whole render. The string states leave this undefined, so 'free'
  // and a refusal can't style the row at the same time.
  const refusal = typeof status === 'object' ? status : undefined;
  // This return has to stay below the hook call, as React needs the same hooks in the same order
  // on each render. While it applies, the Input isn't mounted, so autoFocus is judged by the value
  // present when the form appears: an empty one takes the cursor, a prefilled one doesn't.
  if (form.loading) {
    return (
      <View style={styles.loading}>
        <ActivityIndicator size="large" color={c.green} accessibilityLabel="Loading" />
      </View>
    );
  }
  // The keyboard's submit tests canSave itself, because it doesn't pass through the button and its
  // disabled state. During a save the button is busy but not disabled, whatever canSave says then.
  // The LiveRegion stays mounted with nothing in it, since screen readers announce changes inside
  // a region they already know.
  return (
    <FormPage>
      <Disc size={76} style={styles.disc}>
        <Icon name="at" size={34} color={c.green} />
      </Disc>
      <Heading style={styles.title} level={1}>
        Choose your username
      </Heading>
      <Text style={styles.lead}>
        This is how other members find you in chat. You can change it later in your profile.
      </Text>
      <View style={[styles.row, status === 'free' && styles.free, refusal && styles.taken]}>
        <Text style={styles.at}>@</Text>
        <Input
          aria-label="Username"
          placeholder="yourname"
          value={value}
          onChangeText={form.changeValue}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="off"
          maxLength={20}
          autoFocus={value === ''}
          returnKeyType="go"
          onSubmitEditing={() => form.canSave && form.save()}
          style={styles.input}
        />
        {status === 'checking' && <ActivityIndicator size="small" color={c.muted} />}
        {status === 'free' && <Icon name="checkmark-circle" size={22} color={c.green} />}
        {refusal && <Icon name="close-circle" size={22} color={c.red} />}
      </View>
      <Text style={styles.rule}>3–20 characters. Letters, numbers and underscore.</Text>
      <LiveRegion>
        {refusal?.error ? <Text style={styles.problem}>{refusal.error}</Text> : null}
        {error ? <Text style={styles.problem}>{error}</Text> : null}
      </LiveRegion>
      {refusal?.suggestion ? (
        <Pressable
          role="button"
          style={styles.pill}
          onPress={() => form.accept(refusal.suggestion)}
        >
          <Text style={styles.pillText}>Use @{refusal.suggestion}</Text>
        </Pressable>
      ) : null}
      <Button
        title={isSaving ? 'Saving…' : 'Continue'}
        busy={isSaving}
        disabled={!form.canSave && !isSaving}
        onPress={form.save}
        style={styles.main}
      />
      {form.canSkip && onSkip && <TextLink title="Set this up later" muted onPress={onSkip} />}
    </FormPage>
  );
}

/**
 * `free` and `taken` change just the border colour and come after `row` in the style array, so
 * they win. The border is 1.5 wide in each state, which keeps the row from shifting when the check
 * ends.
 */
const styles = StyleSheet.create({
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  disc: { marginTop: 40, alignSelf: 'center' },
  title: { marginTop: 20, fontSize: 25, fontWeight: '800', textAlign: 'center', color: c.text },
  lead: {
    marginTop: 8,
    marginBottom: 24,
    fontSize: 15,
    lineHeight: 22,
    textAlign: 'center',
    color: c.muted,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 56,
    paddingHorizontal: 16,
    borderWidth: 1.5,
    borderColor: '#DDE2E9',
    borderRadius: radius.md,
  },
  free: { borderColor: c.green },
  taken: { borderColor: c.red },
  at: { fontSize: 18, fontWeight: '700', color: c.muted },
  input: {
    flex: 1,
    alignSelf: 'stretch',
    paddingHorizontal: 6,
    fontSize: 18,
    fontWeight: '600',
  },
  rule: { marginTop: 8, fontSize: 13, color: c.muted },
  problem: { marginTop: 8, fontSize: 14, lineHeight: 20, color: c.red },
  pill: {
    alignSelf: 'flex-start',
    minHeight: 44,
    marginTop: 10,
    paddingHorizontal: 16,
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  pillText: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  main: { minHeight: 52, marginTop: 24, marginBottom: 6 },
});
