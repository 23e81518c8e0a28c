/*
 * A landing page for the careers section that explains how quizzes lead to jobs and links to the
 * related screens. It loads nothing: the steps and links are constant tables, and a tap passes the
 * route key from the table to the navigation callback.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * The order matters, as the number shown is the index plus one: the first entry reads "1.  Play
 * quizzes…". The texts also serve as React keys, so no two may be equal.
 */
const STEPS = [
  'Play quizzes in your field to build your skill profile',
  'Earn badges that prove your knowledge to employers',
  'Get matched with employers looking for your skills',
  'Receive job invites and task opportunities',
];

/**
 * Each entry holds emoji, title, hint and route key, in the order in which the screen unpacks
 * them. "as const" keeps the route keys as literal types instead of plain strings. Titles are the
 * React keys and must differ; emojis may repeat, as 💼 does.
 */
const LINKS = [
  ['💼', 'Open Positions', 'Roles Brivano is hiring for now', 'community-jobs'],
  ['🎯', 'Your Skill Profile', 'Badges and quiz scores employers see', 'skill-passport'],
  ['👥', 'Job Squads', 'Accountability groups for job seekers', 'job-squads'],
  ['📩', 'Job Invites', 'Direct invites from employers', 'job-invites'],
  ['💼', 'Find Work', 'Tasks & jobs to earn USD', 'task-marketplace'],
  ['🎤', 'Interview Prep', 'Practice for interviews with quizzes', 'interview-prep'],
] as const;

export default function JobsCareersScreen({ onNavigate: go, onBack }: Props) {
  return (
    <MintPage backLabel="← Back" onBack={onBack}>
      <Headline
        symbol="💼"
        title="Jobs & Careers"
        text="Turn your quiz skills into job opportunities"
      />
      <Heading style={styles.title}>How It Works</Heading>
      <Card>
        {STEPS.map((step, index) => (
          <Text key={step} style={styles.step}>{`${index + 1}.  ${step}`}</Text>
        ))}
      </Card>
      <Heading style={styles.title}>Explore</Heading>
      <Card>
        {LINKS.map(([emoji, title, hint, key]) => (
          <ListRow key={title} emoji={emoji} title={title} text={hint} onPress={() => go(key)} />
        ))}
      </Card>
      <Card>
        <Text style={styles.title}>Start building your profile</Text>
        <Button title="Play Quizzes" onPress={() => go('explore')} />
      </Card>
    </MintPage>
  );
}

/**
 * The title style serves the headings as well as the plain text in the last card.
 */
const styles = StyleSheet.create({
  title: { marginBottom: space.sm, fontSize: 17, fontWeight: '700', color: colors.text1 },
  step: { paddingVertical: 5, fontSize: 14, lineHeight: 20, color: colors.text1 },
});
