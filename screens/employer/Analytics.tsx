/*
 * Shows a sample hiring report made of headline figures, a conversion funnel and three candidate
 * cards. The figures and funnel are constants in this module, while the candidates come from
 * DEMO_CANDIDATES and are paired with ROLES by position. The screen makes no request and keeps no
 * state; onBack is the one thing it takes from its caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading, Row } from '@/member-frame/kit';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { DEMO_CANDIDATES } from './candidates';
import { FeatureHeading } from './FeaturePage';
import { Letter } from './Letter';

/**
 * Completed and Shortlisted repeat the counts 83 and 22 from the funnel, so a change to either
 * belongs in both places.
 */
const FIGURES = [
  { value: '83', label: 'Completed', color: colors.greenVal },
  { value: '74%', label: 'Avg Score', color: colors.goldVal },
  { value: '22', label: 'Shortlisted', color: colors.purple },
];

/**
 * Each pct is the share of the 200 invites, not of the stage before: 104 / 200 = 52%, although 104
 * is about 70% of the 148 who opened. The values are typed in and not computed, and 83 / 200 =
 * 41.5 is written as 41. The pct also sets the bar's width, so it has to stay between 0 and 100.
 * The bar colour fills the track and ink colours the count.
 */
const FUNNEL = [
  { label: 'Invites Sent', count: 200, pct: 100, bar: colors.purple, ink: colors.purple },
  { label: 'Opened Assessment', count: 148, pct: 74, bar: colors.purple, ink: colors.purple },
  { label: 'Started Quiz', count: 104, pct: 52, bar: colors.green, ink: colors.greenVal },
  { label: 'Completed', count: 83, pct: 41, bar: colors.green, ink: colors.greenVal },
  { label: 'Shortlisted', count: 22, pct: 11, bar: colors.gold, ink: colors.goldVal },
];

/**
 * The length of this list also limits how many candidates are shown. Three roles take the first
 * three candidates, so the role lookup by index cannot run past the end, and adding a role adds a
 * card if another candidate exists.
 */
const ROLES = ['Software Eng.', 'Data Analyst', 'Marketing'];

/** An example of what employers will see of their assessments. */
export default function EmployerAnalyticsScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  return (
    <MintPage
      backLabel="‹ Analytics"
      subtitle="Sample data preview"
      onBack={onBack}
      right={<StatusPill tone={colors.orange} label="COMING SOON" dot={false} />}
    >
      <Heading style={styles.title}>Hiring Analytics</Heading>
      <Text style={styles.line}>Track performance across all your assessments</Text>
      <Figures figures={FIGURES} />
      <FeatureHeading title="Conversion Funnel" />
      <Card>
        {FUNNEL.map(({ label, count, pct, bar, ink }, index) => (
          <Row key={label} style={[styles.stage, index > 0 && styles.ruled]}>
            <View style={styles.words}>
              <Text style={styles.name}>{label}</Text>
              <View style={styles.track}>
                <View style={[styles.bar, { width: `${pct}%`, backgroundColor: bar }]} />
              </View>
            </View>
            <View style={styles.end}>
              <Text style={[styles.count, { color: ink }]}>{count}</Text>
              <Text style={styles.text}>{`${pct}%`}</Text>
            </View>
          </Row>
        ))}
      </Card>
      <FeatureHeading title="Top Candidates" />
      {DEMO_CANDIDATES.slice(0, ROLES.length).map(({ name, score }, index) => (
        <Card key={name}>
          <Row style={styles.candidate}>
            <Letter name={name} />
            <View style={styles.words}>
              <Text style={styles.name}>{name}</Text>
              <Text style={styles.text}>{ROLES[index]}</Text>
            </View>
            <StatusPill tone="good" label={`${score}%`} dot={false} />
          </Row>
        </Card>
      ))}
    </MintPage>
  );
}

/**
 * The track clips its content and shares the bar's height and radius, so the fill stays inside the
 * rounded ends. The end column's minimum width of 44 keeps the tracks about equally long whether
 * the count has two digits or three.
 */
const styles = StyleSheet.create({
  title: mintType.h1,
  line: { marginTop: 4, marginBottom: 16, fontSize: 15, lineHeight: 21, color: colors.text2 },
  stage: { gap: 14, paddingVertical: 10 },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  words: { flex: 1, gap: 4 },
  name: mintType.label,
  track: { height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: colors.track },
  bar: { height: 6, borderRadius: 3 },
  end: { minWidth: 44, alignItems: 'flex-end' },
  count: { fontSize: 16, fontWeight: '800' },
  text: mintType.small,
  candidate: { gap: 12 },
});
