/*
 * Shows a preview of a member's work dashboard, built from constants and wrapped in SamplePage.
 * The figures and submissions are fixed text, but the three shortcuts are live and pass their
 * route to onNavigate. Each submission's status picks the tone of its pill through TONES and, in
 * upper case, also serves as its label.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { Card, Row } from '@/member-frame/kit';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { StatusPill, type Tone } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { SamplePage, SampleTitle } from './sample/SamplePage';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Values are ready-made strings, so nothing here is counted from SUBMISSIONS. Editing a submission
 * leaves these figures as they are.
 */
const FIGURES = [
  { label: 'Active Tasks', value: '3', color: colors.greenVal },
  { label: 'This Week', value: '$ 5,800', color: colors.goldVal },
  { label: 'Completion', value: '78%', color: colors.purple },
];

/**
 * The const assertion keeps each route as a literal type instead of widening it to string, so
 * onNavigate can check it. The route is also the React key, so two shortcuts cannot share one.
 */
const LINKS = [
  { emoji: '🔍', label: 'Find Tasks', to: 'task-marketplace' },
  { emoji: '💰', label: 'Earnings', to: 'earnings' },
  { emoji: '⏱', label: 'Time Log', to: 'time-log' },
] as const;

/**
 * Each tuple holds title, client, amount and status, in that order. The screen unpacks by position
 * and TONES reads its type from index 3, so moving a column breaks both. Titles double as card
 * keys and must differ.
 */
const SUBMISSIONS = [
  ['Logo Design for Startup', 'Tulia Foods', '$ 2,400', 'approved'],
  ['Blog Article — 500 words', 'Kilima Tours', '$ 800', 'pending'],
  ['Social Media Pack (5 posts)', 'Baraka Fashions', '$ 1,200', 'rejected'],
  ['Data Entry — Product Catalog', 'Nyota Hardware', '$ 600', 'approved'],
] as const;

/**
 * The key type is drawn from the statuses in SUBMISSIONS. A new status there fails type checking
 * until it has a tone here, so the lookup in the screen cannot miss.
 */
const TONES: Record<(typeof SUBMISSIONS)[number][3], Tone> = {
  approved: 'good',
  pending: 'warn',
  rejected: 'bad',
};

export default function WorkspaceScreen({ onNavigate, onBack }: Props) {
  return (
    <SamplePage title="My Workspace" onBack={onBack}>
      <Figures figures={FIGURES} />
      <Row style={styles.ways}>
        {LINKS.map(({ emoji, label, to }) => (
          <Pressable
            key={to}
            role="button"
            aria-label={label}
            onPress={() => onNavigate(to)}
            style={({ pressed }) => [styles.way, pressed && styles.pressed]}
          >
            <Text allowFontScaling={false} style={styles.sign}>
              {emoji}
            </Text>
            <Text style={styles.label}>{label}</Text>
          </Pressable>
        ))}
      </Row>
      <SampleTitle title="Recent Submissions" />
      {SUBMISSIONS.map(([title, client, amount, status]) => (
        <Card key={title}>
          <Row style={styles.line}>
            <Text numberOfLines={1} style={styles.title}>
              {title}
            </Text>
            <StatusPill tone={TONES[status]} label={status.toUpperCase()} dot={false} />
          </Row>
          <Row style={styles.line}>
            <Text style={styles.client}>{client}</Text>
            <Text style={styles.amount}>{amount}</Text>
          </Row>
        </Card>
      ))}
    </SamplePage>
  );
}

/**
 * The shortcuts share the row equally: flex 1 with a minimum width of 0 stops a long label from
 * widening its own tile, and stretch gives them equal height when a label wraps.
 */
const styles = StyleSheet.create({
  ways: { alignItems: 'stretch', gap: 8, marginBottom: 8 },
  way: {
    flex: 1,
    minWidth: 0,
    alignItems: 'center',
    gap: 4,
    paddingVertical: 14,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  pressed: { opacity: 0.75 },
  sign: { fontSize: 22 },
  label: { fontSize: 13, fontWeight: '600', textAlign: 'center', color: colors.text1 },
  line: { justifyContent: 'space-between', gap: 10, marginVertical: 3 },
  title: { ...mintType.label, flex: 1 },
  client: { flexShrink: 1, fontSize: 13, color: colors.text2 },
  amount: { fontSize: 15, fontWeight: '800', color: colors.goldVal },
});
