/*
 * Holds four onboarding pages: email, referral source, notifications and interests. Each keeps its
 * answer in local state, sends it when the member continues, and reports back through the
 * callbacks it was given, so the caller alone decides which page follows. Referral and interests
 * save through `useSave`; email and notifications run their own requests in `useAction`, because
 * they sort or swallow errors themselves.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '../../../api/backend';
import { Toggle } from '../../../member-frame/kit';
import { Disc } from '../../../member-frame/kit/Disc';
import { Field } from '../../../member-frame/kit/forms/Field';
import { ListRow } from '../../../member-frame/kit/ListRow';
import { Older } from '../../../member-frame/kit/palette';
import { useAction } from '../../../member-frame/kit/useAction';
import { registerForPushNotifications, sendTokenToBackend } from '../../../services/push';
import { colors } from '../../../theme/colors';
import { answered, Refused } from '../../../utils/reply';
import { Choice } from '../steps/Choice';
import { StepPage, type StepProps } from '../steps/StepPage';
import { useSave } from '../steps/useSave';

/** The later steps of the older way in. Only a refusal keeps a member in one. */
export function OnboardingEmailScreen({ onNext }: Pick<StepProps, 'onNext'>) {
  const [typed, setTyped] = useState('');
  // Trimmed for the request and the blank check only. The field keeps showing `typed`, so a space
  // isn't taken away during typing.
  const email = typed.trim();
  const { busy, run } = useAction(
    async () => {
      try {
        // `answered` is applied inside the try, so a refusal it raises reaches the catch below
        // just like an error from the call.
        await api.setCredentials(email, '', 0).then(answered);
      } catch (error) {
        // A refusal is thrown on to `useAction`, so the action fails and the member can correct
        // the address. Other errors, such as a lost connection, end here, and the action then
        // counts as done.
        if (error instanceof Refused) throw error;
      }
    },
    { alert: 'Email', done: onNext },
  );
  // The email is optional: blank text, or spaces alone, goes straight to the next page without a
  // request. The button and the keyboard's go key share this handler, so they can't differ.
  const submit = () => (email ? void run() : onNext());
  return (
    <StepPage
      label="Step 2 of 9"
      progress={22}
      title="Add your email"
      line="For account recovery & receipts. Optional."
      onLater={onNext}
      saving={busy}
      onContinue={submit}
    >
      <Field
        label="Email address"
        placeholder="amina@example.com"
        value={typed}
        onChangeText={setTyped}
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
        maxLength={200}
        returnKeyType="go"
        onSubmitEditing={submit}
      />
    </StepPage>
  );
}

/**
 * The third item of each entry is the value saved; the first two are only shown.
 */
const SOURCES = [
  ['👥', 'A friend', 'friend'],
  ['🎵', 'TikTok / Instagram', 'social_media'],
  ['💬', 'WhatsApp group', 'whatsapp'],
  ['🎓', 'Campus ambassador', 'agent'],
  ['🔍', 'Google search', 'search'],
  ['📢', 'Advertisement', 'ad'],
  ['🏫', 'University / school', 'university'],
  ['💡', 'Other', 'other'],
] as const;

export function OnboardingReferralScreen({ onNext, onBack, onSkip }: StepProps) {
  const [source, setSource] = useState('');
  // Continue works without a choice too. In that case `save` gets undefined, so no
  // `referral_source` is made up for the member.
  const { saving, save } = useSave(onNext);
  return (
    <StepPage
      label="Step 7 of 9"
      progress={75}
      title="How did you find us?"
      line="Help us understand our community."
      onBack={onBack}
      onSkip={onSkip}
      saving={saving}
      onContinue={() => save(source ? { referral_source: source } : undefined)}
    >
      {SOURCES.map(([sign, title, value]) => (
        <Choice
          key={value}
          mark={<Text style={styles.sign}>{sign}</Text>}
          title={title}
          chosen={source === value}
          onPress={() => setSource(value)}
        />
      ))}
    </StepPage>
  );
}

/**
 * The last item must match a key of the `on` state below, which is how each toggle finds its
 * value.
 */
const CHANNELS = [
  ['📲', 'Push notifications', 'push'],
  ['💬', 'SMS alerts', 'sms'],
  ['📧', 'Email digest', 'email'],
] as const;

