/*
 * Collects a TikTok link and a screenshot, checks them on the device and sends them as the proof
 * for one activity. A press on the button runs `submit`, which checks the form's `request` and
 * calls `form.submit` only if it finds no problem; that in turn runs `send`. Problems found on the
 * device and those that come back from sending share one card at the top of the page. After a
 * success `isSent` is set, and `ProofSent` takes the place of the form.
 */
import { useEffect, useRef, useState } from 'react';
import { Pressable, type ScrollView, StyleSheet, Text } from 'react-native';
import { callWithFiles } from '@/api/files';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { type PickedFile, pickImage } from '@/member-frame/kit/media';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { LiveRegion } from '@/platform/LiveRegion';
import { TIKTOK_HANDLE } from '@/platform/settings';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { throwIfRefused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import type { StudioParams } from '@/utils/routes/studio';

/** Staff open these links, so only pages of TikTok itself are allowed. */
const TIKTOK_LINK = /^https?:\/\/([\w-]+\.)*tiktok\.com([/?#]|$)/;

/**
 * Reminders for the member to read, with no state behind them. `problemsOf` looks at the link and
 * at whether there is a screenshot, not at these points.
 */
const CHECKS = [
  'Video is 15+ seconds',
  'Includes #BrivanoChallenge hashtag',
  `Tags ${TIKTOK_HANDLE} in description`,
  'Shows real quiz gameplay',
];

/**
 * The values of the form, and also what `send` receives.
 */
interface Proof {
  url: string;
  /**
   * Unset until an image has been picked. A later pick replaces it.
   */
  screenshot?: PickedFile;
}

const EMPTY: Proof = { url: '' };

function problemsOf({ url, screenshot }: Proof): string[] {
  const problems = [];
  if (!url) problems.push('TikTok URL is required');
  else if (!TIKTOK_LINK.test(url)) problems.push('Please enter a valid TikTok URL');
  // Checked apart from the link, so that an untouched form shows both messages at once.
  if (!screenshot) problems.push('WhatsApp screenshot is required');
  return problems;
}

interface Props extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  params: StudioParams['submit-proof'];
}

/** The proof for one activity of the creator challenge: a link to the video, and a screenshot. */
export default function SubmitProofScreen({ params, onNavigate: go, onBack }: Props) {
  // The route may carry the ID under either name. With `||`, an empty first one also gives way to
  // the second.
  const activityId = params.activityId || params.activity_id;
  // What the last press of the button found on the device. Each press replaces the whole list.
  const [formProblems, setFormProblems] = useState<string[]>([]);
  const [isSent, setSent] = useState(false);
  // The entry under `once` has the activity in its name, which keeps the proofs for two activities
  // apart.
  const form = useForm({
    name: 'proof',
    initial: EMPTY,
    // A reply can arrive and still be a refusal. `throwIfRefused` turns that into an error, which
    // the page shows as `form.problem`: `{ error: 'Too late' }` shows "Too late", `{ success:
    // false }` shows "Submission failed", and `{}` counts as sent.
    send: async ({ url, screenshot }) =>
      throwIfRefused(
        await callWithFiles('challenge-proof', '/api/creator-challenge/submit-proof', {
          activity_id: activityId,
          tiktok_url: url,
          whatsapp_screenshot_b64: screenshot?.data,
        }),
        'Submission failed',
      ),
    failure: 'Network error. Please try again.',
    once: {
      name: `proof ${activityId}`,
      describe: () => ['your proof', 'submitted'],
      retryHint: 'If you submit it again, we may get it twice.',
    },
    onDone: () => setSent(true),
  });
  // Picking has an action of its own, apart from sending, so its failures have their own "Not
  // added" alert and don't show up in the card of problems.
  const picking = useAction(
    async () => {
      // When no image comes back, the form isn't changed and an earlier screenshot stays.
      const screenshot = await pickImage();
      if (screenshot) form.change({ screenshot });
    },
    { alert: 'Not added' },
  );

  // The problems are shown at the top, far above the button.
  const scrollView = useRef<ScrollView>(null);
  // `formProblems` is a new array after each press, so a second press with the same mistakes
  // scrolls up again. An empty list without a `form.problem` leaves the page where it is, as on
  // the first render.
  useEffect(() => {
    if (formProblems.length > 0 || form.problem) scrollView.current?.scrollTo({ y: 0 });
  }, [formProblems, form.problem]);

  // Checks first, then sends. `form.request` is checked and not the raw values, so a link of
  // nothing but spaces counts as missing.
  function submit(): void {
    const problems = problemsOf(form.request);
    // The member can't mend a missing activity on this page, so it is reported only once the
    // fields themselves are right.
    if (problems.length === 0 && !activityId) {
      problems.push('No activity ID. Navigate here from a Creator Challenge.');
    }
    // Set even when the list is empty. Old messages would otherwise stay and hide a `form.problem`
    // from the sending that follows.
    setFormProblems(problems);
    if (problems.length === 0) form.submit();
  }

  if (isSent) return <ProofSent onNavigate={go} />;
  // Problems found on the device go before the one from sending. Without either, the list is
  // `['']`, which the filter empties, so no card is drawn.
  const problems = formProblems.length > 0 ? formProblems : [form.problem ?? ''].filter(Boolean);
  const { screenshot } = form.values;
  return (
    <MintPage
      title="Submit Proof"
      subtitle="Upload your TikTok video link and WhatsApp screenshot to earn Gold."
      onBack={onBack}
      scrollRef={scrollView}
    >
      {problems.length > 0 && (
        <Card tone="bad">
          <LiveRegion urgent>
            {problems.map((problem) => (
              <Text key={problem} style={styles.problem}>{`⚠ ${problem}`}</Text>
            ))}
          </LiveRegion>
        </Card>
      )}
      <Field
        label="TikTok Video URL"
        required
        placeholder="https://www.tiktok.com/@you/video/..."
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
        maxLength={MAX_LENGTHS.link}
        {...form.text('url')}
      />
      <Text style={styles.hint}>Paste the full link to your TikTok video</Text>
      <Text style={styles.label}>WhatsApp Screenshot *</Text>
      <Pressable
        role="button"
        aria-label={
          screenshot ? `${screenshot.name || 'Screenshot selected'}. Change` : 'Select screenshot'
        }
        onPress={() => picking.run()}
        style={styles.box}
      >
        <Text aria-hidden style={styles.sign}>
          {screenshot ? '🖼' : '📷'}
        </Text>
        <Text numberOfLines={2} style={styles.name}>
          {screenshot ? screenshot.name || 'Screenshot selected' : 'Tap to select screenshot'}
        </Text>
        <Text style={screenshot ? styles.change : styles.small}>
          {screenshot ? 'Change' : 'JPG, PNG (max 5MB)'}
        </Text>
      </Pressable>
      <Text style={styles.hint}>Screenshot showing your video was posted from WhatsApp share</Text>
      <Card style={styles.checks}>
        <Heading style={styles.title}>Before submitting, confirm:</Heading>
        {CHECKS.map((check) => (
          <Text key={check} style={styles.check}>{`○ ${check}`}</Text>
        ))}
      </Card>
      <Button title="Submit Proof" busy={form.busy} onPress={submit} />
    </MintPage>
  );
}

/**
 * Replaces the whole page, so the same form can't be sent again from here. It has no back link but
 * two ways on: to the creator challenge or to the community's home.
 */
function ProofSent({ onNavigate: go }: Pick<Props, 'onNavigate'>) {
  return (
    <MintPage centred step="sent">
      <Headline
        symbol="✅"
        title="Proof Submitted!"
        text="Your submission is under review. You'll receive your Gold within 24-48 hours once approved."
      />
      <Button title="Back to Creator Hub" onPress={() => go('creator-challenge')} />
      <TextLink title="Go Home" onPress={() => go('community-home')} />
    </MintPage>
  );
}

/**
 * `change` and `small` are alternatives for the last line in the box, with and without a
 * screenshot. The box has a least height and not a fixed one, so a file name of two lines or
 * larger text can stretch it.
 */
const styles = StyleSheet.create({
  problem: { fontSize: 14, lineHeight: 21, fontWeight: '600', color: colors.red },
  hint: { ...mintType.small, marginTop: 6 },
  label: { marginTop: space.lg, marginBottom: 6, fontWeight: '700', color: colors.text2 },
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    minHeight: 120,
    padding: 12,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.text3,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  sign: { fontSize: 28 },
  name: { fontSize: 15, fontWeight: '600', textAlign: 'center', color: colors.text1 },
  change: { fontSize: 14, fontWeight: '700', color: colors.greenVal },
  small: { fontSize: 13, color: colors.text2 },
  checks: { marginVertical: space.lg },
  title: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  check: { ...mintType.body, marginTop: space.sm },
});
