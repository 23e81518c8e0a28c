/*
 * Shows what a member should know before an assessment: its rules, what passing brings and the
 * badge's main data. It holds no state and starts nothing itself, as the button comes from the
 * caller.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Card, Heading } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import type { SkillBadge } from '@/screens/badges/badge';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';

interface RulesProps {
  badge: SkillBadge;
  badgeName: string;
  /**
   * In percent, with the default already applied by the caller. The share of 40 questions is
   * rounded up, since fewer correct answers would miss the mark: 70% gives 28/40, and 72% is 28.8
   * and gives 29/40.
   */
  passMark: number;
  /** The button that starts the test. */
  children: ReactNode;
}

export function Rules({ badge, badgeName, passMark, children }: RulesProps) {
  // Either may be empty. The texts then use "skill" or "General" for the category and "Standard"
  // for the level, so no row is left blank.
  const { category, level } = badge;
  return (
    <>
      <Headline title={`${badgeName} Assessment`} text="Clean-room skill verification" />
      <Lines
        title="Assessment rules"
        lines={[
          '40 questions from the assessment bank',
          '8 seconds per question — strict',
          `${passMark}% required to pass (${Math.ceil((40 * passMark) / 100)}/40)`,
          'No power-ups — clean room',
          'No hints, no 50/50, no lifelines',
          'Questions from the assessment bank only',
        ]}
      />
      <Lines
        title="What passing earns you"
        lines={[
          `${badgeName} badge on your profile`,
          `Access to ${category || 'skill'}-gated tasks`,
          'Higher priority in task matching',
        ]}
      />
      <Card>
        <ValueRow label="Badge" value={badgeName} />
        <ValueRow label="Category" value={category || 'General'} />
        <ValueRow label="Level" value={level || 'Standard'} />
        <ValueRow label="Pass mark" value={`${passMark}%`} />
      </Card>
      {children}
      <Text style={styles.note}>
        This is a timed, monitored assessment. Power-ups are disabled. Your score is final.
      </Text>
    </>
  );
}

/**
 * Each line is its own key, so the lines of one card must differ from each other.
 */
function Lines({ title, lines }: { title: string; lines: string[] }) {
  return (
    <Card>
      <Heading style={styles.title}>{title}</Heading>
      {lines.map((line) => (
        <Text key={line} style={styles.line}>{`• ${line}`}</Text>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  title: { ...mintType.name, marginBottom: 4 },
  line: { fontSize: 14, lineHeight: 24, color: colors.text1 },
  note: { marginTop: space.md, fontSize: 13, lineHeight: 19, color: colors.text2 },
});
