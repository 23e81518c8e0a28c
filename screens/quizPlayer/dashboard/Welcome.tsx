/*
 * Greets a new member in a popup and counts up their bonus. It opens when the figures hold a bonus
 * above 0 and closes only through its button, which first tells the server and then marks these
 * figures as closed. A failed or slow call doesn't keep the member waiting in the popup.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import type { Dashboard } from '@/member-frame/data/dashboard';
import { Button, Card, Heading, Overlay } from '@/member-frame/kit';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { Eased } from '@/platform/Eased';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { withTimeout } from '@/utils/withTimeout';

/**
 * The count goes up once in this many milliseconds, so 34 steps take about a second.
 */
const STEP_MS = 30;
const STEPS = 30;
/** Don't wait long: if this isn't saved, members only see the message again at their next visit. */
const PATIENCE_MS = 3_000;

/** Tells a new member about the Gold for signing up, until they close it. */
export function Welcome({ figures, name }: { figures: Dashboard; name: string }) {
  // Holds the closed figures themselves instead of a flag. If other figures with a bonus are
  // passed in later, they differ from this object and the popup opens again.
  const [closedFigures, setClosedFigures] = useState<Dashboard>();
  const [isSaving, setSaving] = useState(false);
  const { welcomeGold: gold } = figures;

  async function dismiss(): Promise<void> {
    // Disables the button, so that a second press can't send the call twice.
    setSaving(true);
    // The catch treats a failure like a success. Without it, a member who is offline would never
    // get to the lines below, and the popup would stay open with its button disabled.
    await withTimeout(api.dismissSignupPopup(), PATIENCE_MS, undefined).catch(() => undefined);
    setClosedFigures(figures);
    setSaving(false);
  }

  // The title uses the part of the name before the first space, so "Amina W" is greeted as
  // "Amina". CountUp is keyed by the amount and starts again from 0 if that changes.
  return (
    <Overlay
      open={gold > 0 && closedFigures !== figures}
      // The button is the only way out, so that the server is always told.
      onClose={() => {}}
      accessibilityLabel="Sign-up bonus"
      dim={0.7}
      style={styles.layer}
    >
      <Eased from={{ scale: 0.8 }} to={{}} ms={400} spring style={styles.frame}>
        <Card style={styles.card}>
          <Text aria-hidden allowFontScaling={false} style={styles.sign}>
            🎉
          </Text>
          <Heading level={1} style={styles.title}>
            {`Welcome, ${name.split(' ')[0]}!`}
          </Heading>
          <Text style={styles.text}>You've been awarded</Text>
          <CountUp key={gold} total={gold} />
          <Text style={styles.text}>Gold to get you started!</Text>
          <Text style={styles.note}>
            Gold gets you playing — boost tasks, grab power-ups, and unlock cosmetics. Only Diamonds
            from paid challenges can be redeemed to cash.
          </Text>
          <Button
            title={isSaving ? 'Saving...' : 'Start Playing'}
            disabled={isSaving}
            onPress={dismiss}
            style={styles.button}
          />
        </Card>
      </Eased>
    </Overlay>
  );
}

/** Counts up in about thirty steps, or one by one if the number is small. */
function CountUp({ total }: { total: number }) {
  const [count, setCount] = useState(0);
  // For 100 the step is floor(100 / 30) = 3, and min turns the last one, from 99, into 100 rather
  // than 102. For 7 the division gives 0, so max raises the step to 1. The longest count is for
  // 59, which still goes one by one.
  const next = Math.min(total, count + Math.max(1, Math.floor(total / STEPS)));
  // The condition becomes false at the total, which ends the count. Until then it is next, a
  // different number at each step, rather than a plain true that would stay the same.
  useEffectWhen(count < total && next, () => setCount(next), STEP_MS);
  return (
    <Text aria-label={`${total}`} style={styles.count}>
      {count}
    </Text>
  );
}

const styles = StyleSheet.create({
  layer: { alignItems: 'center', justifyContent: 'center', padding: space.lg },
  frame: { width: '100%', maxWidth: 360 },
  card: { alignItems: 'center', padding: space.lg, borderRadius: radius.lg },
  sign: { fontSize: 46 },
  title: { marginVertical: 8, fontSize: 23, fontWeight: '800', color: colors.text1 },
  text: { fontSize: 15, color: colors.text2 },
  count: { fontSize: 52, fontWeight: '800', color: colors.greenVal },
  note: {
    marginVertical: space.md,
    fontSize: 13,
    lineHeight: 19,
    textAlign: 'center',
    color: colors.text2,
  },
  button: { alignSelf: 'stretch' },
});
