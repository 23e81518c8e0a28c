/*
 * Shows one message request with its sender, age and preview, and offers to accept or decline it.
 * The card only reports taps: the parent carries out the answer and sets `busy` while it runs.
 * Missing data gets a default text, so a request with neither name nor preview can still be
 * answered.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { MessageRequest } from '@/api/chat';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { Button } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { c, radius } from '@/theme/tokens';
import { shortAgo } from '@/utils/dates';
import { withoutGaps } from '@/utils/gaps';
import { serverTime } from '@/utils/time';

interface RequestCardProps {
  request: MessageRequest;
  /** The request is being accepted or declined. */
  busy: boolean;
  /**
   * Called when the avatar is pressed. The name and the message don't react to presses.
   */
  onOpen: () => void;
  /**
   * Gets true for Accept and false for Decline.
   */
  onAnswer: (hasAccepted: boolean) => void;
}

export function RequestCard({ request, busy, onOpen, onAnswer }: RequestCardProps) {
  const { senderName, senderUsername, senderAvatarUrl, preview, createdAt } = request;
  // `||` also replaces an empty name, which `??` would keep. The result goes into the spoken
  // labels too, as in "Accept Someone".
  const name = senderName || 'Someone';
  return (
    <View style={styles.card}>
      <View style={styles.top}>
        <Pressable role="button" aria-label={`${name}'s profile`} onPress={onOpen}>
          <PersonAvatar uri={senderAvatarUrl} name={name} size={56} />
        </Pressable>
        <View style={styles.words}>
          <View style={styles.line}>
            <Text numberOfLines={1} style={styles.name}>
              {name}
            </Text>
            <Text style={styles.when}>{shortAgo(serverTime(createdAt))}</Text>
          </View>
          <Text style={styles.message}>{withoutGaps(preview) || 'Sent you an attachment.'}</Text>
          {senderUsername && (
            <View style={styles.handle}>
              <Icon name="at" size={13} color={c.muted} />
              <Text numberOfLines={1} style={styles.username}>
                {senderUsername}
              </Text>
            </View>
          )}
        </View>
      </View>
      <View style={[styles.buttons, busy && styles.busy]}>
        <Button
          title="Decline"
          variant="secondary"
          accessibilityLabel={`Decline ${name}`}
          onPress={busy ? undefined : () => onAnswer(false)}
          style={styles.button}
        />
        <Button
          title="Accept"
          accessibilityLabel={`Accept ${name}`}
          onPress={busy ? undefined : () => onAnswer(true)}
          style={styles.button}
        />
      </View>
    </View>
  );
}

/**
 * `flex: 1` on `name` pushes the time to the right edge, and on `button` it gives both answers the
 * same width. `busy` only dims the row: the missing `onPress` is what stops a second answer.
 */
const styles = StyleSheet.create({
  card: {
    gap: 12,
    marginBottom: 12,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.card,
  },
  top: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 3 },
  line: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  name: { flex: 1, fontSize: 16, fontWeight: '700', color: c.text },
  when: { fontSize: 12, color: c.muted },
  message: { fontSize: 14, lineHeight: 20, color: c.textSoft },
  handle: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  username: { flexShrink: 1, fontSize: 12.5, color: c.muted },
  buttons: { flexDirection: 'row', gap: 10 },
  busy: { opacity: 0.5 },
  button: { flex: 1 },
});
