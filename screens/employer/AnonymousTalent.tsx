/*
 * Presents a planned talent search as a FeaturePage with numbered steps and one example profile
 * card. All of the content is fixed text, so nothing is loaded and no state is held. The screen
 * hands its navigation props straight to FeaturePage and does not call them itself.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Row } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { Feature, FeatureHeading, FeaturePage } from './FeaturePage';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Each pair is a label followed by its text. The number beside a step is its index plus one, so
 * the first pair shows 1 and reordering the list renumbers the steps. Labels are also the React
 * keys and must not repeat.
 */
const STEPS = [
  [
    'Browse Anonymized Profiles',
    'View skill levels, trust ranges, and work preferences — no names revealed',
  ],
  [
    'Filter by Skills & Level',
    'Search by category, minimum skill level (L1-L5), location, and work type',
  ],
  ['Request to Reveal', 'Found a match? Send a reveal request. The candidate approves or declines'],
  [
    'Connect Directly',
    'Once approved, view the full profile and invite them to apply for your positions',
  ],
] as const;

/**
 * The props are spread first, so the symbol, title and text written here take precedence over any
 * of the same name. In the preview card the emoji is hidden from screen readers, which leaves the
 * code and trust range to be read out.
 */
export default function AnonymousTalentScreen(props: Props) {
  return (
    <FeaturePage
      {...props}
      symbol="🕵️"
      title="Anonymous Skill Matching"
      text="Browse talent by skills first. Request to reveal identity after finding a match."
    >
      <FeatureHeading title="How it works" />
      {STEPS.map(([label, text], index) => (
        <Feature key={label} symbol={index + 1} label={label} text={text} />
      ))}
      <FeatureHeading title="Preview" />
      <Card style={styles.card}>
        <Row style={styles.head}>
          <Text aria-hidden allowFontScaling={false} style={styles.emoji}>
            🕵️
          </Text>
          <View style={styles.words}>
            <Text style={styles.code}>TALENT-7A3F</Text>
            <Text style={styles.text}>Trust: High (60-80)</Text>
          </View>
        </Row>
        <Row style={styles.skills}>
          {['Tech L4', 'Finance L2', 'Analytics L3'].map((skill) => (
            <StatusPill key={skill} tone="good" label={skill} dot={false} />
          ))}
        </Row>
        <Text style={styles.text}>{'Nairobi, Kenya  |  Remote  |  Full Time'}</Text>
      </Card>
    </FeaturePage>
  );
}

const styles = StyleSheet.create({
  card: { gap: 10 },
  head: { gap: 12 },
  emoji: { fontSize: 32 },
  words: { flex: 1 },
  code: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  skills: { flexWrap: 'wrap', gap: 8 },
  text: mintType.body,
});
