import { StyleSheet, Text } from 'react-native';
import { useAction } from '@/member-frame/kit/useAction';
import { Touch } from '@/platform/Touch';
import { pageCache } from '@/services/pageCache';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';

interface VoteButtonProps {
  votes: number;
  /** What the vote is for. Screen readers need it, because each reply has this button. */
  subject: string;
  onVote: () => Promise<unknown>;
}

/** Each button has its own action, so that quick votes for two replies both count. */
export function VoteButton({ votes, subject, onVote }: VoteButtonProps) {
  const vote = async () => {
    await onVote().catch(() => undefined);
  };
  // The discussion loads again in any case, and shows whether the vote counted.
  const voting = useAction(vote, { onDone: pageCache.invalidate });
  return (
    <Touch
      role="button"
      aria-label={`Vote for ${subject}, ${votes} so far`}
      hitSlop={4}
      onPress={() => voting.run()}
      style={({ pressed }) => [styles.vote, pressed && styles.pressed]}
    >
      <Text style={styles.label}>{`▲ ${votes}`}</Text>
    </Touch>
  );
}

const styles = StyleSheet.create({
  vote: {
    alignSelf: 'flex-start',
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 56,
    minHeight: 38,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: colors.greenBorder,
    borderRadius: radius.pill,
    backgroundColor: colors.greenBg,
  },
  pressed: { opacity: 0.7 },
  label: { fontSize: 14, fontWeight: '700', color: colors.greenVal },
});
