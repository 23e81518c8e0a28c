/*
 * Shows an invitation to a skills assessment, built entirely from the navigation params. Each
 * param is checked or given a fallback before use, and without a company the whole page is
 * labelled as a sample. Starting goes through an alert first, and its confirm button opens the
 * quiz with the assessment's id.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row } from '@/member-frame/kit';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { number, text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

const DEFAULT_DESCRIPTION =
  'You have been invited to complete a technical skills assessment for this role. This helps us understand your strengths before scheduling an interview.';

/**
 * The texts double as React keys, so no two may be the same. Their numbers come from their
 * position.
 */
const INSTRUCTIONS = [
  'Ensure stable internet connection.',
  'Find a quiet, distraction-free environment.',
  'You cannot pause once the assessment starts.',
  'Results are shared with the employer automatically.',
];

/** An employer's invitation to a skills test. All details come with the params. */
export default function AssessmentInviteScreen({ params, onNavigate: go, onBack }: Props) {
  // The company alone decides this. With empty params the page shows the sample label, the sample
  // company and the sample deadline. With just a company, the label disappears and the deadline
  // becomes a dash.
  const isSample = !text(params.company);
  const company = text(params.company) || 'Savanna Labs';
  const role = text(params.role) || 'Frontend Developer';
  const questionCount = number(params.questionCount) || 25;
  // A made-up date could make a member miss the real deadline.
  const deadline = text(params.deadline) || (isSample ? '30 Jun 2026' : '—');
  const duration = text(params.duration) || '45 mins';
  // Exactly six hex digits are required because the logo appends two more for the opacity: 55 is
  // about 33% for the border and 20 about 13% for the background. A short form such as #abc or a
  // colour name would turn into an invalid colour there. The fallback has to be a six-digit value
  // for the same reason.
  const color = /^#[\da-f]{6}$/i.test(text(params.logoColor))
    ? text(params.logoColor)
    : colors.purple;
  // Params can hold values of any type, so anything but a number, even the text "12", becomes
  // undefined.
  const assessmentId = typeof params.assessmentId === 'number' ? params.assessmentId : undefined;

  // Asks before leaving the page, since the assessment can't be paused once it starts. "Not yet"
  // has no handler and so changes nothing. The blank lines between the parts come from the join.
  function confirmStart() {
    bvAlert(
      'Start Assessment',
      [
        `You are about to start the ${role} assessment for ${company}.`,
        `Duration: ${duration} · ${questionCount} questions`,
        'Make sure you are in a quiet place before you begin.',
      ].join('\n\n'),
      [
        { text: 'Not yet', style: 'cancel' },
        { text: 'Start Now', onPress: () => go('quiz-play', { assessmentId }) },
      ],
    );
  }

  return (
    <MintPage
      backLabel="‹ Back"
      onBack={onBack}
      footer={
        <Row style={styles.row}>
          <Button title="Decline" variant="secondary" onPress={onBack} />
          <Button title="Start Assessment" onPress={confirmStart} style={styles.grow} />
        </Row>
      }
    >
      {isSample && <Text style={styles.sample}>Sample data preview</Text>}
      <Row style={[styles.row, styles.employer]}>
        <View
          aria-hidden
          style={[styles.logo, { borderColor: `${color}55`, backgroundColor: `${color}20` }]}
        >
          <Text allowFontScaling={false} numberOfLines={1} style={[styles.letters, { color }]}>
            {text(params.logo) || 'SL'}
          </Text>
        </View>
        <View style={styles.grow}>
          <Heading level={1} style={styles.company}>
            {company}
          </Heading>
          <Text style={styles.text}>{role}</Text>
        </View>
      </Row>
      <Card tone="good">
        <Text style={styles.title}>📩 You've been invited!</Text>
        <Text style={styles.text}>{text(params.description) || DEFAULT_DESCRIPTION}</Text>
      </Card>
      <Heading style={styles.title}>Assessment Details</Heading>
      <Row style={styles.figures}>
        <Figure label="Deadline" value={deadline} />
        <Figure label="Questions" value={questionCount} />
        <Figure label="Duration" value={duration} />
      </Row>
      <Card>
        <Text style={styles.title}>Before you begin</Text>
        {INSTRUCTIONS.map((instruction, index) => (
          <Text key={instruction} style={styles.text}>{`${index + 1}. ${instruction}`}</Text>
        ))}
      </Card>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  sample: { marginBottom: space.md, fontSize: 13, color: colors.text2 },
  row: { gap: space.sm },
  grow: { flex: 1 },
  employer: { marginBottom: space.md },
  logo: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: radius.md,
  },
  letters: { fontSize: 20, fontWeight: '800' },
  company: { fontSize: 19, fontWeight: '800', color: colors.text1 },
  title: { ...mintType.name, marginBottom: space.sm },
  text: { fontSize: 14, lineHeight: 22, color: colors.text2 },
  figures: { flexWrap: 'wrap', alignItems: 'stretch', gap: space.sm, marginBottom: space.md },
});
