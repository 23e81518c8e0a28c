/*
 * Asks the member to verify their email address and sends them a link when they press the button.
 * `state` moves from 'unsent' to 'sending' and then to 'sent', or back to 'unsent' if the request
 * fails, and the text and buttons follow it. If the address turns out to be verified already, the
 * banner asks its parent to close it.
 */
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { refusalOf } from '@/utils/reply';

interface EmailVerifyBannerProps {
  /**
   * Only shown in the text. The request itself is sent without it.
   */
  email: string;
  onDismiss: () => void;
}

export function EmailVerifyBanner({ email, onDismiss }: EmailVerifyBannerProps) {
  const [state, setState] = useState<'unsent' | 'sending' | 'sent'>('unsent');
  const isSent = state === 'sent';
  const hasRoom = useHasRoom(250);

  async function sendLink() {
    // The button can still be pressed while its spinner shows, so this keeps a double press from
    // requesting two links.
    if (state !== 'unsent') return;
    setState('sending');
    // A lost connection becomes `undefined` and is then handled like a refusal: the button returns
    // and the member can try again.
    const reply = await api.requestEmailVerify().catch(() => undefined);
    // Checked first, because such a reply means that no link is needed and "We sent a link" would
    // be wrong. A reply of `{ success: false }` or one with an `error` leads back to 'unsent'.
    if (reply?.already_verified) onDismiss();
    else setState(reply && refusalOf(reply) === undefined ? 'sent' : 'unsent');
  }

  return (
    <View style={styles.banner}>
      <View style={[styles.words, !hasRoom && styles.above]}>
        <Text style={styles.title}>Verify your email</Text>
        <LiveRegionText style={styles.line}>
          {isSent
            ? `We sent a link to ${email}. Check your inbox.`
            : `Tap below to verify ${email} and secure your account.`}
        </LiveRegionText>
      </View>
      <View style={styles.buttons}>
        {!isSent && (
          <Pressable
            onPress={sendLink}
            role="button"
            aria-label="Verify"
            aria-busy={state === 'sending'}
            style={[styles.button, styles.verify]}
          >
            {state === 'sending' ? (
              <ActivityIndicator size="small" color={colors.btnInk} />
            ) : (
              <Text style={[styles.label, styles.verifyLabel]}>Verify</Text>
            )}
          </Pressable>
        )}
        <Pressable onPress={onDismiss} role="button" style={styles.button}>
          <Text style={styles.label}>{isSent ? 'OK' : 'Later'}</Text>
        </Pressable>
      </View>
    </View>
  );
}

/**
 * The banner wraps. `above` gives the words the full width, which pushes the buttons to a row of
 * their own, where the automatic margin keeps them on the right.
 */
const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 8,
    paddingLeft: 16,
    paddingRight: 8,
    paddingVertical: 6,
    borderBottomWidth: 1,
    borderColor: colors.goldBorder,
    backgroundColor: colors.goldBg,
  },
  words: { flexGrow: 1, flexBasis: 140 },
  above: { flexBasis: '100%' },
  title: { color: colors.text1, fontSize: 13, fontWeight: '700' },
  line: { color: colors.text2, fontSize: 12, lineHeight: 16 },
  buttons: { flexDirection: 'row', marginLeft: 'auto' },
  button: {
    minWidth: 56,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderRadius: 12,
  },
  verify: { minWidth: 76, backgroundColor: colors.btnBg },
  label: { color: colors.text2, fontSize: 13, fontWeight: '700' },
  verifyLabel: { color: colors.btnInk },
});
