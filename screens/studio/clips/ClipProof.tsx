/*
 * Lets a member hand in the link of their post of a clip, and afterwards shows that link with its
 * state. The typed text belongs to the parent, which passes it in and receives each change. A
 * press checks the link and runs the sending action, and success reports the new fields through
 * onChange. Once the parent passes the changed clip back, the form gives way to the state view.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type Clip, proveClip, readMyClips } from '@/member-frame/data/clips';
import { Button } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { lookUp } from '@/utils/lookUp';
import { originOf } from '@/utils/url';

const STATES: Record<string, { label: string; color: string } | undefined> = {
  submitted: { label: '⏳ Under Review (72h)', color: colors.goldVal },
  verified: { label: '✅ Verified — Gold awarded', color: colors.greenVal },
  rejected: { label: '❌ Rejected — post not found', color: colors.red },
};
/**
 * Stands in for a status that STATES doesn't list, so a new one from the server still gets a
 * label.
 */
const PENDING = { label: '⏳ Pending', color: colors.text2 };

export interface ClipProofProps {
  clip: Clip;
  /** The link that the member is typing. */
  link: string;
  onLink: (link: string) => void;
  onChange: (changes: Partial<Clip>) => void;
}

/** The link to the member's post of this clip on another service, or the field for it. */
export function ClipProof({ clip, link, onLink, onChange }: ClipProofProps) {
  const { id, post_url, verification_status } = clip;
  const trimmedLink = link.trim();
  // Hands the sent link back with the message, because the field may hold another link by the time
  // the reply arrives.
  const sendProof = async (_: number, url: string) => ({ url, message: await proveClip(id, url) });
  const sending = useAction(sendProof, {
    alert: 'Error',
    failure: 'Could not submit proof',
    once: {
      name: `clip ${id}`,
      describe: (_, url) => [`the link of your post (${url})`, 'submitted'],
      // Finds out whether a send without a reply did arrive, by reading the clips again. Only the
      // very link that was sent counts as proof; with another link, or if the clip is gone, the
      // result is undefined.
      check: async (_, url) => {
        const latest = (await readMyClips()).find((one) => one.id === id);
        const message = 'We will verify your post within 72 hours.';
        return latest?.post_url === url ? { url, message } : undefined;
      },
    },
    draft: { args: [id, trimmedLink], forget: () => onLink('') },
    onDone: ({ url, message }) => {
      bvAlert('Proof Submitted!', message);
      // Both fields are set together because the state view needs both.
      onChange({ post_url: url, verification_status: 'submitted' });
    },
  });

  function send(): void {
    if (!trimmedLink) bvAlert('Error', 'Please paste your TikTok/social media post link');
    else if (!trimmedLink.startsWith('http') || !originOf(trimmedLink)) {
      bvAlert('Error', 'Please enter a valid URL (starting with https://)');
    } else void sending.run(id, trimmedLink);
  }

  if (post_url && verification_status) {
    const { label, color } = lookUp(STATES, verification_status) ?? PENDING;
    return (
      <View style={styles.proof}>
        <Text style={styles.title}>🔗 Social Proof</Text>
        <Text numberOfLines={1} style={styles.text}>
          {post_url}
        </Text>
        <Text style={[styles.state, { color }]}>{label}</Text>
      </View>
    );
  }
  return (
    <View style={styles.proof}>
      <Text style={styles.title}>📤 Submit Social Proof</Text>
      <Text style={styles.text}>
        Shared this clip on TikTok/Instagram? Paste the link to earn Gold!
      </Text>
      <Field
        label="Link of your post"
        placeholder="https://www.tiktok.com/@you/video/..."
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
        value={link}
        onChangeText={onLink}
      />
      <Button
        title={sending.busy ? 'Submitting...' : 'Submit Proof Link'}
        variant="secondary"
        busy={sending.busy}
        onPress={send}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  proof: {
    gap: 6,
    marginTop: 8,
    paddingTop: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  title: mintType.label,
  text: mintType.small,
  state: { fontSize: 14, fontWeight: '700' },
});
