/*
 * Draws the top of a friend quiz: a badge, the title as the page's main heading, and a line that
 * names the creator.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';

interface QuizTitleProps {
  title: string;
  creator: string;
  /** Shown after the name. */
  suffix?: string;
}

/**
 * The suffix follows the name directly, so it must bring its own space or separator. The creator
 * "Anne" with the suffix " · 3 questions" gives "by Anne · 3 questions", and without a suffix the
 * line ends after the name.
 */
export function QuizTitle({ title, creator, suffix = '' }: QuizTitleProps) {
  return (
    <View style={styles.head}>
      <View style={styles.badge}>
        <StatusPill dot={false} tone="good" label="FRIEND QUIZ" />
      </View>
      <Heading level={1} style={styles.title}>
        {title}
      </Heading>
      <Text style={styles.line}>
        by <Text style={styles.creator}>{creator}</Text>
        {suffix}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: 8, marginBottom: space.lg },
  badge: { flexDirection: 'row' },
  title: {
    alignSelf: 'stretch',
    fontSize: 24,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  line: { alignSelf: 'stretch', fontSize: 15, textAlign: 'center', color: colors.text2 },
  creator: { fontWeight: '700', color: colors.greenVal },
});