export function OnboardingNotificationsScreen({ onNext, onSkip }: StepProps) {
  // The backend keeps the first alone.
  const [on, setOn] = useState({ push: true, sms: true, email: false });
  const { busy, run } = useAction(
    async () => {
      // Read once at the start, so the saved setting and the registration below follow the same
      // choice even if the toggle moves while the request is running.
      const { push } = on;
      try {
        await api.saveOnboarding({ push_notifications_enabled: push });
        // Reached only if the save didn't throw. With push off, `token` is false, and neither the
        // registration nor the sending takes place.
        const token = push && (await registerForPushNotifications());
        if (token) await sendTokenToBackend(token);
      } catch {
        // A lost answer must not hold the member up.
      }
    },
    { done: onNext },
  );
  return (
    <StepPage
      label="Step 8 of 9"
      progress={87}
      title="Stay in the loop"
      line="Never miss a pool, prize or challenge."
      onSkip={onSkip}
      action="Finish setup"
      saving={busy}
      onContinue={run}
    >
      <Older>
        {CHANNELS.map(([emoji, title, name]) => (
          <ListRow
            key={name}
            emoji={emoji}
            title={title}
            control={
              <Toggle
                accessibilityLabel={title}
                value={on[name]}
                color={colors.green}
                onChange={(value) => setOn((before) => ({ ...before, [name]: value }))}
              />
            }
          />
        ))}
      </Older>
    </StepPage>
  );
}

/**
 * The name is at once the label, the key and the value saved. As the names are joined with commas
 * on saving, a name must not contain one.
 */
const INTERESTS = [
  ['General', colors.btnBg],
  ['Food & Drinks', colors.orange],
  ['Cars & Vehicles', colors.blueVal],
  ['Fashion & Style', colors.red],
  ['Science', colors.cyan],
  ['Music', colors.greenDark],
] as const;

/**
 * Each name must also be in `INTERESTS`. One that isn't would be counted and saved, yet have no
 * tile to switch it off. The wider type lets the state hold lists other than this one.
 */
const USUAL: readonly string[] = ['General', 'Food & Drinks', 'Fashion & Style', 'Music'];

export function PickInterestsScreen({ onNext, onSkip }: Omit<StepProps, 'onBack'>) {
  const [picked, setPicked] = useState(USUAL);
  const { saving, save } = useSave(onNext);
  // Takes a picked name out and adds a new one at the end, each time as a new array, so `USUAL`
  // itself isn't changed. The order is that of picking: from the usual four, switching Music off
  // and Science on saves "General,Food & Drinks,Fashion & Style,Science", and the button still
  // says 4 picked.
  const toggle = (name: string) =>
    setPicked((now) =>
      now.includes(name) ? now.filter((known) => known !== name) : [...now, name],
    );
  return (
    <StepPage
      label="Step 9 of 9"
      progress={75}
      title="What do you love?"
      line="Pick a few categories to personalise your feed."
      onSkip={onSkip}
      action={`Continue · ${picked.length} picked`}
      saving={saving}
      onContinue={() => save({ preferred_categories: picked.join(',') })}
    >
      <View style={styles.tiles}>
        {INTERESTS.map(([name, color]) => {
          // Drives the border, the tick and the checked state for screen readers together, so they
          // can't disagree.
          const chosen = picked.includes(name);
          return (
            <Pressable
              key={name}
              role="checkbox"
              aria-label={name}
              aria-checked={chosen}
              style={[styles.tile, { backgroundColor: color }, chosen && styles.picked]}
              onPress={() => toggle(name)}
            >
              {chosen && (
                <Disc size={22} ground={colors.mint} style={styles.badge}>
                  <Text allowFontScaling={false} style={styles.tick}>
                    ✓
                  </Text>
                </Disc>
              )}
              <Text style={styles.name}>{name}</Text>
            </Pressable>
          );
        })}
      </View>
    </StepPage>
  );
}

/**
 * Two tiles of 48% fill a row and leave 4% between them. The transparent border takes up the same
 * 2 as the green one, so a tile doesn't change size when picked. The badge starts at 8 and is 22
 * high, so it ends at 30, just above the name's area, which begins at 32.
 */
const styles = StyleSheet.create({
  sign: { fontSize: 22 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 12 },
  tile: {
    width: '48%',
    minHeight: 78,
    marginTop: 4,
    padding: 12,
    // Below the tick.
    paddingTop: 32,
    justifyContent: 'flex-end',
    borderWidth: 2,
    borderColor: 'transparent',
    borderRadius: 16,
  },
  picked: { borderColor: colors.green },
  badge: { position: 'absolute', top: 8, right: 8 },
  tick: { fontSize: 13, fontWeight: '800', color: colors.text1 },
  name: { fontSize: 15, fontWeight: '700', color: colors.btnInk },
});
